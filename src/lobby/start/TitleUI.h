#pragma once
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// Lets the player into the lobby once the data has loaded and the server has answered. Both begin during the
// intro movie, before this screen is shown.
class TitleUI : public ListedPresenter {
 public:
  void LoginUser();  // not on the first run
  void OnLoadProgress(float progress);
  float Progress() const { return _progress; }
  bool IsReady() const { return _progress >= 1 && _signedIn; }

  void OnTouchTitle();
  void Exit(bool) override;  // only a touch leads on
  void OnPressBackButton() override;

 protected:
  void Activated() override;
  void Deactivated() override;
  void Release() override { _progress = 0; }

 private:
  engine::Routine WaitTitle();

  float _progress = 0;
  bool _signedIn = false;
};

}  // namespace Veltharn::Outgame
