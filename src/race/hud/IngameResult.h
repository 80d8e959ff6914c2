#pragma once
#include "core/ui/HeroTransformAsset.h"
#include "race/hud/IngameResultReward.h"
#include "race/hud/ResultLeaderboard.h"
#include "race/setup/IIngameMngr.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::UI {

// The result of a race. Opening it sends the result to the server; OK waits for the answer.
class IngameResult : public engine::Component {
 public:
  Ref<ClickButton> _okButton, _adButton, _leaderboardButton;
  Ref<IngameResultRewardSet> _rewardSet;
  Ref<ScoreLabel> _score, _dist;
  std::vector<SpriteRef> _stageFrameSprites;  // from world 1 on
  Ref<Image> _stageFrame;
  std::vector<Color> _heroFrameColors;  // from grade 1 on
  Ref<Image> _heroFrame;
  Ref<Node> _heroRect;
  Ref<HeroTransformAsset> _heroTfAsset;
  Ref<UiLabel> _stageName;
  Ref<Image> _hero;
  Ref<Node> _worldBestFx, _heroBestFx;
  Ref<UiLabel> _heroBestLabel;
  int _heroBestLocalId = 3385;
  Ref<Node> _adButtonObj;
  float _distToScoreDelay = 1;
  FIELDS(Component, _okButton, _adButton, _leaderboardButton, _rewardSet, _score, _dist, _stageFrameSprites,
         _stageFrame, _heroFrameColors, _heroFrame, _heroRect, _heroTfAsset, _stageName, _hero, _worldBestFx,
         _heroBestFx, _heroBestLabel, _heroBestLocalId, _adButtonObj, _distToScoreDelay)

  // `rank` counts from 1. `restTimeOverElapsed`: how long the opponents would still have needed, as a share
  // of the race's time. Settings, count and panel may be null.
  void Show(Setting::IngameSetting* ingameSetting, int rank, bool win, int dist, int bonusScore,
            const IngameActionCount* actCount, const std::string& playData, bool hasRestTimeOverElapsed,
            float restTimeOverElapsed, bool tutorialMode, ResultLeaderboard* resultLeaderboard);
  void Show(bool onOff) { node().SetActive(onOff); }
  void Hide() { Show(false); }

  void OnOkClicked();
  void OnAdShow();
  void ShowLeaderboard();
  void RecvResultResponse(bool success);
  void RecvResultFail();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  struct Data4AdRequest {
    std::string record_tag;
    int stage_type = 0, map_type = 0;
    IngameActionCount actCount;
    bool isRizUde = false;
  };

  // --- what it shows
  void ShowStage(Setting::IngameSetting* ingameSetting, bool tutorialMode);
  void ShowHero(int heroId);
  void CheckBest(Setting::IngameSetting* ingameSetting, int score, bool tutorialMode);
  void StartScore(int score, int bonusScore, int dist);
  void ShowBest();
  void AttachLeaderboard(ResultLeaderboard* resultLeaderboard);

  // --- what it tells the lobby and the server
  static void WriteGuideMarks(Setting::IngameSetting& ingameSetting, const IngameActionCount* actCount);
  static int GetApplyDelay(bool hasRestTimeOverElapsed, float restTimeOverElapsed);
  void SendResult(Setting::IngameSetting& ingameSetting, int rank, bool win,
                  const IngameActionCount* actCount, const std::string& playData, int applyDelay);
  void ShowAd();
  void OnAdEnded(bool earned);
  void EndAdAttempt(int warningLocalId);
  void RequestAdReward();
  void RecvAdReward(bool success);
  void ShowRequesting();
  void HideRequesting() { _requestingKey.reset(); }
  void Exit();
  // An answer that comes after the next race has begun is not for that one.
  std::function<void(bool)> Answer(void (IngameResult::*handle)(bool));

  int _mapTier = 0;
  std::string _stageNameText;
  bool _worldBest = false, _heroBest = false;
  int _finalScore = 0;
  std::optional<double> _distToScoreTime, _bestFxStartTime;  // still to come
  bool _okClicked = false, _adClicked = false;
  bool _serverResponsed = false, _receiveAdRewardResponsed = false;
  Setting::IIngameMngr::RequestingKey _requestingKey;
  std::function<void()> _onIngameEnd;
  bool _restartIngame = false;
  Ref<ResultLeaderboard> _resultLeaderboard;
  std::optional<Data4AdRequest> _data4AdRequest;
  int _race = 0;
};

}  // namespace Veltharn::Run::UI
