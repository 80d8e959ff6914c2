// What the result screen shows. IngameResultRequest.cpp holds what it sends.
#include "race/hud/IngameResult.h"

#include "core/tables/DbHero.h"
#include "engine/Input.h"
#include "net/DataMngr.h"
#include "race/hud/HudTools.h"
#include "race/hud/LeaveIngame.h"

namespace Veltharn::Run::UI {

COMPONENT(IngameResult)

static double Now() { return engine::App::Get().time.unscaled; }

void IngameResult::OnCreate() {
  _okButton->onClicked.Add(this, [this] { OnOkClicked(); });
  _adButton->onClicked.Add(this, [this] { OnAdShow(); });
  _leaderboardButton->onClicked.Add(this, [this] { ShowLeaderboard(); });
}

void IngameResult::OnEnable() {
  // OnOkClicked may have switched the button off in an earlier showing.
  _okButton->SetInteractable(true);
  _adButton->SetInteractable(true);
  _adButtonObj->SetActive(true);
}

// Drops what belongs to one showing, so that the next one starts without old clicks, responses or
// a waiting sign.
void IngameResult::OnDisable() {
  ++_race;
  _okClicked = _adClicked = _serverResponsed = _receiveAdRewardResponsed = false;
  _data4AdRequest.reset();
  HideRequesting();
  // Otherwise a screen closed before the score ran up would still have that step due. The time of
  // the best effect is cleared by CheckBest.
  _distToScoreTime.reset();
}

// The name and the tier are also kept for the leaderboard, which ShowLeaderboard opens with them.
void IngameResult::ShowStage(Setting::IngameSetting* ingameSetting, bool tutorialMode) {
  // The index counts from 0 and the names from 1, so index 2 asks for name 3. Without a setting 0
  // is asked for.
  if (tutorialMode)
    _stageNameText = UIHelper::GetTutorialStageName(ingameSetting ? ingameSetting->GetTutoIndex() + 1 : 0);
  else if (ingameSetting)
    _stageNameText = UIHelper::GetStageName(ingameSetting->GetMapTier(), ingameSetting->GetMapType(),
                                            ingameSetting->IsRizUdeLeague());
  else
    _stageNameText.clear();
  _stageName->SetText(_stageNameText);
  _mapTier = tutorialMode || !ingameSetting ? 1 : ingameSetting->GetMapTier();
  // Tier 1 has its frame at index 0. A tier without a frame leaves the sprite as it is.
  if (const SpriteRef* frame = At(_stageFrameSprites, _mapTier - 1); frame && *frame)
    _stageFrame->SetSprite(*frame);
}

void IngameResult::ShowHero(int heroId) {
  _hero->SetSprite(UIHelper::GetHeroSprite(heroId));
  if (const Color* color = At(_heroFrameColors, DbHero::instance().GetGrade(heroId) - 1))
    _heroFrame->color = *color;
  // Size and place differ from hero to hero, and are left alone if the scene lacks the table or
  // the rect.
  if (!_heroTfAsset || !_heroRect) return;
  _heroRect->SetSize(_heroTfAsset->GetSizeDelta(heroId));
  _heroRect->SetAnchored(_heroTfAsset->GetPosition(heroId));
}

// Only decides what there is to celebrate and hides the effects. ShowBest brings them out after
// the score has run up.
void IngameResult::CheckBest(Setting::IngameSetting* ingameSetting, int score, bool tutorialMode) {
  _worldBestFx->SetActive(false);
  _heroBestFx->SetActive(false);
  _heroBestLabel->node().SetActive(false);
  _worldBest = _heroBest = false;
  _bestFxStartTime.reset();
  const auto dataMngr = DataMngr::instance();
  if (tutorialMode || !dataMngr || !ingameSetting || score < 1) return;
  int worldBest = 0, heroBest = 0;
  dataMngr->GetUserStageBestScore(ingameSetting->GetMapTier(), ingameSetting->GetStageType(),
                                  ingameSetting->GetMapType(), ingameSetting->GetHeroId(), worldBest,
                                  heroBest);
  _worldBest = score > worldBest;
  // At most one of the two is set, and a tie counts for neither. With bests of 1000 and 800, a
  // score of 900 sets _heroBest, while 1100 sets only _worldBest.
  _heroBest = !_worldBest && score > heroBest;
  if (_heroBest)
    _heroBestLabel->SetText(
        UIHelper::GetLocalText(_heroBestLocalId, UIHelper::GetHeroName(ingameSetting->GetHeroId())));
}

// The distance then turns into score.
void IngameResult::StartScore(int score, int bonusScore, int dist) {
  _finalScore = score;
  // The bonus is held back at first: a score of 1000 with a bonus of 300 starts at 700 and gets
  // the rest in OnFrame. A bonus above the score starts at 0.
  _score->ResetValue(std::max(score - bonusScore, 0));
  _dist->ResetValue(dist);
  _dist->Show(true);
  _distToScoreTime = Now() + _distToScoreDelay;
}

void IngameResult::OnFrame() {
  if (engine::Input::Get().WentDown(engine::Key::Enter)) OnOkClicked();
  // Two steps follow each other: first the distance goes to 0 while the score goes to its final
  // value, then the best effect starts. Each time is reset when it is used, so each step happens
  // once.
  if (_distToScoreTime) {
    if (Now() < *_distToScoreTime) return;
    _score->SetValue(_finalScore);
    _dist->SetValue(0);
    // Counted from when the first step was due, not from now, so a late frame does not push the
    // effect back. Due at 10 s with a delay of 1, it comes at 11 s even if this frame ran at 10.3
    // s.
    if (_worldBest || _heroBest) _bestFxStartTime = *_distToScoreTime + _distToScoreDelay;
    _distToScoreTime.reset();
  } else if (_bestFxStartTime && Now() >= *_bestFxStartTime) {
    _bestFxStartTime.reset();
    ShowBest();
  }
}

void IngameResult::ShowBest() {
  if (_worldBest) return _worldBestFx->SetActive(true);
  _heroBestLabel->node().SetActive(true);
  _heroBestFx->SetActive(true);
}

void IngameResult::AttachLeaderboard(ResultLeaderboard* resultLeaderboard) {
  _resultLeaderboard = resultLeaderboard;
  // Without a leaderboard there is nothing to open, so its button goes too.
  _leaderboardButton->node().SetActive(resultLeaderboard != nullptr);
}

void IngameResult::ShowLeaderboard() {
  // Once OK is clicked the screen is on its way out, and nothing more opens over it.
  if (!_okClicked && _resultLeaderboard)
    _resultLeaderboard->Show(_mapTier, _stageNameText, _onIngameEnd, _restartIngame);
}

// --- leaving

void IngameResult::OnOkClicked() {
  // The Enter key comes here without passing through the button, so this flag and not the button's
  // state stops a second click.
  if (std::exchange(_okClicked, true)) return;
  if (_serverResponsed) return Exit();
  // The response is still due, so the click is only remembered and the waiting sign goes up.
  _okButton->SetInteractable(false);
  ShowRequesting();
}

void IngameResult::ShowRequesting() {
  // A key that is already held means the sign is up. Asking again would overwrite the key.
  if (!_requestingKey) _requestingKey = Setting::GlobalHandler::instance().ShowRequesting(false);
}

void IngameResult::Exit() {
  HideRequesting();
  // Both members are emptied as they are handed over, so another Exit could not run the same
  // callback or restart twice.
  LeaveIngame(std::exchange(_onIngameEnd, nullptr), std::exchange(_restartIngame, false));
}

}  // namespace Veltharn::Run::UI
