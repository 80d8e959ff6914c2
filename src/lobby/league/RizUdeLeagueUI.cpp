/*
 * Runs the league's page: the season, the ranking, the player's own place and score, and the way
 * into a race. While the page is on, a tick each second opens the record part and redraws the view
 * from the player's league data. The ranking goes another way: it is drawn from what is held,
 * fetched if that is stale, and drawn again through the list's controller, which gives each row an
 * index. A row looks its player up by that index and keeps no copy. How long a new race must wait
 * comes from the record part.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/SoundMngr.h"
#include "core/tables/DbStageType.h"
#include "core/ui/InfiniteScroll.h"
#include "core/ui/UiTimeLabel.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/league/RankItemControllerLimited.h"
#include "lobby/league/RizUdeLeagueRecordUI.h"

namespace Veltharn::Outgame {

static constexpr int MAX_RANK_COUNT = 30;  // places beyond it are told in percent

// Place 30 gives "30", place 31 with a percent of 4 gives "4%", and 0, which is no place, gives
// "-".
static std::string PlaceText(int ranking, int percent) {
  if (ranking < 1) return "-";
  return ranking <= MAX_RANK_COUNT ? std::to_string(ranking) : Format("{0}%", percent);
}

// One of the best players.
class RizUdeLeagueRankItemUI : public Presenter {
 public:
  // The view reads the player without a test for null, so a row opens only if its index has one.
  // It can be called again with another index, and the row then changes its player.
  void UpdateItem(int idx) {
    _itemId = idx;
    if (Model())
      Open();
    else
      Close();
  }
  // The index counts from 0, so it is the second, fourth and sixth rows that get the back frame.
  bool IsOdd() const { return _itemId % 2 == 1; }
  // Only the upper end is checked here. The index must not be negative, which OnUpdateItem sees to
  // before it calls UpdateItem.
  std::shared_ptr<RizUde_League_Player> Model() const {
    const auto& rankers = Data().user()->rizude.rankers;
    return _itemId < std::ssize(rankers) ? rankers[_itemId] : nullptr;
  }

 private:
  int _itemId = 0;
};

class RizUdeLeagueRankItemView : public ViewOf<RizUdeLeagueRankItemUI> {
 public:
  Ref<UiLabel> rankLabel, nameLabel, scoreLabel;
  Ref<Image> rankImage, emblemHeroImage, emblemBackFrameImage, flagImage;
  Ref<Node> backFrameObj, myObject;
  FIELDS(View, rankLabel, nameLabel, scoreLabel, rankImage, emblemHeroImage, emblemBackFrameImage, flagImage,
         backFrameObj, myObject)

  void UpdateUI() override {
    const auto player = _presenter->Model();
    const User& user = *Data().user();
    // Places 1 to 3 show a picture, and their label is emptied so that the number doesn't appear
    // beside it.
    const bool medal = player->ranking >= 1 && player->ranking <= 3;
    rankImage->SetSprite(UIHelper::GetMatchRankIcon(player->ranking));
    rankImage->node().SetActive(medal);
    rankLabel->SetText(medal ? "" : PlaceText(player->ranking, player->percent));
    nameLabel->SetText(player->name);
    scoreLabel->SetText(Format("{0:#,0}", player->point));
    emblemHeroImage->SetSprite(UIHelper::GetEmblemHeroIcon(user.rizude.past_hero));
    emblemBackFrameImage->SetSprite(UIHelper::GetEmblemBackFrame(player->reward_id()));
    ShowSprite(flagImage, UIHelper::GetCountryIcon(player->GetCountry()));
    backFrameObj->SetActive(_presenter->IsOdd());
    // The player's own row is known by the tag, as in RankingText; the name plays no part.
    myObject->SetActive(player->tag == user.tag);
  }
};

// The league's own page: its season, its best players, the player's place and last race.
class RizUdeLeagueUI : public ListedPresenter {
 public:
  Ref<RizUdeLeagueRecordUI> _record;
  Ref<InfiniteScroll> _infiniteScroll;
  Ref<Image> bannerImage;
  FIELDS(Presenter, _record, _infiniteScroll, bannerImage)

  void Exit(bool) override { Close(); }
  void OnPressBackButton() override { Exit(false); }
  // The tick comes through here too, so the record part is opened again each second, ahead of the
  // page's own refresh. Release closes it with the page.
  void UpdateUI() override {
    _record->Open();
    Presenter::UpdateUI();
  }
  void StartGame();
  void OnNotPassedNotify();
  void OnRizUdeLeagueRewardInfoShow() { Lobby().ShowRizUdeLeagueRewardInfo(); }
  void OnRizUdeLeagueRuleShow() { Lobby().ShowRizUdeLeagueRule(); }

  // Static, so that the list's controller can count the rankers without holding the page.
  static const RizUde_League& League() { return Data().user()->rizude; }
  int MatchRemainingTime() const { return _record->RestTime(); }
  // The place is looked up in the ranking itself. A player who isn't in that list gets "-",
  // whatever his score.
  std::string RankingText() const {
    const auto& rankers = League().rankers;
    const auto me = FindBy(rankers, &RizUde_League_Player::tag, Data().user()->tag);
    return me ? PlaceText(me->ranking, me->percent) : "-";
  }

 protected:
  void Activated() override;
  // The member is emptied before its sprite is unloaded, so no later call can give the same one
  // back twice. Without a banner, UnloadSprite is called with null.
  void Release() override {
    _record->Exit(false);
    ResLoader::instance().UnloadSprite(std::exchange(_bannerSprite, {}));
  }

 private:
  void RequestBannerSprite();
  void CheckRankingInfoUpdate();
  void ShowRanking() { _infiniteScroll->Get<RankItemControllerLimited>()->OnPostSetupItems(); }

  std::shared_ptr<ManagedSprite> _bannerSprite;
  // Zeros mean that nothing has been fetched yet. The server's time is then far more than a period
  // away from 0, so the first check sends a request.
  int _lastRankingSeasonNumber = 0, _lastRankingUpdateTime = 0;
};

class RizUdeLeagueView : public ViewOf<RizUdeLeagueUI> {
 public:
  Ref<UiLabel> rizudeLeagueNameLabel, stageTypeLabel, myRankingLabel, myNameLabel;
  Ref<UiTimeLabel> seasonRemainingTimeLabel;
  Ref<UiChangeDigit> myScoreLabel;
  Ref<Image> rewardHeroEmblemImage, myHeroEmblemImage, myEmblemFrame, flagImage;
  Ref<ClickButton> rewardInfoButton, modeButton, playButton;
  Ref<ExitButton> exitButton;
  FIELDS(View, rizudeLeagueNameLabel, stageTypeLabel, myRankingLabel, myNameLabel, seasonRemainingTimeLabel,
         myScoreLabel, rewardHeroEmblemImage, myHeroEmblemImage, myEmblemFrame, flagImage, rewardInfoButton,
         modeButton, playButton, exitButton)

  void Initialized() override {
    ExitBy(exitButton);
    Click(modeButton, &RizUdeLeagueUI::OnRizUdeLeagueRuleShow);
    Click(rewardInfoButton, &RizUdeLeagueUI::OnRizUdeLeagueRewardInfoShow);
    Click(playButton, &RizUdeLeagueUI::StartGame);
    // A press on the button while it is disabled ends up here and tells the player how many points
    // are needed.
    On(playButton->onInteractableFail, [this] { _presenter->OnNotPassedNotify(); });
  }
  void UpdateUI() override {
    const RizUde_League& league = _presenter->League();
    User& user = *Data().user();
    rizudeLeagueNameLabel->SetText(
        league.league_hero < 1 ? "-" : UIHelper::GetRizudeSeasonName(league.league_hero));
    // Below 1 there is no stage yet, and the table isn't asked for its name.
    stageTypeLabel->SetText(league.stage_type < 1 ? "-"
                                                  : DbStageType::instance().GetLocalStr(
                                                        league.stage_type, DbStageType_Local::name));
    seasonRemainingTimeLabel->SetTime(league.SeasonRemainingTime());
    playButton->SetInteractable(league.CanPlay());
    myRankingLabel->SetText(_presenter->RankingText());
    myNameLabel->SetText(user.name);
    myScoreLabel->Count(Records().RizUdeResultPoint());
    ShowSprite(rewardHeroEmblemImage, UIHelper::GetEmblemHeroIcon(league.league_hero));
    ShowSprite(myHeroEmblemImage, UIHelper::GetEmblemHeroIcon(league.past_hero));
    ShowSprite(myEmblemFrame, UIHelper::GetEmblemBackFrame(league.reward_id()));
    ShowSprite(flagImage, UIHelper::GetCountryIcon(user.GetCountry()));
  }
};

COMPONENT(RizUdeLeagueRankItemUI)
COMPONENT(RizUdeLeagueRankItemView)
COMPONENT(RizUdeLeagueUI)
COMPONENT(RizUdeLeagueView)
COMPONENT(RankItemControllerLimited)

int RankItemControllerLimited::MaxSize() const {
  // With 12 rankers and a max of 30 there are 12 rows; with 50 rankers there are 30. The type is
  // spelled out because ssize gives a wider one than max.
  return std::min<int>(std::ssize(RizUdeLeagueUI::League().rankers), max);
}
void RankItemControllerLimited::OnPostSetupItems() {
  const Ref<InfiniteScroll> list = Get<InfiniteScroll>();
  // Set before UpdateItemData, so that rows the list asks for during that call are already filled
  // by this handler.
  list->onUpdateItem.Set(this, [this](int itemCount, Node& row) { OnUpdateItem(itemCount, row); });
  if (const Ref<engine::ScrollView> window = node().parent()->Get<engine::ScrollView>())
    window->movement = engine::ScrollMovement::Clamped;
  list->UpdateItemData(MaxSize());
  constexpr float Margin = 10;
  node().SetSize(node().size() + Vec2{0, Margin});
}
// An index outside the ranking, such as -1, or 12 with 12 rankers, hides its row and never reaches
// the row's presenter.
void RankItemControllerLimited::OnUpdateItem(int itemCount, Node& row) const {
  const bool shown = itemCount >= 0 && itemCount < MaxSize();
  row.SetActive(shown);
  if (shown) row.Get<RizUdeLeagueRankItemUI>()->UpdateItem(itemCount);
}

void RizUdeLeagueUI::Activated() {
  RequestBannerSprite();
  CheckRankingInfoUpdate();
  // The tick only redraws what is held. Whether the ranking is stale is checked once for each
  // opening of the page, not every second.
  Every(1, [this] { UpdateUI(); });
  // The mark is cleared as the warning is shown, so a forced quit is told once and not at every
  // opening.
  if (LocalPrefs().GetInt(LocalPrefsKey::isUserRizUdeForceQuitKey) > 0) {
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::isUserRizUdeForceQuitKey, 0);
    OutgameHelper::ShowWarningMessage(5034);
  }
}

void RizUdeLeagueUI::RequestBannerSprite() {
  constexpr const char* Heroes[] = {"Teo", "Sena", "Vincent", "Dino", "Lucky"};
  const int hero = League().league_hero;
  // Heroes are numbered from 1 and the array from 0: hero 2 asks for "Frame_Season_Banner_Sena".
  // With 0 or a number above 5 nothing is requested and the image stays as it is.
  if (hero < 1 || hero > std::ssize(Heroes)) return;
  const std::string name = std::string("Frame_Season_Banner_") + Heroes[hero - 1];
  ResLoader::instance().RequestSprite(
      name, engine::Guard(this, [this](std::shared_ptr<ManagedSprite> banner) {
        // The older banner goes first, so the page holds one at most. If the page has closed in
        // the meantime, the new one is given back at once: Release has already run and wouldn't
        // find it.
        ResLoader::instance().UnloadSprite(std::exchange(_bannerSprite, {}));
        if (!banner || !IsOn()) return ResLoader::instance().UnloadSprite(banner);
        // Takes the picture off the image when its sprite is let go. This is also why the older
        // banner is unloaded before the new picture is set: its hook, run afterwards, would blank
        // the new one.
        banner->onStopReferencingSprite = engine::Guard(this, [this] { bannerImage->SetSprite(nullptr); });
        bannerImage->SetSprite(banner->sprite);
        _bannerSprite = banner;
      }));
}

// The ranking is fetched every ten minutes at most, and for each new season.
void RizUdeLeagueUI::CheckRankingInfoUpdate() {
  constexpr int Period = 600;
  // What is held is drawn at once, so the list needn't wait for the answer.
  ShowRanking();
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  // After a fetch at second 1000, an opening at 1500 asks for nothing and one at 1600 asks again.
  // The absolute value makes a stamp that lies far ahead of the clock count as stale too.
  if (_lastRankingSeasonNumber == League().season_num && std::abs(now - _lastRankingUpdateTime) < Period)
    return;
  Data().GetRizUdeRanking(true, engine::Guard(this, [this](bool success) {
                            // A failure leaves both stamps alone, so the next opening tries again.
                            // A success is stamped with the time and season of the answer, even if
                            // the page has closed since; only the drawing needs it on.
                            if (!success) return;
                            _lastRankingUpdateTime = ServerTimeUtil::instance().GetServerUnixtime();
                            _lastRankingSeasonNumber = League().season_num;
                            if (IsOn()) ShowRanking();
                          }));
}

// The order decides what the player is told. Without a stage nothing is said and IsSeasonShut
// isn't even asked; then come the missing points, then the race still being settled. The deck
// opens only when all of these are passed.
void RizUdeLeagueUI::StartGame() {
  if (League().stage_type < 1 || IsSeasonShut()) return;
  if (!League().CanPlay()) return OnNotPassedNotify();
  if (MatchRemainingTime() > 0) return OutgameHelper::ShowWarningMessage(3297);
  Lobby().ShowRizUdeDeckConfig();
}

void RizUdeLeagueUI::OnNotPassedNotify() {
  constexpr int UnlockPoint = 1200;  // until the season is known
  const int point = League().season_num ? League().unlock_point : UnlockPoint;
  Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(5018, point), {}, {}, true);
  SoundMngr::instance()->PlaySound(SoundType::Warning);
}

void OutgameController::ShowRizUdeLeague() {
  // The main lobby is hidden here and comes back through the callback given to Show, so the two
  // belong together.
  HideMainLobby();
  Show<RizUdeLeagueUI>([this] { ShowMainLobby(); });
}
void OutgameController::HideRizUdeLeague() { Hide<RizUdeLeagueUI>(); }
void OutgameController::UpdateRizUdeLeague() { Update<RizUdeLeagueUI>(); }

}  // namespace Veltharn::Outgame
