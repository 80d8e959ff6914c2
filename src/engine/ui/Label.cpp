#include "engine/ui/Label.h"

#include "engine/Text.h"
#include "engine/ui/Shadow.h"

namespace Veltharn::engine {

WIDGET(Label)
COMPONENT(Shadow)

namespace {

bool Starts(char c) { return (c & 0xc0) != 0x80; }  // the first byte of a letter

// Where the first n letters end.
uint32_t EndOf(const std::string& text, int n) {
  uint32_t at = 0;
  for (; at < text.size(); ++at)
    if (Starts(text[at]) && n-- == 0) break;
  return at;
}

}  // namespace

void Label::OnEnable() {
  // The language, and with it the font, may have changed meanwhile.
  drawn_.Clear();
  measured_.Clear();
}

void Label::SetText(std::string_view t) {
  text = t;
  shown = -1;
}

int Label::Length() const { return Utf16Length(text); }

int Label::Letters() const {
  const std::string& plain = Layout().plain();
  return static_cast<int>(std::count_if(plain.begin(), plain.end(), Starts));
}

const TextStyle& Label::Style(Vec2 box) const {
  style_.font.font = font;
  style_.font.size = fit && fitLargest > 0 ? fitLargest : size;
  style_.font.bold = style == FontLook::Bold || style == FontLook::BoldItalic;
  style_.font.italic = style == FontLook::Italic || style == FontLook::BoldItalic;
  style_.tags = tags;
  style_.wrap = wrap;
  style_.fit = fit;
  style_.minSize = fitSmallest;
  style_.box = {wrap || fit ? box.x : 0, fit ? box.y : 0};
  return style_;
}

const TextLayout& Label::Layout() const {
  drawn_.Update(Displayed(), Style(TextBox().size));
  return drawn_;
}

// For layouts: unbroken, and as high as it becomes at a width.
bool Label::Measure() const {
  Style({});
  style_.wrap = style_.fit = false;
  return measured_.Update(Displayed(), style_);
}

float Label::PreferredWidth() const {
  Measure();
  return std::ceil(measured_.size().x);
}

float Label::PreferredHeight(float width) const {
  if (!wrap || width <= 0 || width >= PreferredWidth()) {
    PreferredWidth();
    return measured_.size().y;
  }
  Style({width, 0});
  style_.fit = false;
  drawn_.Update(Displayed(), style_);
  return drawn_.size().y;
}

void Label::OnLayout() {
  // Text and style are plain fields, so a change is found by looking.
  if (!node().arranging() && !(node().parent() && node().parent()->arranging())) return;
  if (Measure()) node().LayoutChanged();
}

Vec2 Label::LineStart(const TextLayout& layout, size_t line, Box box) const {
  const float spare = box.size.y - layout.size().y;
  float top = box.max().y - (row == TextRow::Top ? 0 : row == TextRow::Middle ? spare / 2 : spare);
  for (size_t i = 0; i < line; ++i) top -= layout.lines()[i].size.y;
  const float beside = box.size.x - layout.lines()[line].size.x;
  return {box.min.x + (align == TextAlign::Left ? 0 : align == TextAlign::Center ? beside / 2 : beside), top};
}

void Label::DrawRuns(Painter& painter, Box box, Vec2 offset, Color tint, bool coloured) const {
  Machine& machine = TheMachine();
  const std::string_view plain = drawn_.plain();
  const float sharp = std::ceil(std::clamp(painter.view().scale, 1.0f, 4.0f));  // for large screens
  const uint32_t end = shown < 0 ? static_cast<uint32_t>(plain.size()) : EndOf(drawn_.plain(), shown);
  for (size_t i = 0; i < drawn_.lines().size(); ++i) {
    const TextLayout::Line& line = drawn_.lines()[i];
    const Vec2 start = LineStart(drawn_, i, box) + offset;
    for (uint32_t r = line.firstRun; r < line.endRun; ++r) {
      const TextLayout::Run& run = drawn_.runs()[r];
      if (run.begin >= end) return;
      pen_ = run.font;
      pen_.size *= sharp;
      const Texture* texture = machine.Text(plain.substr(run.begin, run.end - run.begin), pen_);
      if (!texture || texture->size.y <= 0) continue;
      float part = 1;
      if (run.end > end)
        part =
            std::min(1.0f, machine.Measure(plain.substr(run.begin, end - run.begin), run.font).x / run.width);
      Color color = tint;
      if (coloured && run.coloured) color = {run.color.r, run.color.g, run.color.b, run.color.a * tint.a};
      const Vec2 size = texture->size * (1 / sharp);
      const float drop = (line.size.y - run.font.size) * FontStyle::BaseLine;
      painter.Textured(texture, {{start.x + run.x, start.y - drop - size.y}, {size.x * part, size.y}},
                       {{0, 0}, {part, 1}}, color);
    }
  }
}

void Label::DrawText(Painter& painter, Box box) {
  const Vec2 size = drawn_.size();  // the text may be larger than its box
  if (color.a <= 0 || drawn_.plain().empty() || !painter.Visible({box.min - size, box.size + size * 2}))
    return;
  Shadow::Each(*this, [&](Vec2 offset, Color c) { DrawRuns(painter, box, offset, c, false); });
  DrawRuns(painter, box, {}, color, true);
}

void Label::Draw(Painter& painter) {
  Layout();
  DrawText(painter, TextBox());
}

}  // namespace Veltharn::engine
