/*
 * Turns queued events into the touch and key state of one frame. The constructor hooks Update into
 * the app's input phase. There the old touch first moves on by one phase, then Track applies the
 * queued events, and the Pointer gets them last.
 */
#include "engine/Input.h"

#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

Input::Input(App& app) {
  app.AddSystem(Phase::Input, [this] { Update(); });
}

bool Input::WentDown(Key key) const { return std::find(down_.begin(), down_.end(), key) != down_.end(); }
bool Input::Held(Key key) const { return std::find(held_.begin(), held_.end(), key) != held_.end(); }

void Input::Track(const InputEvent& event) {
  switch (event.kind) {
    case InputEvent::Press:
      // Press, release and press within one frame lose the second press, as the phase is still
      // Began.
      if (finger_ >= 0 || touch_.phase != TouchPhase::None) break;
      finger_ = event.finger;
      touch_ = {event.position, TouchPhase::Began};
      break;
    case InputEvent::Move:
      if (event.finger == finger_) touch_.position = event.position;
      break;
    case InputEvent::Release:
    case InputEvent::Cancel:
      if (event.finger != finger_) break;
      touch_.position = event.position;
      finger_ = -1;
      if (touch_.phase == TouchPhase::Began)
        ending_ = true;  // shows in the next frame
      else
        touch_.phase = TouchPhase::Ended;
      break;
    case InputEvent::KeyDown:
      if (Held(event.key) || Pointer::Get().focused()) break;
      held_.push_back(event.key);
      down_.push_back(event.key);
      break;
    case InputEvent::KeyUp:
      std::erase(held_, event.key);
      break;
    default:
      break;
  }
}

void Input::Update() {
  down_.clear();
  if (touch_.phase == TouchPhase::Ended) touch_.phase = TouchPhase::None;
  // Tested after Ended above; the other way round a short touch would pass from Began to None
  // unseen.
  if (touch_.phase == TouchPhase::Began) touch_.phase = ending_ ? TouchPhase::Ended : TouchPhase::Held;
  ending_ = false;

  now_.clear();
  // Events fed during the loops land in queue_ for the next frame.
  now_.swap(queue_);
  for (const InputEvent& event : now_) Track(event);
  for (const InputEvent& event : now_) Pointer::Get().Handle(event);
}

}  // namespace Veltharn::engine
