#pragma once
#include <optional>

#include "race/hud/TutorialHud.h"
#include "race/setup/TutoData.h"

namespace Veltharn::Run::UI {
class IngameHud;
class IngameUI;
}  // namespace Veltharn::Run::UI

namespace Veltharn::Run::Model {

// Runs a tutorial's script along the course. Off in every other race, with neutral answers.
class TutoHandler {
 public:
  static TutoHandler& instance();

  void SetTutoData(Setting::TutoData* tutoData, UI::IngameUI* ingameUI, UI::TutorialHud* tutoHud);
  void ResetHandler();  // before each race
  void ReadTemplates();
  void UpdateView(bool hasPos, float heroPos_x, engine::Node* heroTr);

  bool IsTutorialOn() const { return _tutoData && _tutoData->tutorialOn; }
  Setting::TutoData* GetTutoData() const { return _tutoData.get(); }
  bool DoesIgnoreUserInput() const { return Data().ignoreUserInput; }
  bool DoesIgnoreTimeOver() const { return Data().ignoreTimeOver; }
  int GetMyHeroId() const { return Data().myHeroId; }
  int GetEnemyHeroId() const { return Data().enemyHeroId; }
  bool IsHeadHpBarOff() const { return Data().headHpBarOff; }
  bool TryGetRandomBoxItemType(Setting::ItemType& type) const { return Data().TryGetRandomBoxItemType(type); }
  bool TryGetTimeScale(float& timeScale) const {
    const bool scripted = IsTutorialOn() && _run.timeScale;
    timeScale = scripted ? *_run.timeScale : 1;
    return scripted;
  }
  bool DoesStopCameraFollow() const { return IsTutorialOn() && _run.stopCameraFollow; }
  bool IsTutoEnd() const { return IsTutorialOn() && _run.tutoEnd; }
  bool CannotUseInven() const { return IsTutorialOn() && _cannotUseInven; }

  // --- what happens in the race
  void SetHit();
  void SetRankUp();
  void SetBtnClicked(int btnType);

 private:
  using HighlightType = UI::TutorialHud::HighlightType;
  using TutoEvent = Setting::TutoData::TutoEvent;

  const Setting::TutoData& Data() const {
    static const Setting::TutoData off;
    return IsTutorialOn() ? *_tutoData : off;
  }
  void Reset(UI::IngameHud* hud);
  void UpdateEvent(float heroPos_x);
  void HandleEvent(const TutoEvent& event);
  void ShowText(std::optional<int>& localId);
  void ShowHudHighlight(HudType hudType);
  void ShowObstacleHighlight(float pos_x, float pos_y);
  void ShowHighlight(HighlightType type, engine::Node* pivot);
  void ClearHighlight();

  engine::Ref<UI::TutorialHud> _tutoHud;
  engine::Ref<Setting::TutoData> _tutoData;
  bool _cannotUseInven = false;  // survives a restart

  struct {
    size_t nextEventIndex = 0;
    // Hits and gained ranks since the script last asked to watch for them, and the text that waits for one.
    bool hit = false, rankUp = false;
    std::optional<int> hitText, rankUpText;
    HighlightType highlight = HighlightType::None;
    std::optional<float> timeScale;
    std::optional<int> highlightOffBtn, timeScaleOffBtn;  // whose press ends it
    bool stopCameraFollow = false, tutoEnd = false;
  } _run;
};

}  // namespace Veltharn::Run::Model
