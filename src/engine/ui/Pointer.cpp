#include "engine/ui/Pointer.h"

#include "engine/ui/Canvas.h"

namespace Veltharn::engine {
namespace {

// A finger that moves less than this still clicks. Share of the screen's height.
constexpr float DragThreshold = 0.012f;
// Taps that follow each other within this time and distance are one hurried movement.
constexpr double HurryTime = 0.5;
constexpr float HurryDistance = 0.04f;

// The nearest node, from here upwards, that handles a kind of event.
template <class Handler>
Node* Rise(Node* from) {
  for (Node* node = from; node; node = node->parent())
    for (const auto& c : node->components())
      if (c->active() && dynamic_cast<Handler*>(c.get())) return node;
  return nullptr;
}

// Handlers may destroy or hide the node, or each other. What ends something begun is told to hidden ones too.
template <class Handler>
void Send(const Ref<Node>& node, void (Handler::*event)(const PointerEvent&), const PointerEvent& e,
          bool hidden = false) {
  if (!node) return;
  std::vector<Ref<Component>> found;
  for (const auto& c : node->components())
    if (dynamic_cast<Handler*>(c.get())) found.emplace_back(*c);
  for (const auto& c : found)
    if (c && (hidden || c->active())) (dynamic_cast<Handler&>(*c).*event)(e);
}

bool TapThrough(const Ref<Node>& node) {
  return node && std::ranges::any_of(node->components(), [](const auto& c) {
           const auto* handler = dynamic_cast<const IPointerClick*>(c.get());
           return handler && handler->TapThrough();
         });
}

}  // namespace

// While a frame takes long, what it shows is not seen yet, and clicks go on arriving.
Pointer::Pointer(App& app) {
  app.AddSystem(Phase::Input, [this, &app] { seen_ += std::min(app.time.unscaledDelta, 0.1f); });
}

Vec2 PointerEvent::In(const Node& node) const { return Canvas::ToLocal(node, position); }

Node* Pointer::Hit(Vec2 pixels) {
  const std::vector<Canvas*>& all = Canvas::All();
  for (size_t i = all.size(); i-- > 0;)
    if (all[i]->input)
      if (Node* hit = all[i]->Hit(pixels)) return hit;
  return nullptr;
}

void Pointer::Handle(const InputEvent& event) {
  const auto finger = std::find_if(fingers_.begin(), fingers_.end(),
                                   [&](const Finger& f) { return f.event.finger == event.finger; });
  switch (event.kind) {
    case InputEvent::Press:
      if (finger != fingers_.end()) {  // its release got lost
        InputEvent cancel = event;
        cancel.kind = InputEvent::Cancel;
        Handle(cancel);
      }
      return Press(event);
    case InputEvent::Move:
      if (finger != fingers_.end()) Move(*finger, event);
      return;
    case InputEvent::Release:
    case InputEvent::Cancel:
      if (finger != fingers_.end()) {
        Finger released = std::move(*finger);
        fingers_.erase(finger);
        Release(std::move(released), event);
      }
      return;
    case InputEvent::Wheel: {
      PointerEvent e;
      e.position = e.start = event.position;
      e.wheel = event.wheel;
      return Send(Ref(Rise<IWheel>(Hit(event.position))), &IWheel::OnWheel, e);
    }
    default:
      return Type(event);
  }
}

void Pointer::Press(const InputEvent& event) {
  Node* hit = Hit(event.position);
  Finger finger;
  finger.event.position = finger.event.start = event.position;
  finger.event.finger = event.finger;
  finger.down = Rise<IPointerDown>(hit);
  finger.up = Rise<IPointerUp>(hit);
  finger.click = Rise<IPointerClick>(hit);
  finger.drag = Rise<IDrag>(hit);
  if (Hurries(finger))
    finger.click = nullptr;
  else if (focus_ && !(hit && hit->IsUnder(&focus_->node())))
    Focus(nullptr);
  fingers_.push_back(finger);
  Send(finger.down, &IPointerDown::OnPointerDown, finger.event);
}

// Whether the finger still taps for the widget that it clicked last, although another one lies there now.
bool Pointer::Hurries(const Finger& finger) {
  const float moved = (finger.event.position - last_.position).Length();
  if (seen_ >= last_.tapped + HurryTime || moved > HurryDistance * TheMachine().ScreenSize().y) return false;
  last_.tapped = seen_;
  last_.position = finger.event.position;
  return !(finger.click == last_.widget) && !(seen_ >= last_.clicked + HurryTime && TapThrough(finger.click));
}

void Pointer::Move(Finger& finger, const InputEvent& event) {
  finger.event.delta = event.position - finger.event.position;
  finger.event.position = event.position;
  if (!finger.dragging) {
    const float moved = (event.position - finger.event.start).Length();
    if (!finger.drag || moved <= DragThreshold * TheMachine().ScreenSize().y) return;
    finger.dragging = true;
    // A list that begins to scroll lets go of the row's button.
    if (!(finger.drag == finger.click)) {
      LetGo(finger);
      finger.click = nullptr;
    }
    Send(finger.drag, &IDrag::OnBeginDrag, finger.event);
  }
  Send(finger.drag, &IDrag::OnDrag, finger.event);
}

void Pointer::LetGo(Finger& finger) {
  Send(std::exchange(finger.up, nullptr), &IPointerUp::OnPointerUp, finger.event, true);
}

void Pointer::Release(Finger finger, const InputEvent& event) {
  finger.event.delta = event.position - finger.event.position;
  finger.event.position = event.position;
  LetGo(finger);
  if (event.kind == InputEvent::Release && finger.click &&
      finger.click == Rise<IPointerClick>(Hit(event.position))) {
    last_ = {finger.click, event.position, seen_, seen_};
    Send(finger.click, &IPointerClick::OnPointerClick, finger.event);
  }
  if (finger.dragging) Send(finger.drag, &IDrag::OnEndDrag, finger.event, true);
}

void Pointer::Focus(Component* typing) {
  if (focus_ == typing) return;
  const Ref<Component> old = std::exchange(focus_, typing);
  if (old) dynamic_cast<ITyping&>(*old).OnFocusLost();
}

void Pointer::Type(const InputEvent& event) {
  if (!focus_) return;
  ITyping& typing = dynamic_cast<ITyping&>(*focus_);
  if (event.kind == InputEvent::KeyDown) typing.OnKey(event.key);
  if (event.kind == InputEvent::Text) typing.OnText(event.text);
  if (event.kind == InputEvent::Compose) typing.OnCompose(event.text);
}

}  // namespace Veltharn::engine
