/*
 * Runs the matching screen on two tracks that start together in Activated. One is a clock that
 * ticks each second and redraws the view; the other asks for the records, after which OnFound
 * gives the runners random arrival times and starts loading the stage. They meet in _slotTimes and
 * _elapsedTime, from which the view decides who is visible and the clock decides when matching is
 * finished. Release gives up the records and resets both.
 */
#include "lobby/matching/MatchingUI.h"

#include "core/tables/DbStageType.h"
#include "lobby/framework/Collectible.h"

namespace Veltharn::Outgame {

class MatchingView : public ViewOf<MatchingUI> {
 public:
  Ref<Portrait> hero;
  std::vector<Ref<Portrait>> enemys;
  Ref<Image> stageFrameImage;
  Ref<UiLabel> matchTypeNameLabel, stageNameLabel, timeLabel;
  Ref<ExitButton> cancelButton;
  FIELDS(View, hero, enemys, stageFrameImage, matchTypeNameLabel, stageNameLabel, timeLabel, cancelButton)

  void Initialized() override {
    On(cancelButton->onExit, [this] { _presenter->Cancel(); });
  }
  void UpdateUI() override {
    hero->Show(_presenter->HeroId(), Data().user()->GetCountry());
    stageFrameImage->SetSprite(UIHelper::GetModeMiniFrame(_presenter->MapTier()));
    matchTypeNameLabel->SetText(_presenter->MatchTypeName());
    stageNameLabel->SetText(_presenter->StageName());
    timeLabel->SetText(UIHelper::GetRestTimeText(_presenter->ElapsedTime()));

    // Both tests are needed before players[i] is read: the list may be shorter than the row of
    // portraits, and a runner may not be due yet. Arrive is repeated on each tick but jumps only
    // while the portrait is hidden.
    const auto& players = Data().user()->record.players;
    for (size_t i = 0; i < enemys.size(); ++i)
      if (i < players.size() && _presenter->IsHere(static_cast<int>(i)))
        enemys[i]->Arrive(players[i]->hero_id, players[i]->GetCountry());
      else
        enemys[i]->Clear();
  }
};

COMPONENT(MatchingView)

std::string MatchingUI::MatchTypeName() const {
  const std::string type = DbStageType::instance().GetLocalStr(StageType(), DbStageType_Local::name);
  return _rules.league ? UIHelper::GetRizudeSeasonName(Data().user()->rizude.league_hero) + " - " + type
                       : type;
}
std::string MatchingUI::StageName() const {
  return _rules.league ? UIHelper::GetRizUdeLeagueStageName(_randomMapType)
                       : UIHelper::GetStageName(MapTier());
}
int MatchingUI::HeroId() const { return HeroKind::InSlot(0, _rules.league); }

void MatchingUI::Activated() {
  Lobby().SetMatchingFinished(false);
  StartRoutine(UpdateMatchUser());

  if (_rules.league) {
    const std::vector<int> maps = Data().user()->rizude.maps();
    // Without league maps no request goes out, and the clock started above runs on with nobody
    // arriving.
    if (maps.empty()) return;
    // The upper bound is exclusive: three maps give an index from 0 to 2.
    _randomMapType = maps[engine::App::Get().random.Range(0, static_cast<int>(maps.size()))];
  } else {
    _randomMapType = Lobby().NextMapType();
  }
  UpdateUI();
  const auto answer = engine::Guard(this, [this](bool success) { OnFound(success); });
  if (_rules.league)
    Data().GetRizUdeRecords(StageType(), _randomMapType, answer);
  else
    Data().GetStageRecords(StageType(), MapTier(), _randomMapType, answer);
}

void MatchingUI::Release() {
  Data().GiveUpRecords();
  _elapsedTime = 0;
  // Left in place, the old times would let runners appear at once on the next run.
  _slotTimes.clear();
}

void MatchingUI::OnFound(bool success) {
  if (!success) {
    // A failed league search closes the screen, while the other modes stay and keep counting.
    if (_rules.league) Cancel();
    return;
  }
  engine::Random& random = engine::App::Get().random;
  // The + 1 makes the last second possible too. Draws of 4, 1, 5, 1, 3 are sorted to 1, 1, 3, 4,
  // 5: two runners show up in second 1 and the last in second 5.
  for (int i = 0; i < 5; ++i) _slotTimes.push_back(random.Range(_rules.firstSlot, _rules.lastSlot + 1));
  // IsHere needs the times in slot order, and the clock takes back() as the latest arrival.
  std::ranges::sort(_slotTimes);
  const auto loaded = engine::Guard(this, [this] {
    if (_rules.league) Lobby().HideRizUdeLeague();
    // Exit only closes the screen here; going through Cancel would unload the stage that has just
    // been loaded.
    Exit(false);
  });
  if (_rules.league)
    Lobby().LoadRizUdeStage(_rules.team, StageType(), MapTier(), _randomMapType, loaded);
  else
    Lobby().LoadStage(false, _rules.team, StageType(), MapTier(), _randomMapType, loaded);
}

engine::Routine MatchingUI::UpdateMatchUser() {
  constexpr int Look = 3;  // seconds to see the last runner
  // With a limit of 14 and no arrival times, the loop ends after 15 ticks without starting the
  // stage.
  while (_elapsedTime <= _rules.giveUpAfter) {
    co_await engine::RealSeconds{1};
    ++_elapsedTime;
    UpdateUI();
    if (IsHere(0) && !_rules.team) SoundMngr::instance()->PlaySound(SoundType::FindPlayer);
    // A last arrival in second 5 finishes matching in second 8. If the records come later than
    // that, the next tick is enough.
    if (!_slotTimes.empty() && _elapsedTime >= _slotTimes.back() + Look) co_return StartStage();
  }
}

void MatchingUI::StartStage() {
  if (!_rules.team) {
    SoundMngr::instance()->StopSound(SoundType::FindPlayer);
    SoundMngr::instance()->PlaySound(SoundType::OutgameToIngame);
  }
  Lobby().SetMatchingFinished(true);
}

void MatchingUI::Cancel() {
  // The stage may already be loading behind the screen, so it is unloaded before closing.
  Lobby().UnloadStage({}, _rules.league);
  SoundMngr::instance()->SetListenerOn(true);
  Close();
}

}  // namespace Veltharn::Outgame
