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
  if (std::exchange(_isOn, true)) return Open();
  node().SetActive(true);
}

void TutorialTalkingCloudUI::Exit() {
  engine::StopTweens(myRtf.get());
  engine::ScaleTo(myRtf, Vec2{}, closeDuration).SetEase(closeEase).OnComplete(engine::Guard(this, [this] {
    _isOn = false;
    node().SetActive(false);
  }));
}

void TutorialTalkingCloudUI::Open() {
  engine::StopTweens(myRtf.get());
  engine::ScaleTo(myRtf, Vec2{1, 1}, openDurtion)
      .SetEase(openEase)
      .OnStart(engine::Guard(this,
                             [this] {
                               descLabel->SetText("");
                               myRtf->SetLocalScale({0, 0, 1});
                             }))
      .OnComplete(engine::Guard(this, [this] {
        if (_isTextChange) TypeText();
      }));
}

void TutorialTalkingCloudUI::TypeText() {
  engine::StopTweens(descLabel.get());
  engine::Type(descLabel, _desc, textDurtaion).SetEase(engine::Ease::Linear);
}

void TutorialTalkingCloudUI::OnDisable() {
  engine::StopTweens(myRtf.get());
  engine::StopTweens(descLabel.get());
  myRtf->SetLocalScale({0, 0, 1});
  descLabel->SetText("");
}

}  // namespace Veltharn
