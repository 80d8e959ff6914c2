/*
 * Runs the strip that leads a new player through a fixed series of tasks. A table gives each step
 * a test for completion and a way to the screen where it can be done; the step number comes from
 * the player's data. A click on the strip either opens that screen or, once the test passes, asks
 * for the step to be completed and shows its reward. Some tests read the player's data or quest
 * counters, others read marks in local preferences, which are wiped after each completed step so
 * that a later one can wait for them afresh.
 */
#include "lobby/quests/GuideQuestUI.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTutorial.h"
#include "core/ui/IconScaleSequence.h"
#include "engine/Tween.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// ---------------------------------------------------------------------------------------------- the steps

namespace {

// Plain function pointers, so the table's functions cannot capture anything. This is why the tests
// below take their quest, target or key as template arguments.
struct GuideStep {
  bool (*complete)();
  void (*move)();             // to where it can be done
  int quest = 0, target = 1;  // the type of quest that counts, if one does
};

// Keys for GetUserQuest(). The enum is unscoped so that its values convert to int both as template
// arguments and in GuideStep::quest.
enum Quests {
  Jumps = 12,
  Dashes = 13,
  Crushes = 16,
  ItemWins = 18,
  SpeedWins = 19,
  RewardBoxes = 22,
  HeroBoxes = 27,
  ItemBoxes = 28
};

int Progress(int quest) {
  const auto own = Data().GetUserQuest(quest);
  // A quest the player has no record of counts as 0.
  return own ? own->current_achieved() : 0;
}
template <int Quest, int Target = 1>
bool Reached() {
  return Progress(Quest) >= Target;
}
template <const std::string_view& Key>  // left by what the player did
bool Marked() {
  // A missing key reads as 0, so deleting the key takes the mark away.
  return LocalPrefs().GetInt(Key, 0) > 0;
}

// The first key of the hero table, or 0 if the table is empty. The hero steps test this one hero,
// and not any other the player owns.
int FirstHero() { return DbHero::instance().GetKeys().empty() ? 0 : DbHero::instance().GetKeys().front(); }
template <int Level>
bool HeroSkillReached() {
  const auto hero = Data().GetUserHero(FirstHero());
  return hero && hero->GetSkillLevel() >= Level;
}
std::shared_ptr<Room> FirstRoom() {
  const auto& rooms = DbRoom::instance().GetKeys();
  return rooms.empty() ? nullptr : Data().GetUserRoom(rooms.front());
}
template <int Place>  // of a tier, from 0
bool TierReached() {
  const auto& tiers = DbTier::instance().GetKeys();
  // The tier quest's progress is compared with a key of the tier table: Place 1 asks for the
  // second key. A table too short for Place gives false instead of reading past its end.
  return Place < static_cast<int>(tiers.size()) && Progress(DbQuest::TIER_QUEST_ID) >= tiers[Place];
}

void MoveRunnerConfigDisplay() { Lobby().ShowHeroDeckConfig(0); }
void MoveModeSelectDisplay() { Lobby().ShowModeSelect(); }
void MoveRoomDecorationDisplay() { Lobby().ShowRoomDecoration(); }
void MoveCircleDisplay() { Lobby().ShowCirclePage(); }
void MoveTeoSkillItemDisplay() {
  // Opens the deck, then the hero's detail, then the skill detail, each of the last two for the
  // hero that HeroSkillReached() tests.
  Lobby().ShowDeck(0);
  Lobby().ShowHeroDetail(FirstHero());
  Lobby().ShowHeroSkillDetail(FirstHero());
}

using namespace LocalPrefsKey;
// The position is the step number, which is also the key for the tutorial table and the value sent
// on completion, so inserting or moving a row renumbers the ones after it. Where a quest and
// target are given at the end of a row, they repeat the arguments of Reached and serve only the
// count on the strip; keep the two alike. Rows without them show 0/1 or 1/1.
const GuideStep Steps[] = {
    {[] { return !Data().user()->name.empty(); }, [] {}},
    {Marked<userTutorialRecordKey>, [] { Lobby().StartMatch(); }},
    {Reached<RewardBoxes>, [] { Lobby().ShowRewardBoxExchange(); }},
    {[] {
       const auto hero = Data().GetUserHero(FirstHero());
       return hero && hero->GetLevel() > 1;
     },
     [] { Lobby().ShowDeck(0); }},
    {Marked<userRandomBoxUseKey>, MoveRunnerConfigDisplay},
    {Reached<HeroBoxes>, [] { Lobby().ShowShop(DbShop::HeroBoxes); }},
    {Reached<Dashes, 30>, MoveRunnerConfigDisplay, Dashes, 30},
    {Reached<ItemBoxes>, [] { Lobby().ShowShop(DbShop::ItemBoxes); }},
    {[] { return Data().GetUserDeckItem(0) || Data().GetUserDeckItem(1) || Data().GetUserDeckItem(2); },
     [] { Lobby().ShowHeroDeckConfig(1); }},
    {Reached<Jumps, 200>, MoveRunnerConfigDisplay, Jumps, 200},  // 10
    {[] {
       return std::ranges::any_of(Data().user()->items,
                                  [](const auto& item) { return item->GetLevel() > 1; });
     },
     [] { Lobby().ShowDeck(1); }},
    {[] { return Data().GetUserDeckHeroId(0) != FirstHero(); }, MoveRunnerConfigDisplay},
    {Marked<userGamePlayKey>, MoveRunnerConfigDisplay},
    {HeroSkillReached<1>, MoveTeoSkillItemDisplay},
    {HeroSkillReached<2>, MoveTeoSkillItemDisplay},
    {Marked<userGamePlayKey>, MoveModeSelectDisplay},
    {[] { return FirstRoom() && FirstRoom()->HasItem(0); }, MoveRoomDecorationDisplay},
    {[] {
       return std::ranges::any_of(Data().EmojiList(), [](const auto& slot) { return slot.emojiId > 0; });
     },
     [] { Lobby().ShowEmoticonInventory(); }},
    {Marked<userGamePlayKey>, MoveRunnerConfigDisplay},
    {[] {  // 20
       const SeasonPass& pass = Data().user()->season_pass;
       return std::ranges::any_of(pass.infos, [&](const SeasonPassInfo& step) {
         return pass.IsReceiveReward(step.id, true) || pass.IsReceiveReward(step.id, false);
       });
     },
     [] { Lobby().ShowSeasonPass(); }},
    {Marked<timeRewardRecvKey>, [] { Lobby().ShowTimeReward(); }},
    {Marked<userGamePlayKey>, MoveModeSelectDisplay},
    {HeroSkillReached<3>, MoveTeoSkillItemDisplay},
    {Marked<userGamePlayKey>, MoveModeSelectDisplay},
    {Reached<Crushes>, [] { Lobby().ShowInventory(); }},
    {TierReached<1>, MoveRunnerConfigDisplay},
    {[] { return Data().GetCircleData()->HasCircleInfo(); }, MoveCircleDisplay},
    {[] { return true; }, [] {}},
    {Marked<circleShopBuyItemKey>, MoveCircleDisplay},
    {Reached<SpeedWins, 3>, MoveRunnerConfigDisplay, SpeedWins, 3},  // 30
    {Reached<ItemWins, 3>, MoveRunnerConfigDisplay, ItemWins, 3},
    {TierReached<2>, MoveRunnerConfigDisplay},
    {[] { return FirstRoom() && FirstRoom()->complete; }, MoveRoomDecorationDisplay},
    {Marked<userRizUdeGamePlayKey>, [] { Lobby().ShowRizUdeLeague(); }},
};

// Steps count from 1; any other one is never complete and leads nowhere.
const GuideStep& StepAt(int step) {
  static const GuideStep None{[] { return false; }, [] {}, 0, 0};
  // Step 1 is Steps[0]. The range is checked first because the number comes from the player's data
  // and may lie beyond the table.
  return step >= 1 && step <= static_cast<int>(std::size(Steps)) ? Steps[step - 1] : None;
}

}  // namespace

