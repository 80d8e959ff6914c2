// What the result screen sends, and the reward that an ad doubles.
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbAd.h"
#include "core/ui/IOutgameMessages.h"
#include "core/user/LiveUser.h"
#include "net/DataMngr.h"
#include "race/hud/IngameResult.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

using Setting::GlobalHandler;
using Setting::IngameSetting;

static void SetMark(std::string_view key, int value) { LocalPrefsHelper::instance().SetInt(key, value); }

// The race number is copied when the callback is built and compared when it runs. A callback made
// while _race is 3 does nothing once _race is 4.
std::function<void(bool)> IngameResult::Answer(void (IngameResult::*handle)(bool)) {
  return engine::Guard(this, [this, handle, race = _race](bool success) {
    if (race == _race) (this->*handle)(success);
  });
}

// Draws the result first and settles afterwards what becomes of it: nothing to send, a tutorial
// race, or a real request. Each path ends in RecvResultFail, RecvResultResponse or SendResult, so
// OK is not left waiting on a race that sent nothing.
void IngameResult::Show(IngameSetting* ingameSetting, int rank, bool win, int dist, int bonusScore,
                        const IngameActionCount* actCount, const std::string& playData,
                        bool hasRestTimeOverElapsed, float restTimeOverElapsed, bool tutorialMode,
                        ResultLeaderboard* resultLeaderboard) {
  // The default count stands in for a null one on screen only. WriteGuideMarks and SendResult
  // still get the caller's pointer, null or not.
  const IngameActionCount count = actCount ? *actCount : IngameActionCount();
  _rewardSet->Show(count.gold, count.elementIdCount, false);
  CheckBest(ingameSetting, count.playPoint, tutorialMode);
  StartScore(count.playPoint, bonusScore, dist);
  ShowHero(ingameSetting ? ingameSetting->GetHeroId() : 0);
  ShowStage(ingameSetting, tutorialMode);
  Show(true);

  _onIngameEnd = nullptr;
  // Must be cleared before the paths below, since both result handlers return at once while it is
  // set and would ignore this race.
  _serverResponsed = false;
  // Stays true on the two early failures; it turns false once there are settings and a DataMngr.
  _restartIngame = true;
  AttachLeaderboard(nullptr);
  if (!ingameSetting) return RecvResultFail();
  if (!DataMngr::instance()) {  // a match scene started alone
    AttachLeaderboard(resultLeaderboard);
    return RecvResultFail();
  }
  _onIngameEnd = ingameSetting->GetOnIngameEnd();
  _restartIngame = false;
  // A tutorial race is marked on the device and not sent. Calling the success handler directly
  // counts as the answer.
  if (tutorialMode) {
    SetMark(LocalPrefsKey::userTutorialRecordKey, 1);
    return RecvResultResponse(true);
  }
  // Just the key of this race's kind is cleared, and before the playData check, so a race without
  // play data clears its mark too.
  SetMark(ingameSetting->IsRizUdeLeague() ? LocalPrefsKey::isUserRizUdeForceQuitKey
                                          : LocalPrefsKey::isUserForceQuitKey,
          0);
  WriteGuideMarks(*ingameSetting, actCount);
  if (playData.empty()) return RecvResultFail();
  AttachLeaderboard(resultLeaderboard);
  SendResult(*ingameSetting, rank, win, actCount, playData,
             GetApplyDelay(hasRestTimeOverElapsed, restTimeOverElapsed));
}

