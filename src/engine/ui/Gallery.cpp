#include "engine/ui/Gallery.h"

namespace Veltharn::engine {

COMPONENT(Gallery)

void Gallery::OnStart() {
  like->onClicked.Add(this, [this] {
    likes->SetText("Liked " + std::to_string(++count_));
    ScaleTo(like->node(), Vec2{1, 1}, 0.3f).From(Vec3(1.2f, 1.2f, 1)).SetEase(Ease::OutBack);
    sparks->Refresh();
  });
  auto showLevel = [this](float v) { level->SetText("Volume " + std::to_string(ToInt(v))); };
  volume->onChanged.Add(this, showLevel);
  showLevel(volume->Value());
  name->onChanged.Add(this,
                      [this](const std::string& n) { greeting->SetText(n.empty() ? "" : "Hello, " + n); });

  for (int i = 1; i <= 30; ++i) {
    Button& made = *row->node().Instantiate<Button>(row->node().parent());
    made.node().children()[0]->Get<Label>()->SetText("Row " + std::to_string(i));
    made.onClicked.Add(this, [this, i] {
      Type(bubble, "You chose <color=#d03030>row " + std::to_string(i) + "</color> of this list.", 1);
    });
    made.node().SetActive(true);
  }

  ScaleTo(hero, Vec2{1.2f, 1.2f}, 0.5f).SetLoops(-1, Loop::BackAndForth);
  TurnBy(wheel, Vec3(0, 0, -360), 2).SetEase(Ease::Linear).SetLoops(-1);
  FadeTo(glow, 0.1f, 0.8f).SetLoops(-1, Loop::BackAndForth);
  Type(bubble, "This text is being typed.", 1);
}

}  // namespace Veltharn::engine
