// The season's steps, with a reward for everybody and one for holders of the pass.
#include "core/tables/DbSeasonPass.h"
#include "core/ui/UiTimeLabel.h"
#include "engine/ui/ScrollView.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/framework/SharedObjOnOff.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// Draws the season pass as parallel rows keyed by step id, free rewards, pass rewards and the
// marks between them, and a second screen with the rewards of the pass track. Screens and cells
// read the user's season_pass through this function when they draw, so a cell keeps its step and
// track but no copy of the progress. The page's Activated makes sure the steps are loaded before
// it fills the rows and scrolls. A claim runs from a cell's OnRewardRecv through a request to
// ShowReward, which shows the result and has the lobby redrawn.
static SeasonPass& Pass() { return Data().user()->season_pass; }

// Of a step on one of the tracks; null when it has none.
static std::shared_ptr<const RewardPack> RewardOf(int step, bool free) {
  const auto& infos = Pass().infos;
  // Searched by id and not used as an index, so the ids need not begin at 0 or be without gaps.
  const auto info = std::ranges::find(infos, step, &SeasonPassInfo::id);
  if (info == infos.end()) return nullptr;
  // The caller shares ownership, so a pack that is held stays valid even when infos is loaded anew
  // in the meantime.
  return RewardPack::MakeFromDbJson(free ? info->free_reward : info->pass_reward);
}

// Keeps the order of infos. The rows are filled in this order, and the upper_bound in ScrollToStep
// needs it to be ascending.
static std::vector<int> Steps() {
  std::vector<int> steps;
  for (const SeasonPassInfo& info : Pass().infos) steps.push_back(info.id);
  return steps;
}

// --- one reward

class SeasonPassItemUI : public Presenter {
 public:
  // Takes the track beside the step, which is why the page fills its two reward rows through
  // lambdas. Both are stored before Open, because the view asks for reward, lock and claim state
  // by them.
  bool Enter(int item_id, bool isFree, bool) {
    _itemId = item_id;
    _isFree = isFree;
    return Open();
  }
  void OnRewardRecv();

  std::shared_ptr<const RewardPack> RewardModel() const { return RewardOf(_itemId, _isFree); }
  // The free track is open to everybody; a pass reward stays locked until has_pass is set, however
  // many points were made.
  bool IsLocked() const { return !_isFree && !Pass().has_pass; }
  bool IsReceiveReward() const { return Pass().IsReceiveReward(_itemId, _isFree); }
  bool CanReward() const { return _isFree ? Pass().CanFreeReward(_itemId) : Pass().CanPassReward(_itemId); }

 private:
  void ShowReward(const RewardPack& reward);
  int _itemId = 0;
  bool _isFree = true;
};

class SeasonPassItemView : public ViewOf<SeasonPassItemUI> {
 public:
  Ref<UiLabel> amountLabel;
  Ref<Image> itemImage;
  Ref<ClickButton> confirmedButton;
  Ref<Node> lockObject, confirmObject, lightEffect;
  FIELDS(View, amountLabel, itemImage, confirmedButton, lockObject, confirmObject, lightEffect)

  void Initialized() override { Click(confirmedButton, &SeasonPassItemUI::OnRewardRecv); }
  void UpdateUI() override {
    const auto reward = _presenter->RewardModel();
    amountLabel->SetText(UIHelper::GetRewardAmountToString(reward.get()));
    itemImage->SetSprite(UIHelper::GetRewardSprite(reward.get()));
    confirmObject->SetActive(_presenter->IsReceiveReward());
    lockObject->SetActive(_presenter->IsLocked());
    lightEffect->SetActive(_presenter->CanReward());
  }
};

// --- the mark of a step between its rewards

class SeasonPassStepItemUI : public Presenter {
 public:
  Ref<UiLabel> indexLabel;
  Ref<Node> activeObj, deactiveObject;
  FIELDS(Presenter, indexLabel, activeObj, deactiveObject)

  SeasonPassStepItemUI() { _hasView = false; }
  // There is no view here, so the widgets are filled on entering. The page's refresh of its view
  // every second does not reach them; new points show once the page's own UpdateUI has run.
  bool Enter(int index, bool) override {
    const auto& infos = Pass().infos;
    const auto info = std::ranges::find(infos, index, &SeasonPassInfo::id);
    // Meeting the threshold exactly counts: with 300 points a step at 300 is active, one at 301 is
    // not. An id that infos lacks counts as not reached, and testing for that first keeps
    // info->point from being read past the end.
    const bool reached = info != infos.end() && static_cast<int>(Pass().GetPoint()) >= info->point;
    activeObj->SetActive(reached);
    deactiveObject->SetActive(!reached);
    indexLabel->SetText(std::to_string(index));
    return Open();
  }
};

