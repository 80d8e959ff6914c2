/*
 * Lists the player's quests on a daily and a main tab and lets him claim their rewards.
 * QuestUI::UpdateUI first builds one row per quest type for each tab and then redraws the view,
 * whose red dots ask those rows for rewards to claim. A row holds only its type and reads the
 * quest from the player's data at each call, so it has no copy that could go stale. After a claim
 * the row fires onUpdate, which leads back to QuestUI::UpdateUI and so sorts and redraws both
 * tabs.
 */
#include "core/ServerTimeUtil.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbQuestType.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// One type of quest: the step that the player is at, and after the last one that one.
class QuestItemUI : public Presenter {
 public:
  Signal<> onUpdate;  // a reward was claimed

  bool Enter(int type, bool) override {
    _type = type;
    return Open();
  }
  void OnConfirmedReward() {
    // The first function puts the answer into the player's data, the second reads that data to
    // redraw, so anything that shows the new state belongs in the second.
    Request([this](auto answer) { Data().CompleteQuest(_type, answer); },
            [this] {
              onUpdate();
              OutgameHelper::ShowRecieveParticle(node());
            });
  }

  int QuestType() const { return _type; }
  std::shared_ptr<Quest> Model() const { return Data().GetUserQuest(_type); }  // null: none yet
  bool CanRewarded() const { return Model() && Model()->canRewarded(); }
  // A quest_id of 0 marks a type with no further quest. A type that has no quest yet is not
  // complete.
  bool IsAllComplete() const { return Model() && Model()->quest_id() == 0; }
  // Falls back to the last finished quest, so that a completed row still has a target and a reward
  // to show. With quest_id 0 and prev_quest_id 12 the result is 12; without a quest it is 0.
  int QuestId() const {
    return !Model() ? 0 : IsAllComplete() ? Model()->prev_quest_id() : Model()->quest_id();
  }
  const RewardPack* RewardModel() const { return DbQuest::instance().GetReward(QuestId()); }
  RewardType Type() const { return RewardModel() ? RewardModel()->GetRewardType() : RewardType::Gem; }

 private:
  int _type = 0;
};

class QuestItemView : public ViewOf<QuestItemUI> {
 public:
  Ref<UiLabel> questNameLabel, questAchieveLabel, questRewardAmountLabel;
  Ref<Image> questTypeIconImage, questRewardIconImage;
  Ref<GaugeHandler> progressGauge;
  Ref<ClickButton> confirmedButton;
  Ref<Node> doneButton;
  FIELDS(View, questNameLabel, questAchieveLabel, questRewardAmountLabel, questTypeIconImage,
         questRewardIconImage, progressGauge, confirmedButton, doneButton)

  void Initialized() override { Click(confirmedButton, &QuestItemUI::OnConfirmedReward); }
  void UpdateUI() override;
};

// Daily and main quests.
class QuestUI : public ListedPresenter {
 public:
  Ref<QuestItemUI> itemTemplate;
  Ref<Node> dailyRtf, mainRtf;
  FIELDS(Presenter, itemTemplate, dailyRtf, mainRtf)

  void UpdateUI() override {
    SetList(_dailyList, dailyRtf, true);
    SetList(_mainList, mainRtf, false);
    Presenter::UpdateUI();
  }
  // Reads the rows left by the last SetList, which is why UpdateUI fills both lists before it
  // draws the view. An empty list gives false.
  bool HasReward(bool daily) const {
    return std::ranges::any_of(daily ? _dailyList : _mainList,
                               [](const auto& item) { return item.row->CanRewarded(); });
  }

 protected:
  void Activated() override;

 private:
  using List = RowSet<int, QuestItemUI>;
  void SetList(List& list, const Ref<Node>& parent, bool daily);
  List _dailyList, _mainList;
};

class QuestView : public ViewOf<QuestUI> {
 public:
  Ref<UiLabel> dayRestLabel;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<TabHandler> tabHandler;
  std::vector<Ref<Node>> groups;  // by tab
  Ref<Node> dailyRedDotObj, mainRedDotObj;
  Ref<Node> dayRestObj;  // only the daily ones begin anew
  FIELDS(View, dayRestLabel, closeButton, backgroundButton, tabHandler, groups, dailyRedDotObj, mainRedDotObj,
         dayRestObj)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    On(tabHandler->onNotify, [this](int tab) { OnSelectedTab(tab); });
    tabHandler->UpdateTabGroup(0);
  }
  void UpdateUI() override {
    dailyRedDotObj->SetActive(_presenter->HasReward(true));
    mainRedDotObj->SetActive(_presenter->HasReward(false));
  }
  void UpdateRestTimeLabel() {
    dayRestLabel->SetText(
        UIHelper::GetRestTimeText(ServerTimeUtil::instance().GetServerRestTimeToDayLimit()));
  }

 private:
  // Tab 0 is the daily one. An index outside the groups would hide them all.
  void OnSelectedTab(int tab) {
    for (int i = 0; i < static_cast<int>(groups.size()); ++i) groups[i]->SetActive(i == tab);
    dayRestObj->SetActive(tab == 0);
  }
};