// The stored number counts only once the player has a tag; until then the step is 1, whatever is
// stored.
int GuideQuestUI::Step() const { return Data().user()->tag.empty() ? 1 : Data().user()->tutorial; }
bool GuideQuestUI::HasGuideQuest() const { return DbTutorial::instance().HasData(Step()); }
bool GuideQuestUI::GetGuideQuestComplete(int step) { return StepAt(step).complete(); }
int GuideQuestUI::TargetCount(int step) { return StepAt(step).target; }
int GuideQuestUI::CurrentCount(int step) {
  const int quest = StepAt(step).quest;
  // A step without a quest counts its own test as 0 or 1, which matches the default target of 1.
  // Quest progress is not capped here, so it may exceed the target.
  return quest ? Progress(quest) : GetGuideQuestComplete(step);
}
void GuideQuestUI::MoveQuestLocation(int step) { StepAt(step).move(); }

// ---------------------------------------------------------------------------------------------- the strip

// One thing that the step brings.
class GuideQuestRewardItemUI : public engine::Component {
 public:
  Ref<Image> itemImage, backFrameImage;
  Ref<UiLabel> countLabel;
  Ref<IconScaleSequence> iconScale;
  FIELDS(Component, itemImage, backFrameImage, countLabel, iconScale)

  void Enter(const Reward& reward, bool canReward) {
    // Only these three types have a grade; for any other the frame is asked for with grade 0.
    const int grade = reward.type() == RewardType::HeroToken   ? DbHero::instance().GetGrade(reward.id())
                      : reward.type() == RewardType::ItemToken ? DbItem::instance().GetGrade(reward.id())
                      : reward.type() == RewardType::Element
                          ? DbElement::instance().GetInt(reward.id(), DbElement_Int::grade)
                          : 0;
    itemImage->SetSprite(reward.type() == RewardType::Element
                             ? UIHelper::GetElementIcon(reward.id())
                             : UIHelper::GetSprite(reward.type(), 0, reward.id()));
    backFrameImage->SetSprite(UIHelper::GetRewardIconFrame(reward.type(), grade));
    countLabel->SetText(Format("{0:#,0}", reward.count()));
    node().SetActive(true);
    canReward ? iconScale->StartTween() : iconScale->StopTween();
  }
  void Exit() { node().SetActive(false); }
};