// --- the page

class SeasonPassUI : public ListedPresenter {
 public:
  Ref<engine::ScrollView> myScrollRect;
  Ref<SeasonPassItemUI> freeTemplate, passTemplate;
  Ref<SeasonPassStepItemUI> stepTemplate;
  Ref<Node> freeContentRect, passContentRect, stepContentRect;
  FIELDS(Presenter, myScrollRect, freeTemplate, passTemplate, stepTemplate, freeContentRect, passContentRect,
         stepContentRect)

  void Exit(bool forced) override {
    // A forced exit closes at once, while an ordinary one is ignored as long as input is held
    // back.
    if (forced || CanInput()) Close();
  }
  void UpdateUI() override;

  void ShowCirclePassPurchaseUI() { Lobby().ShowSeasonPassPurchase(); }
  void ShowBuyComplete() {
    Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(3288), {}, true);
  }

  // --- where the player stands
  int CurrIndex() const { return Pass().GetMaxPassId(); }
  int UserPoint() const { return static_cast<int>(Pass().GetPoint()); }
  int CurrPoint() const { return PointOf(CurrIndex()); }
  int NextPoint() const { return PointOf(CurrIndex() + 1); }
  // Whole steps plus the share of the next one. With step 3 at 300 points, step 4 at 400 and a
  // user at 350, 50 of 100 are made and the result is 3.5. If the next step asks for no more than
  // this one, the share is 0, which also avoids a division by zero; the max keeps it from turning
  // negative.
  float SeasonGaugePoint() const {  // in steps
    const int step = NextPoint() - CurrPoint(), made = std::max(UserPoint() - CurrPoint(), 0);
    return static_cast<float>(CurrIndex()) +
           (step > 0 ? static_cast<float>(made) / static_cast<float>(step) : 0);
  }

 protected:
  void Activated() override;
  // The key is also given up when the page is left before the answer, so that it is not held for a
  // page nobody sees.
  void Deactivated() override { _requestingKey = {}; }

 private:
  // Reads the thresholds from the static table, whereas the step marks compare with the point in
  // the loaded infos.
  static int PointOf(int step) { return DbSeasonPass::instance().GetInt(step, DbSeasonPass_Int::point); }
  void ScrollToStep();

  // Two sets for the rewards, since the same step id occurs on both tracks and would clash as a
  // key in one.
  RowSet<int, SeasonPassItemUI> _freeDic, _passDic;
  RowSet<int, SeasonPassStepItemUI> _stepDic;
  SharedObjOnOff::OnOffKey _requestingKey;
};

class SeasonPassView : public ViewOf<SeasonPassUI> {
 public:
  Ref<Node> shadowRtf, extraGaugeLine;
  Ref<UiLabel> passStepLabel, nextPointLabel, gaugeValueLabel;
  Ref<UiTimeLabel> nextSeasonTimeLabel;
  Ref<GaugeHandler> gaugeHandler, backFrameHandler;
  Ref<ClickButton> purchaseButton, buyCompleteButton;
  Ref<ExitButton> backButton;
  FIELDS(View, shadowRtf, extraGaugeLine, passStepLabel, nextPointLabel, gaugeValueLabel, nextSeasonTimeLabel,
         gaugeHandler, backFrameHandler, purchaseButton, buyCompleteButton, backButton)