COMPONENT(QuestItemUI)
COMPONENT(QuestItemView)
COMPONENT(QuestUI)
COMPONENT(QuestView)

void QuestItemView::UpdateUI() {
  constexpr int Tier = DbQuest::TIER_QUEST_ID, Rooms = 34;
  const auto& table = DbQuest::instance();
  const int type = _presenter->QuestType();
  const auto quest = _presenter->Model();
  const bool done = _presenter->IsAllComplete(), claim = _presenter->CanRewarded();
  const int target = table.GetInt(_presenter->QuestId(), DbQuest_Int::value);
  const int achieved = quest ? quest->current_achieved() : 0;
  // For these two types the gauge starts at the value of the quest before: if that was 400 and the
  // target is 600, it runs from 400 to 600. Once all is done the target is itself the value of
  // prev_quest_id, so the same start would leave a range of zero.
  const bool fromPrevious = quest && !done && (type == Tier || type == Rooms);

  const int name = DbQuestType::instance().GetLocalId(type, DbQuestType_Local::name);
  questNameLabel->SetText(UIHelper::GetLocalText(name, type == Tier    ? UIHelper::GetTierName(target)
                                                       : type == Rooms ? UIHelper::GetRoomName(target)
                                                                       : Format("{0:#,0}", target)));
  progressGauge->SetMinValue(fromPrevious ? table.GetInt(quest->prev_quest_id(), DbQuest_Int::value) : 0);
  progressGauge->Set(achieved, target, done);
  // The target of a room quest is a room's id and no amount, so the label counts the room itself
  // as 0 or 1.
  questAchieveLabel->SetText(type == Rooms ? Format("{0}/1", done || claim ? 1 : 0)
                                           : Format("{0:#,0}/{1:#,0}", achieved, target));
  questTypeIconImage->SetSprite(UIHelper::GetQuestTypeIconSprite(type));

  const RewardPack* reward = _presenter->RewardModel();
  questRewardIconImage->SetSprite(UIHelper::GetRewardSprite(reward));
  questRewardAmountLabel->SetText(Format("{0:#,0}", UIHelper::GetRewardCount(_presenter->Type(), reward)));
  confirmedButton->node().SetActive(!done);
  confirmedButton->SetInteractable(claim);
  doneButton->SetActive(done);
}

// By kind of reward; within one, those to claim come first.
void QuestUI::SetList(List& list, const Ref<Node>& parent, bool daily) {
  constexpr int DailyTab = 1;
  // A type with any tab but 1 goes to the main list, and one without an entry for 1 in DbQuest
  // gets no row.
  std::vector<int> types;
  for (const int type : DbQuestType::instance().GetKeys())
    if ((DbQuestType::instance().GetInt(type, DbQuestType_Int::tab) == DailyTab) == daily &&
        DbQuest::instance().GetId(type, 1) > 0)
      types.push_back(type);
  list.Set(itemTemplate, parent, types, [this](QuestItemUI& row, int type) {
    row.onUpdate.Set(this, [this] { UpdateUI(); });
    row.Enter(type, false);
  });
  // The rows must be there already, since the keys are read from them. False sorts before true,
  // hence the negation: of two gem quests, the one with (Gem, false) can be claimed and goes ahead
  // of (Gem, true). Equal pairs keep the order of the table.
  std::ranges::stable_sort(
      types, {}, [&](int type) { return std::pair(list[type]->Type(), !list[type]->CanRewarded()); });
  // The sort changed only the local vector; the nodes still stand in the order of the table until
  // they get their index here.
  for (int i = 0; i < static_cast<int>(types.size()); ++i) list[types[i]]->node().SetIndex(i);
}

void QuestUI::Activated() {
  // The time runs down without any change in the player's data, so the label has a tick of its own
  // and doesn't wait for UpdateUI.
  Every(1, [this] { static_cast<QuestView&>(*_view).UpdateRestTimeLabel(); });
}

void OutgameController::ShowQuest() {
  Show<QuestUI>([this] { UpdateLobby(); });
}

}  // namespace Veltharn::Outgame