// The lobby's guide asks the player for races of a certain kind.
void IngameResult::WriteGuideMarks(IngameSetting& ingameSetting, const IngameActionCount* actCount) {
  constexpr int AnyStage = 0;
  struct Step {
    int step, stageType;
  };
  // At step 16 a race of stage type 1 sets the mark and one of type 2 does not; at step 13 any
  // stage type will do.
  constexpr Step steps[] = {{13, AnyStage}, {16, 1}, {19, AnyStage}, {22, 4}, {24, 2}};
  constexpr int RandomBoxStep = 5, LeagueStep = 34;

  const int now = DataMngr::instance()->user()->tutorial;
  if (now == LeagueStep && ingameSetting.IsRizUdeLeague()) SetMark(LocalPrefsKey::userRizUdeGamePlayKey, 1);
  // Unlike the other marks, this one is also written as 0, so a race without a random box takes
  // back an earlier 1.
  if (now == RandomBoxStep)
    SetMark(LocalPrefsKey::userRandomBoxUseKey, actCount && actCount->randomBoxUse > 0);
  for (const Step& step : steps)
    if (now == step.step && (step.stageType == AnyStage || step.stageType == ingameSetting.GetStageType()))
      SetMark(LocalPrefsKey::userGamePlayKey, 1);
}

// Seconds until the result counts: when the opponents are done as well, and after all earlier results.
int IngameResult::GetApplyDelay(bool hasRestTimeOverElapsed, float restTimeOverElapsed) {
  constexpr int MinDelay = 2;
  IngameDataTool* races = DataMngr::instance()->Races();
  // Without the race data neither the elapsed time nor earlier results are looked at, and the full
  // MaxStageTime is used.
  if (!races) return User::MaxStageTime;
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  int delay = MinDelay;
  // With 60 seconds elapsed and a ratio of 0.25 the opponents need 15 more, so the delay is 15,
  // provided MaxStageTime leaves at least that much. Practice mode skips this and keeps MinDelay.
  if (!GlobalHandler::instance().IsPracticeMode()) {
    const int elapsed = now - DataMngr::instance()->StartPlayTime;
    delay = User::MaxStageTime - elapsed;
    if (hasRestTimeOverElapsed)
      delay = std::min(delay, engine::ToInt(static_cast<float>(elapsed) * restTimeOverElapsed));
    // A race that ran up to or past MaxStageTime would otherwise give zero or a negative delay.
    delay = std::max(delay, MinDelay);
  }
  // Puts the result at least two seconds after the latest apply time. If that lies 20 seconds
  // ahead, a delay of 15 becomes 22.
  return std::max(delay, races->MaxApplyTime() - now + MinDelay);
}

void IngameResult::SendResult(IngameSetting& ingameSetting, int rank, bool win,
                              const IngameActionCount* actCount, const std::string& playData,
                              int applyDelay) {
  const auto dataMngr = DataMngr::instance();
  const IngameDataTool* races = dataMngr->Races();
  const std::string record_tag = races ? races->GetRecordTag() : "";
  const int mapTier = ingameSetting.GetMapTier(), stageType = ingameSetting.GetStageType(),
            mapType = ingameSetting.GetMapType(), heroId = ingameSetting.GetHeroId();
  const bool rizUde = ingameSetting.IsRizUdeLeague(), teamBattle = ingameSetting.IsTeamBattle();
  // Holds its own copy of the counts, because the ad may be asked for long after this call, when
  // the caller's actCount need not exist any more.
  _data4AdRequest = {record_tag, stageType, mapType, actCount ? *actCount : IngameActionCount(), rizUde};

  const auto answer = Answer(&IngameResult::RecvResultResponse);
  if (rizUde) {
    // The answer runs right here, inside the call, so the race is already settled as failed when
    // SendResult returns.
    if (!dataMngr->user()->rizude.LoadInfo()) return answer(false);  // the season is over
    // One argument carries two meanings: in a team battle it is 1 for a win and 0 for a loss,
    // otherwise the rank from 1. The two other calls take win or rank as such.
    dataMngr->ResultRizUde(record_tag, stageType, mapType, heroId, teamBattle ? win : rank, playData,
                           actCount, applyDelay, answer);
  } else if (teamBattle) {
    dataMngr->ResultTeamStage(record_tag, mapTier, stageType, mapType, heroId, win, playData, actCount,
                              applyDelay, answer);
  } else {
    dataMngr->ResultSoloStage(record_tag, mapTier, stageType, mapType, heroId, rank, playData, actCount,
                              applyDelay, answer);
  }
}