  void Initialized() override {
    ExitBy(backButton);
    Click(purchaseButton, &SeasonPassUI::ShowCirclePassPurchaseUI);
    Click(buyCompleteButton, &SeasonPassUI::ShowBuyComplete);
  }
  void UpdateUI() override {
    const SeasonPassUI& page = *_presenter;
    const int step = page.CurrIndex();
    const bool complete = Pass().IsCompleteSeasonPass();
    const std::string done = UIHelper::GetLocalText(3140);
    passStepLabel->SetText(std::to_string(step));
    // Points still missing, not below 0: 350 of 400 gives 50. A completed pass has no next step to
    // count towards and shows the fixed text.
    nextPointLabel->SetText(
        complete ? done : UIHelper::GetLocalText(3104, std::max(page.NextPoint() - page.UserPoint(), 0)));
    nextSeasonTimeLabel->SetTime(Pass().SeasonEndsTimer());
    // This gauge covers the current step alone, for example from 300 to 400 with its target at
    // 350. backFrameHandler below shows the same progress over the whole track, as 3.5 steps out
    // of LastPassStep().
    gaugeHandler->SetMinValue(static_cast<float>(page.CurrPoint()));
    gaugeHandler->SetMaxValue(static_cast<float>(page.NextPoint()));
    gaugeHandler->SetTargetAmount(static_cast<float>(page.UserPoint()));
    if (complete) gaugeValueLabel->SetText(done);
    backFrameHandler->Set(page.SeasonGaugePoint(), static_cast<float>(Pass().LastPassStep()));
    extraGaugeLine->SetActive(complete);
    purchaseButton->node().SetActive(!Pass().has_pass);
    buyCompleteButton->node().SetActive(Pass().has_pass);
    constexpr float First = 105, Pitch = 280;
    // Moves along by one pitch per step and keeps its height: at step 3, x is 105 + 280 * 3 = 945.
    // These numbers have to agree with how the cells are laid out.
    shadowRtf->SetAnchored({First + Pitch * static_cast<float>(step), shadowRtf->anchored().y});
    shadowRtf->SetActive(!complete);
  }
};

// --- what the pass holds

class SeasonPassPurchaseItemUI : public Presenter {
 public:
  Ref<Image> itemImage;
  Ref<UiLabel> itemAmountLabel;
  FIELDS(Presenter, itemImage, itemAmountLabel)

  SeasonPassPurchaseItemUI() { _hasView = false; }
  bool Enter(int item_id, bool) override {
    // Asks for the pass track alone; what the free track gives is no part of the purchase.
    const auto reward = RewardOf(item_id, false);
    itemImage->SetSprite(UIHelper::GetRewardSprite(reward.get()));
    itemAmountLabel->SetText(UIHelper::GetRewardAmountToString(reward.get()));
    return Open();
  }
};

class SeasonPassPurchaseUI : public ListedPresenter {
 public:
  Ref<SeasonPassPurchaseItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  void UpdateUI() override { _uiDic.Set(itemTemplate, contentRect, Steps()); }
  // Closes this popup before it opens the next screen. With month_premium below 1 the detail of
  // the monthly package follows; from 1 on it is the package shop with a message instead.
  void ShowPackage() {
    constexpr int ClaimFirst = 31303;
    Exit(false);
    if (Data().user()->month_premium < 1) return Lobby().ShowPackageDetail(DbShop::MONTH_PACKAGE_ID);
    Lobby().ShowPackageShop();
    Lobby().ShowMsg(UIHelper::GetLocalText(ClaimFirst), 3.0f);
  }

 private:
  RowSet<int, SeasonPassPurchaseItemUI> _uiDic;
};

class SeasonPassPurchaseView : public ViewOf<SeasonPassPurchaseUI> {
 public:
  Ref<ClickButton> packageButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, packageButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(packageButton, &SeasonPassPurchaseUI::ShowPackage);
  }
};

COMPONENT(SeasonPassItemUI)
COMPONENT(SeasonPassItemView)
COMPONENT(SeasonPassStepItemUI)
COMPONENT(SeasonPassUI)
COMPONENT(SeasonPassView)
COMPONENT(SeasonPassPurchaseItemUI)
COMPONENT(SeasonPassPurchaseUI)
COMPONENT(SeasonPassPurchaseView)

// ------------------------------------------------------------------------------------------ what they can do

void SeasonPassUI::UpdateUI() {
  // One list feeds the three rows, so cells at the same position belong to the same step. The
  // lambdas add the track, which the id alone doesn't tell.
  const std::vector<int> steps = Steps();
  _passDic.Set(passTemplate, passContentRect, steps,
               [](SeasonPassItemUI& cell, int step) { cell.Enter(step, false, false); });
  _freeDic.Set(freeTemplate, freeContentRect, steps,
               [](SeasonPassItemUI& cell, int step) { cell.Enter(step, true, false); });
  _stepDic.Set(stepTemplate, stepContentRect, steps);
  ListedPresenter::UpdateUI();
}

