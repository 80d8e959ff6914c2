#include "core/ui/TutorialTalkingCloudUI.h"

#include "engine/Signal.h"
#include "engine/Text.h"

namespace Veltharn {

using engine::Vec2;

COMPONENT(TutorialTalkingCloudUI)

void TutorialTalkingCloudUI::Enter(const std::string& txt) {
  if (!engine::EqualsIgnoreCase(txt, _desc)) {
    _desc = txt;
    _isTextChange = true;
  }
  if (node().active()) return Open();
  node().SetActive(true);
}

void TutorialTalkingCloudUI::Exit() {
  if (std::exchange(_isClosing, true)) return;  // asked for again every frame, it would never end
  engine::StopTweens(myRtf.get());
  engine::ScaleTo(myRtf, Vec2{}, closeDuration).SetEase(closeEase).OnComplete(engine::Guard(this, [this] {
    node().SetActive(false);
  }));
}

void TutorialTalkingCloudUI::Open() {
  _isClosing = false;
  const auto begin = engine::Guard(this, [this] { Clear(); });
  const auto end = engine::Guard(this, [this] {
    if (_isTextChange) TypeText();
  });
  engine::StopTweens(myRtf.get());
  engine::ScaleTo(myRtf, Vec2{1, 1}, openDurtion).SetEase(openEase).OnStart(begin).OnComplete(end);
}

void TutorialTalkingCloudUI::TypeText() {
  engine::Type(descLabel, _desc, textDurtaion).SetEase(engine::Ease::Linear);
}

void TutorialTalkingCloudUI::OnDisable() {
  engine::StopTweens(myRtf.get());
  Clear();
}

void TutorialTalkingCloudUI::Clear() {
  engine::StopTweens(descLabel.get());
  descLabel->SetText("");
  myRtf->SetLocalScale({0, 0, 1});
}

}  // namespace Veltharn
