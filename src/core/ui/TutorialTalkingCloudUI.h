#pragma once
#include "core/ui/UIHelper.h"
#include "core/ui/UiLabel.h"
#include "engine/Tween.h"

namespace Veltharn {

// A speech bubble that pops open and types its text. It stays until `Exit`.
class TutorialTalkingCloudUI : public engine::Component {
 public:
  engine::Ref<UiLabel> descLabel;
  engine::Ref<engine::Node> myRtf;
  float openDurtion = 0.2f, closeDuration = 0.2f;
  float textDurtaion = 1;  // for the whole text
  engine::Curve openEase = engine::Ease::OutBack, closeEase = engine::Ease::InBack;
  FIELDS(Component, descLabel, myRtf, openDurtion, openEase, closeDuration, closeEase, textDurtaion)

  void Enter(const std::string& txt);  // pops open again when it is open
  template <class... Args>
  void Enter(int localId, const Args&... args) {
    Enter(UIHelper::GetLocalText(localId, args...));
  }
  void Exit();

  void OnEnable() override { Open(); }
  void OnDisable() override;

 private:
  void Open();
  void TypeText();
  void Clear();

  std::string _desc;
  bool _isTextChange = false, _isClosing = false;
};

}  // namespace Veltharn