// Only the first answer of a race counts. If OK was pressed earlier, the exit it was waiting for
// happens here, after a failed answer as well.
void IngameResult::RecvResultResponse(bool success) {
  if (std::exchange(_serverResponsed, true)) return;
  HideRequesting();
  if (!success) AttachLeaderboard(nullptr);
  if (_okClicked) Exit();
}

// Used when nothing could be sent. It shares _serverResponsed with RecvResultResponse, so one race
// is settled by one of them, and it quits without waiting for OK.
void IngameResult::RecvResultFail() {
  if (std::exchange(_serverResponsed, true)) return;
  HideRequesting();
  GlobalHandler::instance().ForceQuit();
}

// --- the reward that an ad doubles

void IngameResult::OnAdShow() {
  // The first flag blocks a second tap while an attempt is running, the second blocks everything
  // after the reward has come.
  if (_adClicked || _receiveAdRewardResponsed) return;
  _adClicked = true;
  _adButton->SetInteractable(false);
  if (DataMngr::instance()) ShowAd();
}

void IngameResult::ShowAd() {
  constexpr int NoAdText = 3508, NoneTodayText = 3510;
  const auto dataMngr = DataMngr::instance();
  const auto user = dataMngr->user();
  const auto ad = user->GetAd(DbAd::INGAME_REWARD);
  // The order matters: an ad_free user gets the reward without an ad and before the rest count is
  // checked. A missing ad entry falls through to the last case.
  if (user->ad_free)
    RequestAdReward();
  else if (ad && ad->canRestCount() < 1)
    EndAdAttempt(NoneTodayText);
  else if (ad && IsAdLoaded())
    dataMngr->ShowAd(ad->ad_id, Answer(&IngameResult::OnAdEnded));
  else
    EndAdAttempt(NoAdText);
}

void IngameResult::OnAdEnded(bool earned) {
  constexpr int AdNotCompletedText = 3509;
  if (_receiveAdRewardResponsed) return;
  earned ? RequestAdReward() : EndAdAttempt(AdNotCompletedText);
}

// Opens the button for another try. A text id of 0 means no message, as after a failed reward
// request.
void IngameResult::EndAdAttempt(int warningLocalId) {
  _adButton->SetInteractable(true);
  _adClicked = false;
  if (auto* lobby = IOutgameMessages::instance(); lobby && warningLocalId)
    lobby->ShowWarningMessage(warningLocalId);
}

void IngameResult::RequestAdReward() {
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr || !_data4AdRequest) return;
  // Raised before the request goes out, because RecvAdReward takes it down; an answer arriving
  // within the call would otherwise leave it up.
  ShowRequesting();
  const Data4AdRequest& race = *_data4AdRequest;
  const auto answer = Answer(&IngameResult::RecvAdReward);
  if (race.isRizUde)
    dataMngr->GetRizUdeResultAdReward(race.record_tag, race.stage_type, race.map_type, &race.actCount,
                                      answer);
  else
    dataMngr->GetStageResultAdReward(race.record_tag, race.stage_type, race.map_type, &race.actCount, answer);
}

void IngameResult::RecvAdReward(bool success) {
  HideRequesting();
  if (!success) return EndAdAttempt(0);
  _receiveAdRewardResponsed = true;
  _adButtonObj->SetActive(false);
  if (!_data4AdRequest) return;
  // The stored race is emptied with the reward, so RequestAdReward finds nothing left to ask for.
  // Gold 50 and three of an element are then shown as 100 and six.
  IngameActionCount doubled = std::move(_data4AdRequest->actCount);
  _data4AdRequest.reset();
  for (auto& [element_id, count] : doubled.elementIdCount) count *= 2;
  _rewardSet->Show(doubled.gold * 2, doubled.elementIdCount, true);
}

}  // namespace Veltharn::Run::UI
