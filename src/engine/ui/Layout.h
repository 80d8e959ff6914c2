// Rows, columns and grids place the active children of their node, in child order. They run in the layout
// step of a frame, and only when something they depend on has changed; `Arrange` does it at once.
//
// The size of a child along the row is, in this order: what its LayoutElement prefers; its own size when it
// was given one; what its content measures. Children that grow share what is left. Across the row, a child
// that is stretched that way fills it.
#pragma once
#include "engine/Node.h"

namespace Veltharn::engine {

// A component whose content has a natural size: labels, pictures, rows. It calls Node::LayoutChanged when
// that size may have changed.
class Measured {
 public:
  virtual ~Measured() = default;
  virtual float PreferredWidth() const = 0;
  virtual float PreferredHeight(float width) const = 0;
};

// Wishes of one node to the row, column or size fitter that sizes it. 0: no wish.
class LayoutElement : public Component {
 public:
  float minWidth = 0, minHeight = 0;
  float preferredWidth = 0, preferredHeight = 0;
  float grow = 0;       // share of the space left over
  bool ignore = false;  // keeps its own place, such as a background
  FIELDS(Component, minWidth, minHeight, preferredWidth, preferredHeight, grow, ignore)
  void OnEnable() override { node().LayoutChanged(); }
  void OnDisable() override { node().LayoutChanged(); }
  void OnLayout() override;

 private:
  std::array<float, 6> seen_{};
};

// Edges inside a rectangle: "12", "12 8" (left and right, top and bottom) or "left top right bottom".
struct Padding {
  float left = 0, top = 0, right = 0, bottom = 0;
  friend bool operator==(const Padding&, const Padding&) = default;
};
bool ParseField(std::string_view text, Padding& value);

enum class Align { Start, Center, End };  // Start is left or top
constexpr std::string_view EnumNames(Align) { return "start,center,end"; }

class LayoutGroup : public Component, public Measured {
 public:
  Padding pad;
  FIELDS(Component, pad)
  static void Prepare(Node& node);  // as large as the parent unless told otherwise
  // Horizontal, then vertical, whether something changed or not.
  virtual void Arrange() = 0;

  void OnEnable() override;
  void OnDisable() override { node().LayoutChanged(); }
  void OnLayout() override;

 private:
  uint32_t seen_ = 0;
  Vec2 size_;
};

class Line : public LayoutGroup {
 public:
  float gap = 0;
  Align align = Align::Start;   // along the line, when nothing grows
  Align cross = Align::Center;  // across it
  FIELDS(LayoutGroup, gap, align, cross)
  void Arrange() override;
  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;

 protected:
  explicit Line(bool vertical) : vertical_(vertical) {}

 private:
  const bool vertical_;
};

class Row : public Line {
 public:
  Row() : Line(false) {}
};
class Column : public Line {
 public:
  Column() : Line(true) {}
};

// Cells of one size, from the top left corner, row by row.
class Grid : public LayoutGroup {
 public:
  Vec2 cell{100, 100}, gap;
  int columns = 0;  // 0: as many as fit
  Align align = Align::Start;
  FIELDS(LayoutGroup, cell, gap, columns, align)
  void Arrange() override;
  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;

 private:
  int Columns(float width) const;
};

// Makes its node as large as what is on it wants to be.
class SizeFitter : public Component {
 public:
  bool horizontal = false, vertical = true;
  FIELDS(Component, horizontal, vertical)
  void Fit();  // at once
  void OnEnable() override;
  void OnLayout() override;

 private:
  uint32_t seen_ = 0;
  float width_ = 0;
};

}  // namespace Veltharn::engine