// The device keeps the steps for the season.
void SeasonPassUI::Activated() {
  // Redraws just the view, which keeps the season's remaining time current without filling the
  // rows again.
  Every(1, [this] { _view->UpdateUI(); });
  // With the steps at hand the page is drawn at once and no request is sent. Otherwise the rows
  // are filled when the answer arrives, and scrolling waits for them as well.
  if (Pass().LoadInfo()) {
    UpdateUI();
    return ScrollToStep();
  }
  // Taken before the request so that both of its outcomes find a key to give up. The refusal must
  // do it too, or the requesting display would stay on after a failed load.
  _requestingKey = Data().ui()->ShowRequesting(false);
  Request([](auto answer) { Data().GetSeasonPassInfo(false, answer); },
          [this] {
            _requestingKey = {};
            UpdateUI();
            ScrollToStep();
          },
          [this] { _requestingKey = {}; });
}

// To the first reward that waits, else to the next one.
void SeasonPassUI::ScrollToStep() {
  After(0, [this] {  // once it is laid out
    // Read again at this point because the callback runs later than the call that set it up.
    const std::vector<int> steps = Steps();
    auto step = std::ranges::find_if(
        steps, [](int id) { return Pass().CanFreeReward(id) || Pass().CanPassReward(id); });
    // The first id above the current step. Past the last step this is the end of the list, so with
    // ten steps the position would be 10 / 9, which the min below caps at 1.
    if (step == steps.end()) step = std::ranges::upper_bound(steps, CurrIndex());
    // A position is its index over the last index: the fourth of ten steps gives 3 / 9, a third of
    // the way. A single step would divide by zero, and for an empty list the unsigned size() - 1
    // would wrap around.
    if (steps.size() > 1)
      myScrollRect->SetHorizontal(
          std::min(static_cast<float>(step - steps.begin()) / static_cast<float>(steps.size() - 1), 1.0f));
  });
}

void SeasonPassItemUI::OnRewardRecv() {
  constexpr int NotReached = 3506, NeedsPass = 3253;
  // The order of the checks decides what the player is told. A reward already received stays
  // silent, and a missing pass is named before missing points, so a far pass reward points to the
  // pass first.
  if (IsReceiveReward()) return;
  if (IsLocked()) return OutgameHelper::ShowWarningMessage(NeedsPass);
  if (!CanReward()) return OutgameHelper::ShowWarningMessage(NotReached);
  // The reward is looked up when the request is made and held by the callback, so what is shown is
  // what was asked for, even if the answer changes the steps.
  Request([this](auto answer) { Data().GetSeasonPass(_isFree, _itemId, answer); },
          [this, reward = RewardModel()] {
            if (reward) ShowReward(*reward);
          });
}

void SeasonPassItemUI::ShowReward(const RewardPack& reward) {
  constexpr int SmallHeroBox = 21, LargeHeroBox = 22;
  // Captures nothing of this cell, so the dialog below can keep a copy and run it later.
  const auto refresh = [] {
    Lobby().Redraw();
    Lobby().OnUserMoneyChanged();
  };
  // Nothing is left to present, but the claim went through, so the cells and the money still have
  // to be brought up to date.
  if (Data().GetRewards().empty()) return refresh();  // came with a newer answer
  const RewardType type = reward.GetRewardType();
  if (type == RewardType::HeroToken) {
    // Exactly three hero tokens open the small box, and another number opens the large one.
    Lobby().ShowHeroGambleBoxOpen(reward.hero_tokens.size() == 3 ? SmallHeroBox : LargeHeroBox, false, false);
  } else if (type == RewardType::ItemToken) {
    Lobby().ShowItemGambleBoxOpen(0, false, reward.item_token.times > 1);
  } else if (type == RewardType::Element) {
    Lobby().ShowRewardBoxOpen();
  } else {
    // A count of 0 or less leaves the amount blank; 1500 is written as "1,500".
    const int count = UIHelper::GetRewardCount(type, &reward);
    // Returns here because the dialog's callback does the refresh; falling through to the last
    // line would refresh at once, before the player has answered.
    return Lobby().ShowMsgDialog(
        UIHelper::GetLocalText(3140),
        UIHelper::GetLocalText(3248, UIHelper::GetRewardName(type),
                               count > 0 ? Format("{0:#,0}", count) : ""),
        [from = Ref<Node>(node()), refresh] {
          OutgameHelper::ShowRecieveParticle(from);
          refresh();
        },
        true);
  }
  refresh();
}

void OutgameController::ShowSeasonPass() {
  Show<SeasonPassUI>([this] { UpdateLobby(); });
}
void OutgameController::UpdateSeasonPass() { Update<SeasonPassUI>(); }
void OutgameController::ShowSeasonPassPurchase() { Show<SeasonPassPurchaseUI>({}); }

}  // namespace Veltharn::Outgame
