/*
 * Keeps a tutorial's data and progress flags in one shared instance that the race can ask at any
 * time. Answers taken from Data() fall back on a default TutoData while the tutorial is off or has
 * no data, so callers need no test of their own. The progress flags are returned as they are,
 * whatever _on says.
 */
#pragma once
#include "race/setup/TutoData.h"

namespace Veltharn::Run::UI {
class IngameUI;
class TutorialHud;
}  // namespace Veltharn::Run::UI

namespace Veltharn::Run::Model {

// Runs a tutorial's script along the course. Off in every other race, with neutral answers.
class TutoHandler {
 public:
  static TutoHandler& instance();

  void SetTutoData(Setting::TutoData* tutoData, UI::IngameUI* ingameUI, UI::TutorialHud* tutoHud);
  void ResetHandler();
  void ReadTemplates();
  void UpdateView(bool hasPos, float heroPos_x, engine::Node* heroTr);

  bool IsTutorialOn() const { return _on; }
  // This ignores _on and may be null, unlike the answers that go through Data().
  Setting::TutoData* GetTutoData() const { return _tutoData.get(); }
  bool DoesIgnoreUserInput() const { return Data().ignoreUserInput; }
  bool DoesIgnoreTimeOver() const { return Data().ignoreTimeOver; }
  int GetMyHeroId() const { return Data().myHeroId; }
  int GetEnemyHeroId() const { return Data().enemyHeroId; }
  bool IsHeadHpBarOff() const { return Data().headHpBarOff; }
  bool TryGetRandomBoxItemType(Setting::ItemType& type) const { return Data().TryGetRandomBoxItemType(type); }
  // On false the scale is still set to 1, so a caller may use it without testing the result.
  bool TryGetTimeScale(float& timeScale) const {
    timeScale = _hasTimeScale ? _timeScale : 1;
    return _hasTimeScale;
  }
  bool DoesStopCameraFollow() const { return _stopCameraFollow; }
  bool IsTutoEnd() const { return _tutoEnd; }
  bool CannotUseInven() const { return _cannotUseInven; }

  void SetHit();
  void SetRankUp();
  void SetBtnClicked(int btnType);

 private:
  const Setting::TutoData& Data() const {
    // Being static, the default object outlives the call, so a reference to it stays valid.
    static const Setting::TutoData off;
    return _on && _tutoData ? *_tutoData : off;
  }

  engine::Ref<Setting::TutoData> _tutoData;
  bool _on = false;
  bool _hasTimeScale = false;
  float _timeScale = 1;
  bool _stopCameraFollow = false, _tutoEnd = false, _cannotUseInven = false;
};

}  // namespace Veltharn::Run::Model
