#include "engine/ui/InputField.h"

#include "engine/Text.h"
#include "engine/ui/Canvas.h"

namespace Veltharn::engine {

WIDGET(InputField)

namespace {

constexpr float CaretWidth = 3;
constexpr double BlinkTime = 0.5;

}  // namespace

InputField::InputField() {
  tags = false;
  align = TextAlign::Left;
}

bool InputField::typing() const { return Pointer::Get().focused() == this; }

// ---------------------------------------------------------------------------------------------- editing

// What of a typed or pasted text may go in: no control characters, and no more than there is room for.
std::string InputField::Accepted(std::string_view typed, int room) const {
  std::string accepted;
  for (uint32_t at = 0; at < typed.size();) {
    uint32_t next = at + 1;
    while (next < typed.size() && (typed[next] & 0xc0) == 0x80) ++next;
    const std::string_view letter = typed.substr(at, next - at);
    at = next;
    const unsigned char c = static_cast<unsigned char>(letter[0]);
    if ((c < ' ' && !(lines && c == '\n')) || c == 0x7f) continue;
    if (limit > 0 && (room -= Utf16Length(letter)) < 0) break;
    accepted += letter;
  }
  return accepted;
}

void InputField::Replace(uint32_t begin, uint32_t end, std::string_view with) {
  std::string rest = text.substr(0, begin) + text.substr(end);
  const std::string in = Accepted(with, limit - Utf16Length(rest));
  rest.insert(begin, in);
  caret_ = begin + static_cast<uint32_t>(in.size());
  shownSince_ = App::Get().time.unscaled;
  if (rest == text) return;
  text = std::move(rest);
  Changed();
}

void InputField::Changed() {
  ShowHint();
  const std::string now = text;  // handlers may write again
  onChanged(now);
}

void InputField::SetText(std::string_view t) {
  const std::string in = Accepted(t, limit);
  composed_.clear();
  if (in == text) return;
  text = in;
  caret_ = static_cast<uint32_t>(text.size());
  Changed();
}

void InputField::ShowHint() { hint->SetActive(text.empty() && composed_.empty()); }

void InputField::OnText(const std::string& typed) {
  composed_.clear();
  caret_ = std::min(caret_, static_cast<uint32_t>(text.size()));
  Replace(caret_, caret_, typed);
  ShowHint();
}

void InputField::OnCompose(const std::string& composed) {
  composed_ = composed;
  displayed_ = text;
  displayed_.insert(std::min<size_t>(caret_, text.size()), composed);
  ShowHint();
}

void InputField::OnKey(Key key) {
  if (!composed_.empty()) return;  // meant for the input method
  const uint32_t end = static_cast<uint32_t>(text.size());
  caret_ = std::min(caret_, end);
  shownSince_ = App::Get().time.unscaled;
  switch (key) {
    case Key::Backspace:
      return Replace(PreviousLetter(text, caret_), caret_, {});
    case Key::Delete:
      return Replace(caret_, NextLetter(text, caret_), {});
    case Key::Left:
      caret_ = PreviousLetter(text, caret_);
      return;
    case Key::Right:
      caret_ = NextLetter(text, caret_);
      return;
    case Key::Up:
      return MoveToLine(-1);
    case Key::Down:
      return MoveToLine(1);
    case Key::Home:
      caret_ = 0;
      return;
    case Key::End:
      caret_ = end;
      return;
    case Key::Enter:
      if (lines) return Replace(caret_, caret_, "\n");
      return onEnter.Empty() ? HandOver(key) : onEnter();
    case Key::Escape:
      return text.empty() ? HandOver(key) : Pointer::Get().Focus(nullptr);
    default:
      return;
  }
}

// Leaves the field and presses the key once more, for the screen.
void InputField::HandOver(Key key) {
  Pointer::Get().Focus(nullptr);
  Input::Feed({.kind = InputEvent::KeyDown, .key = key});
  Input::Feed({.kind = InputEvent::KeyUp, .key = key});
}

// A place above the first line or below the last one counts as in that line.
void InputField::MoveToLine(int by) {
  const Vec2 caret = PlaceOf(caret_);
  caret_ = At({caret.x, caret.y - size * (static_cast<float>(by) + 0.5f)});
}

// ------------------------------------------------------------------------------------------------ focus

void InputField::OnEnable() {
  Label::OnEnable();
  wrap = wrap || lines;
  ShowHint();
}

void InputField::OnDisable() {
  if (typing()) Pointer::Get().Focus(nullptr);
}

void InputField::OnPointerClick(const PointerEvent& e) {
  caret_ = At(e.In(node()));
  shownSince_ = App::Get().time.unscaled;
  Pointer::Get().Focus(this);
}

void InputField::OnFocusLost() {
  composed_.clear();
  ShowHint();
  TheMachine().SetTextInput(nullptr);
}

// ---------------------------------------------------------------------------------------------- drawing

Box InputField::TextBox() const {
  const Box box = node().box();
  return {box.min + pad, {std::max(0.0f, box.size.x - 2 * pad.x), std::max(0.0f, box.size.y - 2 * pad.y)}};
}

// The text's own box: it may be larger than the field, and moves with the caret.
Box InputField::ScrolledBox() const {
  const Box inner = TextBox();
  const Vec2 text = Layout().size();
  const Vec2 size{std::max(inner.size.x, text.x + CaretWidth), std::max(inner.size.y, text.y)};
  return {{inner.min.x - scroll_.x, inner.max().y + scroll_.y - size.y}, size};
}

Vec2 InputField::PlaceOf(uint32_t at) const {
  const TextLayout& layout = Layout();
  size_t i = layout.lines().size() - 1;
  while (i > 0 && layout.lines()[i].begin > at) --i;
  const TextLayout::Line& line = layout.lines()[i];
  Vec2 place = LineStart(layout, i, ScrolledBox());
  if (line.firstRun < line.endRun)
    place.x +=
        TheMachine()
            .Measure(layout.plain().substr(line.begin, at - line.begin), layout.runs()[line.firstRun].font)
            .x;
  return place;
}

uint32_t InputField::At(Vec2 place) const {
  const TextLayout& layout = Layout();
  size_t i = 0;
  while (i + 1 < layout.lines().size() && place.y < LineStart(layout, i + 1, ScrolledBox()).y) ++i;
  const TextLayout::Line& line = layout.lines()[i];
  uint32_t at = line.begin;
  for (float x = PlaceOf(at).x; at < line.end;) {
    const uint32_t next = NextLetter(layout.plain(), at);
    const float after = PlaceOf(next).x;
    if (place.x < (x + after) / 2 || next > line.end) break;
    at = next;
    x = after;
  }
  return at;
}

void InputField::Draw(Painter& painter) {
  const Box inner = TextBox();
  const bool typing = this->typing();
  const uint32_t from = std::min(caret_, static_cast<uint32_t>(text.size()));
  const uint32_t at = from + static_cast<uint32_t>(composed_.size());
  if (typing) {
    const Vec2 caret = PlaceOf(at);
    scroll_.x += std::max(0.0f, caret.x + CaretWidth - inner.max().x) - std::max(0.0f, inner.min.x - caret.x);
    scroll_.y += std::max(0.0f, inner.min.y - (caret.y - size)) - std::max(0.0f, caret.y - inner.max().y);
    const Box pixels = painter.OnScreen(node().box());
    TheMachine().SetTextInput(&pixels);
  }
  const Vec2 most = ScrolledBox().size - inner.size;
  scroll_ = {std::clamp(scroll_.x, 0.0f, most.x), std::clamp(scroll_.y, 0.0f, most.y)};

  painter.PushClip(inner);
  DrawText(painter, ScrolledBox());
  if (typing) {
    const Vec2 caret = PlaceOf(at);
    if (!composed_.empty()) {  // underlined until it is settled
      const Vec2 start = PlaceOf(from);
      if (start.y == caret.y)
        painter.Picture(nullptr, {{start.x, start.y - size}, {caret.x - start.x, 2}}, color);
    }
    if (std::fmod(App::Get().time.unscaled - shownSince_, 2 * BlinkTime) < BlinkTime)
      painter.Picture(nullptr, {{caret.x, caret.y - size}, {CaretWidth, size}}, color);
  }
  painter.PopClip();
}

}  // namespace Veltharn::engine
