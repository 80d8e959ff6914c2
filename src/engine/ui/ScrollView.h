// A window on content that is larger than it. What sticks out is neither seen nor touched.
//
//   <ScrollView size="600 400">  <Column gap="10"> rows </Column>  </ScrollView>
#pragma once
#include "engine/Painter.h"
#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

enum class ScrollMovement { Free, Elastic, Clamped };
constexpr std::string_view EnumNames(ScrollMovement) { return "free,elastic,clamped"; }

class ScrollView : public Graphic, public IPointerDown, public IDrag, public IWheel {
 public:
  Ref<Node> content;  // the first child when not set
  bool horizontal = false, vertical = true;
  ScrollMovement movement = ScrollMovement::Elastic;
  FIELDS(Graphic, content, horizontal, vertical, movement)

  // 0 is left and bottom, 1 right and top. Content that fits reads left and top and does not move.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  void SetHorizontal(float x) { SetPosition({x, Position().y}); }
  void SetVertical(float y) { SetPosition({Position().x, y}); }
  void StopMovement() { speed_ = {}; }

  // Others may pass their drags on.
  void OnPointerDown(const PointerEvent&) override { StopMovement(); }
  void OnBeginDrag(const PointerEvent& e) override;
  void OnDrag(const PointerEvent& e) override;
  void OnEndDrag(const PointerEvent&) override { dragging_ = false; }
  void OnWheel(const PointerEvent& e) override;

  void OnCreate() override;
  void OnDisable() override;
  void OnAfterFrame() override;
  void Draw(Painter& painter) override { painter.PushClip(node().box()); }
  void DrawEnd(Painter& painter) override { painter.PopClip(); }
  bool ClipsChildren() const override { return true; }

 private:
  Node* Content() const;
  Box ContentBox() const;  // in this node's frame
  Vec2 Hidden() const;     // how much of the content does not fit; 0 on an axis that cannot scroll
  Vec2 Excess() const;     // the move that brings stray content back to the edge
  void Move(Vec2 by);

  Vec2 grabbed_, speed_, last_;
  bool dragging_ = false;
};

}  // namespace Veltharn::engine
