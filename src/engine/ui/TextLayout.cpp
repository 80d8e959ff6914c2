#include "engine/ui/TextLayout.h"

#include <unicode/ubrk.h>
#include <unicode/utext.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/Fields.h"

namespace Veltharn::engine {
namespace {

constexpr char Defuse = '\x01';  // after '<': no tag begins here. Never shown

bool IsHangul(std::string_view text, size_t at) {
  const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[at + i]); };
  if (at + 3 > text.size() || byte(0) >> 4 != 0xE) return false;
  const int code = (byte(0) & 15) << 12 | (byte(1) & 63) << 6 | (byte(2) & 63);
  return code >= 0xAC00 && code <= 0xD7A3;
}

// Where lines may end: knows the rules of Chinese and the words of Thai, and keeps Korean words whole.
class Breaks {
 public:
  Breaks(UBreakIteratorType type, std::string_view text)
      : iterator_(Shared(type)), words_(type == UBRK_LINE ? text : "") {
    UErrorCode error = U_ZERO_ERROR;
    text_ = utext_openUTF8(text_, text.data(), static_cast<int64_t>(text.size()), &error);
    if (iterator_) ubrk_setUText(iterator_, text_, &error);
    if (U_FAILURE(error)) iterator_ = nullptr;
  }
  ~Breaks() {
    if (text_) utext_close(text_);
  }
  Breaks(const Breaks&) = delete;
  // The first one after a place; the end of the text when there is none.
  uint32_t After(uint32_t at, uint32_t end) {
    int32_t next = iterator_ ? ubrk_following(iterator_, static_cast<int32_t>(at)) : UBRK_DONE;
    while (next >= 3 && IsHangul(words_, next - 3) && IsHangul(words_, next)) next = ubrk_next(iterator_);
    return next == UBRK_DONE ? end : std::min(static_cast<uint32_t>(next), end);
  }

  uint32_t Before(uint32_t at) {
    const int32_t last = iterator_ ? ubrk_preceding(iterator_, static_cast<int32_t>(at)) : UBRK_DONE;
    return last == UBRK_DONE ? 0 : static_cast<uint32_t>(last);
  }

 private:
  static UBreakIterator* Shared(UBreakIteratorType type) {
    static UBreakIterator* made[2] = {};
    UBreakIterator*& iterator = made[type == UBRK_LINE];
    UErrorCode error = U_ZERO_ERROR;
    if (!iterator) iterator = ubrk_open(type, "en", nullptr, 0, &error);
    return iterator;
  }
  UBreakIterator* iterator_;
  std::string_view words_;
  UText* text_ = nullptr;
};

}  // namespace

std::string WithoutTags(std::string_view text) {
  std::string safe;
  for (const char c : text) {
    safe += c;
    if (c == '<') safe += Defuse;
  }
  return safe;
}

uint32_t NextLetter(std::string_view text, uint32_t at) {
  return Breaks(UBRK_CHARACTER, text).After(at, static_cast<uint32_t>(text.size()));
}
uint32_t PreviousLetter(std::string_view text, uint32_t at) {
  return Breaks(UBRK_CHARACTER, text).Before(at);
}

// A tag that is unknown or malformed is shown as it stands.
void TextLayout::Parse() {
  plain_.clear();
  spans_.clear();
  std::vector<float> sizes = {style_.font.size};
  std::vector<Color> colors;
  auto open = [&] {
    const uint32_t at = static_cast<uint32_t>(plain_.size());
    if (!spans_.empty()) {
      spans_.back().end = at;
      if (spans_.back().begin == at) spans_.pop_back();
    }
    spans_.push_back({at, at, sizes.back(), !colors.empty(), colors.empty() ? Color() : colors.back()});
  };
  auto apply = [&](std::string_view tag) {
    Color color;
    float size = 0;
    if (tag.starts_with("color=") && ParseField(tag.substr(6), color))
      colors.push_back(color);
    else if (tag.starts_with("size=") && ParseField(tag.substr(5), size) && size > 0 && size < 1000)
      sizes.push_back(size);
    else if (tag == "/color" && !colors.empty())
      colors.pop_back();
    else if (tag == "/size" && sizes.size() > 1)
      sizes.pop_back();
    else
      return false;
    open();
    return true;
  };
  open();
  for (size_t i = 0; i < text_.size(); ++i) {
    if (text_[i] == '<' && style_.tags) {
      const size_t end = text_.find('>', i);
      if (end != text_.npos && apply(std::string_view(text_).substr(i + 1, end - i - 1))) {
        i = end;
        continue;
      }
    }
    if (text_[i] != Defuse && text_[i] != '\r') plain_ += text_[i];
  }
  spans_.back().end = static_cast<uint32_t>(plain_.size());
}

