// Rich text cut into runs of one style and placed on lines.
//   <color=#rrggbb> <color=#rrggbbaa> <size=n>   nested, closed by </color> and </size>
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Machine.h"

namespace Veltharn::engine {

struct TextStyle {
  FontStyle font;
  bool tags = true;   // off: shown as they are written
  bool wrap = false;  // breaks lines at the box's width
  bool fit = false;   // shrinks the letters until all is in the box, down to `minSize`
  float minSize = 10;
  Vec2 box;  // 0 while neither of the two is on
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// What other players wrote, for use inside a text with tags: theirs have no effect.
std::string WithoutTags(std::string_view text);

// The next and previous place at which a caret may stand: marks stay with their letter.
uint32_t NextLetter(std::string_view text, uint32_t at);
uint32_t PreviousLetter(std::string_view text, uint32_t at);

class TextLayout {
 public:
  struct Run {
    uint32_t begin, end;  // bytes of `plain`
    FontStyle font;
    bool coloured;
    Color color;
    float x, width;  // from the start of the line
  };
  struct Line {
    uint32_t begin, end;  // bytes of `plain`
    uint32_t firstRun, endRun;
    Vec2 size;
  };

  // Does nothing while both are the same as before; true when it laid the text out anew.
  bool Update(const std::string& text, const TextStyle& style);
  void Clear() { valid_ = false; }

  const std::string& plain() const { return plain_; }  // without its tags
  const std::vector<Run>& runs() const { return runs_; }
  const std::vector<Line>& lines() const { return lines_; }
  Vec2 size() const { return size_; }
  float shrink() const { return shrink_; }  // 1: the size asked for

 private:
  struct Span {  // one style
    uint32_t begin, end;
    float size;
    bool coloured;
    Color color;
  };
  void Parse();
  void Place(float shrink);
  bool Fits(uint32_t begin, uint32_t end);
  void PlaceSegment(uint32_t begin, uint32_t end);
  void EndLine(uint32_t at);
  float Width(uint32_t begin, uint32_t end) const;
  FontStyle FontOf(const Span& span) const;

  std::string text_, plain_;
  TextStyle style_;
  std::vector<Span> spans_;
  std::vector<Run> runs_;
  std::vector<Line> lines_;
  Vec2 size_;
  float shrink_ = 1, lineWidth_ = 0;
  uint32_t lineBegin_ = 0;
  bool valid_ = false, cut_ = false;  // cut: a word was wider than the box
};

}  // namespace Veltharn::engine
