#include "engine/ui/Layout.h"

namespace Veltharn::engine {

COMPONENT(LayoutElement)
COMPONENT(SizeFitter)
WIDGET(Row)
WIDGET(Column)
WIDGET(Grid)

namespace {

// What one node wants, for whoever sizes it.
class Wish {
 public:
  explicit Wish(const Node& node, bool byContent = false)
      : rect_(node.rect()), fitWidth_(rect_.fitWidth || byContent), fitHeight_(rect_.fitHeight || byContent) {
    for (const auto& c : node.components()) {
      if (!c->enabled()) continue;
      if (const auto* element = dynamic_cast<const LayoutElement*>(c.get())) element_ = element;
      if (const auto* measured = dynamic_cast<const Measured*>(c.get()); measured && count_ < content_.size())
        content_[count_++] = measured;
    }
  }
  bool ignored() const { return element_ && element_->ignore; }
  float grow() const { return element_ ? std::max(element_->grow, 0.0f) : 0; }
  bool fillsWidth() const { return rect_.anchorMin.x != rect_.anchorMax.x; }
  bool fillsHeight() const { return rect_.anchorMin.y != rect_.anchorMax.y; }

  float Width(bool grows) const {
    const float least = element_ ? element_->minWidth : 0;
    if (element_ && element_->preferredWidth > 0) return std::max(least, element_->preferredWidth);
    if (grows) return least;
    if (!fitWidth_ || count_ == 0) return std::max(least, fillsWidth() ? 0 : rect_.size.x);
    float width = least;
    for (size_t i = 0; i < count_; ++i) width = std::max(width, content_[i]->PreferredWidth());
    return width;
  }
  float Height(bool grows, float width) const {
    const float least = element_ ? element_->minHeight : 0;
    if (element_ && element_->preferredHeight > 0) return std::max(least, element_->preferredHeight);
    if (grows) return least;
    if (!fitHeight_ || count_ == 0) return std::max(least, fillsHeight() ? 0 : rect_.size.y);
    float height = least;
    for (size_t i = 0; i < count_; ++i) height = std::max(height, content_[i]->PreferredHeight(width));
    return height;
  }
  // Content may be squeezed, such as a text that then breaks its lines; a size that was given may not.
  bool CanShrink() const { return fitWidth_ && count_ > 0; }
  float WidthWithin(float room) const {
    const float width = Width(false);
    return CanShrink() ? std::min(width, std::max(room, 0.0f)) : width;
  }