FontStyle TextLayout::FontOf(const Span& span) const {
  FontStyle font = style_.font;
  font.size = shrink_ == 1 ? span.size : std::max(1.0f, std::floor(span.size * shrink_));
  return font;
}

float TextLayout::Width(uint32_t begin, uint32_t end) const {
  float width = 0;
  for (const Span& span : spans_) {
    const uint32_t from = std::max(begin, span.begin), to = std::min(end, span.end);
    if (from < to)
      width += TheMachine().Measure(std::string_view(plain_).substr(from, to - from), FontOf(span)).x;
  }
  return width;
}

void TextLayout::EndLine(uint32_t at) {
  Line line{lineBegin_, at, static_cast<uint32_t>(runs_.size()), 0, {}};
  uint32_t shown = at;  // blanks at the end of a line take no room
  while (shown > line.begin && plain_[shown - 1] == ' ' && style_.wrap) --shown;
  for (const Span& span : spans_) {
    const uint32_t from = std::max(line.begin, span.begin), to = std::min(shown, span.end);
    // An empty line is as high as the text around it.
    if (span.begin <= at && span.end >= line.begin && (from < to || line.size.y == 0))
      line.size.y = std::max(line.size.y, FontOf(span).size);
    if (from >= to) continue;
    Run run{from, to, FontOf(span), span.coloured, span.color, line.size.x, 0};
    run.width = TheMachine().Measure(std::string_view(plain_).substr(from, to - from), run.font).x;
    line.size.x += run.width;
    runs_.push_back(std::move(run));
  }
  line.endRun = static_cast<uint32_t>(runs_.size());
  size_ = {std::max(size_.x, line.size.x), size_.y + line.size.y};
  lines_.push_back(line);
  lineBegin_ = at;
  lineWidth_ = 0;
}

// Rounding makes the parts of a line a little wider or narrower than the line, so a sum near the edge is
// measured again.
bool TextLayout::Fits(uint32_t begin, uint32_t end) {
  float width = lineWidth_ + Width(begin, end);
  if (width > style_.box.x * 0.9f && lineBegin_ < begin) width = Width(lineBegin_, end);
  if (width > style_.box.x) return false;
  lineWidth_ = width;
  return true;
}

// A word that fits is added to the line; one that is wider than a whole line is cut between letters.
void TextLayout::PlaceSegment(uint32_t begin, uint32_t end) {
  uint32_t letters = end;
  while (letters > begin && plain_[letters - 1] == ' ') --letters;
  if (!Fits(begin, letters)) {
    if (lineBegin_ < begin) EndLine(begin);
    if (!Fits(begin, letters)) {
      cut_ = true;
      Breaks breaks(UBRK_CHARACTER, plain_);
      for (uint32_t at = begin; at < letters;) {
        const uint32_t next = breaks.After(at, letters);
        if (!Fits(at, next) && lineBegin_ < at) {
          EndLine(at);
          Fits(at, next);
        }
        at = next;
      }
    }
  }
  if (letters < end) lineWidth_ += Width(letters, end);
}

void TextLayout::Place(float shrink) {
  shrink_ = shrink;
  runs_.clear();
  lines_.clear();
  size_ = {};
  lineBegin_ = 0;
  lineWidth_ = 0;
  cut_ = false;
  const uint32_t end = static_cast<uint32_t>(plain_.size());
  std::optional<Breaks> breaks;
  if (style_.wrap) breaks.emplace(UBRK_LINE, plain_);
  for (uint32_t at = 0; at < end;) {
    const uint32_t newline = static_cast<uint32_t>(std::min<size_t>(plain_.find('\n', at), end));
    while (breaks && at < newline) {
      const uint32_t next = breaks->After(at, newline);
      PlaceSegment(at, next);
      at = next;
    }
    EndLine(newline);
    at = lineBegin_ = newline + 1;
  }
  if (end == 0 || plain_.back() == '\n') {
    lineBegin_ = end;
    EndLine(end);
  }
}

bool TextLayout::Update(const std::string& text, const TextStyle& style) {
  if (valid_ && text == text_ && style == style_) return false;
  valid_ = true;
  text_ = text;
  style_ = style;
  Parse();
  Place(1);
  auto fits = [&] { return !cut_ && size_.x <= style.box.x && size_.y <= style.box.y; };
  if (!style.fit || fits()) return true;
  // The largest whole size at which all fits.
  int low = std::max(1, static_cast<int>(style.minSize)), high = static_cast<int>(style.font.size);
  while (low < high) {
    const int middle = (low + high + 1) / 2;
    Place(static_cast<float>(middle) / style.font.size);
    if (fits())
      low = middle;
    else
      high = middle - 1;
  }
  Place(static_cast<float>(low) / style.font.size);
  return true;
}

}  // namespace Veltharn::engine
