// Text on the screen.
#pragma once
#include "engine/Painter.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextLayout.h"

namespace Veltharn::engine {

enum class FontLook { Normal, Bold, Italic, BoldItalic };
constexpr std::string_view EnumNames(FontLook) { return "normal,bold,italic,bolditalic"; }
enum class TextAlign { Left, Center, Right };
constexpr std::string_view EnumNames(TextAlign) { return "left,center,right"; }
enum class TextRow { Top, Middle, Bottom };
constexpr std::string_view EnumNames(TextRow) { return "top,middle,bottom"; }

class Label : public Graphic, public Measured {
 public:
  Label() { touchable = false; }

  std::string text;
  std::string font;  // empty: the language's own
  FontLook style = FontLook::Normal;
  float size = 32;  // height of a line
  TextAlign align = TextAlign::Center;
  TextRow row = TextRow::Middle;
  bool wrap = false;  // at the node's width
  bool tags = true;   // off for what other players wrote
  // Letters become smaller until all fits into the node: from the largest size (0: the label's own) to the
  // smallest.
  bool fit = false;
  float fitLargest = 0, fitSmallest = 10;
  int shown = -1;  // letters shown so far while the text is being typed out; below 0: all
  FIELDS(Graphic, text, font, style, size, align, row, wrap, tags, fit, fitLargest, fitSmallest, shown)

  virtual void SetText(std::string_view t);
  int Length() const;   // of the text as written, in UTF-16 units
  int Letters() const;  // without tags: what `shown` counts up to

  void OnEnable() override;
  void OnLayout() override;
  void Draw(Painter& painter) override;
  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;

  const TextLayout& Layout() const;  // as it is drawn

 protected:
  virtual const std::string& Displayed() const { return text; }
  virtual Box TextBox() const { return node().box(); }
  // Top left corner of a line in the node's frame.
  Vec2 LineStart(const TextLayout& layout, size_t line, Box box) const;
  void DrawText(Painter& painter, Box box);

 private:
  void DrawRuns(Painter& painter, Box box, Vec2 offset, Color color, bool coloured) const;
  const TextStyle& Style(Vec2 box) const;
  bool Measure() const;

  mutable TextStyle style_;
  mutable FontStyle pen_;
  mutable TextLayout drawn_, measured_;
};

}  // namespace Veltharn::engine
