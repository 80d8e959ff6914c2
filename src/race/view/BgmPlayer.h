#pragma once
#include "race/setup/GlobalHandler.h"
#include "race/view/Bgm.h"

namespace Veltharn::Run::View {

// Music of the race, one piece for each background, and what the race is heard with.
class BgmPlayer : public engine::Component, public Setting::IBgmPlayer {
 public:
  std::vector<Ref<engine::AudioSource>> _bgmAudioSources;
  float _fadeInOutTime = 3;
  Ref<engine::AudioListener> _listener;
  FIELDS(Component, _bgmAudioSources, _fadeInOutTime, _listener)

  ~BgmPlayer() override { Setting::GlobalHandler::instance().Withdraw(this); }

  void ResetMngr();
  void PlayBgm() override;  // the race has started
  void PlayBgm(int bgmIndex);
  void UpdateBgm();
  void EnableListener();
  void DisableListener() override;  // gives the lobby its own back

  void OnCreate() override { _listener->SetEnabled(false); }

 private:
  void PlayBgm(Bgm& bgm);

  std::vector<std::optional<Bgm>> _bgms;
  Bgm* _curBgm = nullptr;
  bool _bgmOn = false, _bgmStarted = false, _hasFadeInOut = false;
  float _fadeInOutTimeInv = 0;
};

}  // namespace Veltharn::Run::View