 private:
  const UiRect& rect_;
  bool fitWidth_, fitHeight_;
  const LayoutElement* element_ = nullptr;
  std::array<const Measured*, 4> content_{};
  size_t count_ = 0;
};

template <class F>
void EachChild(const Node& node, F&& f) {
  for (Node* child : node.children())
    if (child->activeSelf())
      if (const Wish wish(*child); !wish.ignored()) f(*child, wish);
}

float Shift(Align align, float room) {
  return align == Align::Start ? 0 : align == Align::End ? room : room / 2;
}

}  // namespace

bool ParseField(std::string_view text, Padding& value) {
  float v[4];
  size_t n = 0;
  for (const std::string_view part : detail::SplitList(text))
    if (n == 4 || !ParseField(part, v[n++])) return false;
  if (n == 1) value = {v[0], v[0], v[0], v[0]};
  if (n == 2) value = {v[0], v[1], v[0], v[1]};
  if (n == 4) value = {v[0], v[1], v[2], v[3]};
  return n == 1 || n == 2 || n == 4;
}

// Fields are written by code and by clips, so changes are looked for.
void LayoutElement::OnLayout() {
  const std::array<float, 6> now{minWidth,        minHeight, preferredWidth,
                                 preferredHeight, grow,      ignore ? 1.0f : 0};
  if (now == seen_) return;
  seen_ = now;
  node().LayoutChanged();
}

// ------------------------------------------------------------------------------------------------ groups

void LayoutGroup::OnEnable() {
  node().SetArranging();
  node().LayoutChanged();
  seen_ = node().layoutStamp() - 1;
}

void LayoutGroup::OnLayout() {
  if (seen_ == node().layoutStamp() && size_ == node().size()) return;
  seen_ = node().layoutStamp();
  size_ = node().size();
  Arrange();
}

void LayoutGroup::Prepare(Node& node) {
  UiRect rect = node.rect();
  rect.anchorMin = {0, 0};
  rect.anchorMax = {1, 1};
  rect.size = {};
  node.SetRect(rect);
}

void Line::Arrange() {
  struct Slot {
    Node* node;
    Wish wish;
    Vec2 size;
  };
  static thread_local std::vector<Slot> slots;
  slots.clear();
  EachChild(node(), [](Node& child, const Wish& wish) { slots.push_back({&child, wish, {}}); });
  if (slots.empty()) return;
  const Box box = node().box();
  const Vec2 inner = box.size - Vec2{pad.left + pad.right, pad.top + pad.bottom};
  const float gaps = gap * static_cast<float>(slots.size() - 1);

  // Gives what is left along the line to those that grow; returns what nobody takes.
  const auto share = [&](float Vec2::*axis) {
    float left = inner.*axis - gaps, grow = 0;
    for (const Slot& s : slots) {
      left -= s.size.*axis;
      grow += s.wish.grow();
    }
    if (grow <= 0 || left <= 0) return left;
    for (Slot& s : slots) s.size.*axis += left * s.wish.grow() / grow;
    return 0.0f;
  };

  // Where a row is too narrow, its texts give way.
  const auto squeeze = [&](float missing) {
    float soft = 0;
    for (const Slot& s : slots)
      if (s.wish.CanShrink()) soft += s.size.x;
    if (soft <= 0) return missing;
    const float scale = std::max(1 + missing / soft, 0.0f);
    for (Slot& s : slots)
      if (s.wish.CanShrink()) s.size.x *= scale;
    return std::min(missing + soft, 0.0f);
  };

  float left = 0;
  for (Slot& s : slots)
    s.size.x = !vertical_            ? s.wish.Width(s.wish.grow() > 0)
               : s.wish.fillsWidth() ? inner.x
                                     : s.wish.WidthWithin(inner.x);
  if (!vertical_) left = share(&Vec2::x);
  if (left < -Tolerance) left = squeeze(left);
  for (Slot& s : slots)
    s.size.y = !vertical_ && s.wish.fillsHeight() ? inner.y
                                                  : s.wish.Height(vertical_ && s.wish.grow() > 0, s.size.x);
  if (vertical_) left = share(&Vec2::y);

  float at = Shift(align, left);
  for (const Slot& s : slots) {
    const Vec2 fromTop =
        vertical_ ? Vec2{Shift(cross, inner.x - s.size.x), at} : Vec2{at, Shift(cross, inner.y - s.size.y)};
    at += gap + (vertical_ ? s.size.y : s.size.x);
    s.node->Arrange(
        {{box.min.x + pad.left + fromTop.x, box.max().y - pad.top - fromTop.y - s.size.y}, s.size});
  }
}

float Line::PreferredWidth() const {
  float sum = 0, most = 0;
  int count = 0;
  EachChild(node(), [&](const Node&, const Wish& wish) {
    const float width = wish.Width(!vertical_ && wish.grow() > 0);
    sum += width;
    most = std::max(most, width);
    ++count;
  });
  return pad.left + pad.right + (vertical_ ? most : sum + gap * static_cast<float>(std::max(count - 1, 0)));
}

float Line::PreferredHeight(float width) const {
  const float inner = width - pad.left - pad.right;
  float sum = 0, most = 0;
  int count = 0;
  // The widths in a row are not known yet when some of its children grow; those get what is left.
  float left = inner, grow = 0;
  if (!vertical_) {
    EachChild(node(), [&](const Node&, const Wish& wish) {
      left -= wish.Width(wish.grow() > 0) + gap;
      grow += wish.grow();
    });
    left = std::max(left + gap, 0.0f);
  }
  EachChild(node(), [&](const Node&, const Wish& wish) {
    float own =
        vertical_ ? (wish.fillsWidth() ? inner : wish.WidthWithin(inner)) : wish.Width(wish.grow() > 0);
    if (!vertical_ && grow > 0) own += left * wish.grow() / grow;
    const float height = wish.Height(vertical_ && wish.grow() > 0, own);
    sum += height;
    most = std::max(most, height);
    ++count;
  });
  return pad.top + pad.bottom + (vertical_ ? sum + gap * static_cast<float>(std::max(count - 1, 0)) : most);
}

// -------------------------------------------------------------------------------------------------- grid

int Grid::Columns(float width) const {
  if (columns > 0) return columns;
  const float room = width - pad.left - pad.right + gap.x, step = cell.x + gap.x;
  return step > 0 ? std::max(1, ToInt(room / step + Tolerance)) : 1;
}

void Grid::Arrange() {
  const Box box = node().box();
  const int perRow = Columns(box.size.x);
  int count = 0;
  EachChild(node(), [&](const Node&, const Wish&) { ++count; });
  const float used = static_cast<float>(std::min(perRow, std::max(count, 1))) * (cell.x + gap.x) - gap.x;
  const float start = box.min.x + pad.left + Shift(align, box.size.x - pad.left - pad.right - used);
  int i = 0;
  EachChild(node(), [&](Node& child, const Wish&) {
    const float column = static_cast<float>(i % perRow), row = static_cast<float>(i / perRow);
    child.Arrange(
        {{start + column * (cell.x + gap.x), box.max().y - pad.top - cell.y - row * (cell.y + gap.y)}, cell});
    ++i;
  });
}

float Grid::PreferredWidth() const {
  int count = 0;
  EachChild(node(), [&](const Node&, const Wish&) { ++count; });
  if (columns > 0) count = std::min(count, columns);
  return pad.left + pad.right + std::max(0.0f, static_cast<float>(count) * (cell.x + gap.x) - gap.x);
}

float Grid::PreferredHeight(float width) const {
  int count = 0;
  EachChild(node(), [&](const Node&, const Wish&) { ++count; });
  const int perRow = Columns(width), rows = (count + perRow - 1) / perRow;
  return pad.top + pad.bottom + std::max(0.0f, static_cast<float>(rows) * (cell.y + gap.y) - gap.y);
}

// ------------------------------------------------------------------------------------------------ fitter

void SizeFitter::OnEnable() {
  node().SetArranging();
  seen_ = node().layoutStamp() - 1;
}

void SizeFitter::OnLayout() {
  if (seen_ == node().layoutStamp() && width_ == node().size().x) return;
  seen_ = node().layoutStamp();
  Fit();
  width_ = node().size().x;
}

void SizeFitter::Fit() {
  const Wish wish(node(), true);
  Vec2 size = node().size();
  if (horizontal) size.x = wish.Width(false);
  if (vertical) size.y = wish.Height(false, size.x);
  node().Fit(size);
}

}  // namespace Veltharn::engine