class GuideQuestView : public ViewOf<GuideQuestUI> {
 public:
  Ref<Node> completeObj, noticeObj;
  Ref<UiLabel> questNameLabel, questDescLabel;
  Ref<ClickButton> frameButton;
  Ref<IconScaleSequence> pulse;
  std::vector<Ref<GuideQuestRewardItemUI>> _itemList;
  FIELDS(View, completeObj, noticeObj, questNameLabel, questDescLabel, frameButton, pulse, _itemList)

  void Initialized() override { Click(frameButton, &GuideQuestUI::OnCompleteQuest); }
  void UpdateUI() override {
    const int step = _presenter->Step();
    const bool complete = _presenter->CanCompleteGuideQuest();
    completeObj->SetActive(complete);
    noticeObj->SetActive(!complete);
    complete ? pulse->StartTween() : pulse->StopTween();
    questNameLabel->SetText(UIHelper::GetGuideQuestName(step));
    // The colour moves with the state: an open step highlights only the target, as in 12/30, and a
    // finished one highlights both numbers.
    questDescLabel->SetText(
        UIHelper::GetGuideQuesDesc(step) + " " +
        Format(complete ? "(<color=#F6D548>{0}/{1}</color>)" : "({0}/<color=#F6D548>{1}</color>)",
               GuideQuestUI::CurrentCount(step), GuideQuestUI::TargetCount(step)));
    ShowRewards(complete);
  }

 private:
  void ShowRewards(bool complete) {
    const RewardPack* pack = DbTutorial::instance().GetReward(_presenter->Step());
    // Without a pack the icons stay as they were.
    if (!pack) return;
    std::vector<Reward> rewards;
    // A pack is shown as one type. Tokens and elements give an icon for each entry in their list;
    // any other type becomes a single icon with id 0 and the pack's count.
    switch (const RewardType type = pack->GetRewardType()) {
      case RewardType::HeroToken:
        for (const Hero& hero : pack->heros) rewards.emplace_back(type, hero.hero_id, hero.token);
        break;
      case RewardType::ItemToken:
        for (const Item& item : pack->items) rewards.emplace_back(type, item.item_id, item.token);
        break;
      case RewardType::Element:
        for (const Element& element : pack->elements)
          rewards.emplace_back(type, element.element_id, element.count);
        break;
      default:
        rewards.emplace_back(type, 0, UIHelper::GetRewardCount(type, pack));
    }
    // Slots beyond the rewards are hidden, and rewards beyond the slots are not shown: two rewards
    // in three slots hide the third.
    for (size_t i = 0; i < _itemList.size(); ++i)
      i < rewards.size() ? _itemList[i]->Enter(rewards[i], complete) : _itemList[i]->Exit();
  }
};

COMPONENT(GuideQuestRewardItemUI)
COMPONENT(GuideQuestUI)
COMPONENT(GuideQuestView)

void GuideQuestUI::UpdateUI() {
  // Once the tutorial table has no row for the step, the strip closes instead of drawing.
  if (!HasGuideQuest()) return Close();
  Presenter::UpdateUI();
}

// Tokens and elements come out of a box; the rest flies to its counter.
static void ShowGuideReward(const Ref<Node>& from) {
  const std::vector<Reward> rewards = Data().GetRewards();
  const auto count = [&](RewardType type) { return std::ranges::count(rewards, type, &Reward::type); };
  // The order decides mixed rewards: a hero token or an element sends them all to the reward box,
  // even if item tokens are among them.
  if (count(RewardType::HeroToken) || count(RewardType::Element)) return Lobby().ShowRewardBoxOpen();
  // The last argument tells one item reward from several; it counts entries, not tokens.
  if (const auto items = count(RewardType::ItemToken))
    return Lobby().ShowItemGambleBoxOpen(0, false, items > 1);
  OutgameHelper::ShowRecieveParticle(from, [] { Lobby().UpdateLobby(); });
}

void GuideQuestUI::OnCompleteQuest() {
  const int step = Step();
  // One button serves both cases: an open step leads to its screen and sends no request.
  if (!GetGuideQuestComplete(step)) return MoveQuestLocation(step);
  // The step is captured by value, so the request names the one that was tested above even if the
  // player's data changes.
  Request([step](auto answer) { Data().CompleteTutorial(step, answer); },
          [this] {
            ShowGuideReward(node());
            // Several steps wait for the same mark: userGamePlayKey serves steps 13, 16, 19, 22
            // and 24. Left in place, the game played for step 13 would also complete step 16. The
            // circle shop and league keys serve one step each and are kept.
            for (const auto key :
                 {userTutorialRecordKey, userRandomBoxUseKey, userGamePlayKey, timeRewardRecvKey})
              LocalPrefsHelper::instance().DeleteKey(key);
            // Comes after the keys are deleted, so that this update sees the next step without the
            // old marks.
            Lobby().UpdateLobby();
          });
}

}  // namespace Veltharn::Outgame
