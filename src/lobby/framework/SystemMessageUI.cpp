#include "engine/Tween.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// A short message that pops up and goes by itself.
class SystemMessageUI : public Presenter {
 public:
  Ref<Node> myRtf;  // what pops
  engine::Curve ease = engine::Ease::OutBack;
  float tweenDuration = 0.2f;
  FIELDS(Presenter, myRtf, ease, tweenDuration)

  bool Enter(const std::string& message, float delay, bool isLock, const OutgameController::Action& callback,
             bool) {
    Message = message;
    _isLock = isLock;
    if (callback) onExit.Add(this, callback);
    if (!Open()) return false;
    engine::StopTweens(myRtf.get());
    engine::ScaleTo(myRtf, Vec2{1, 1}, tweenDuration).From(engine::Vec3{0, 0, 1}).SetEase(ease);
    _closeTimer.Stop();
    _closeTimer = After(delay + tweenDuration, [this] { Exit(false); });
    return true;
  }
  bool IsLock() const { return _isLock; }
  std::string Message;

 private:
  bool _isLock = false;  // nothing else takes a touch meanwhile
  engine::RoutineHandle _closeTimer;
};

class SystemMessageView : public ViewOf<SystemMessageUI> {
 public:
  Ref<UiLabel> descLabel;
  Ref<Node> lockObject;
  FIELDS(View, descLabel, lockObject)

  void UpdateUI() override {
    descLabel->SetText(_presenter->Message);
    lockObject->SetActive(_presenter->IsLock());
  }
};

COMPONENT(SystemMessageUI)
COMPONENT(SystemMessageView)

void OutgameController::ShowMsg(const std::string& message, bool isLock) {
  Open<SystemMessageUI>({}, message, 2.0f, isLock, Action());
}
void OutgameController::ShowMsg(const std::string& message, float delay, Action callback) {
  Open<SystemMessageUI>({}, message, delay, false, callback);
}
void OutgameController::HideMsg() { Hide<SystemMessageUI>(); }

}  // namespace Veltharn::Outgame
