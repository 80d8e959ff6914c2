// The signed-in player, and everything that goes through the game server or the machine's services.
//
//   DataMngr::instance()->HeroLevelUp(hero_id, engine::Guard(this, [this](bool success) { ... }));
//
// A request first checks whether the player can do it at all; then nothing is sent. Its callback runs exactly
// once, at the latest when the time limit is over; never after the data manager's end, nor when the request
// was given up.
#pragma once
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/Mngr.h"
#include "core/ResLoader.h"
#include "core/user/IngameActionCount.h"
#include "core/user/IngameDataTool.h"
#include "core/user/Reward.h"
#include "core/user/User.h"
#include "engine/Json.h"
#include "engine/Signal.h"
#include "net/EmojiSlotData.h"
#include "net/HeroTemplateStore.h"
#include "net/SimpleJson.h"

namespace Veltharn {

struct RewardPack;

// A reminder to come back. Each kind has a channel that the player can switch off.
enum class LocalNotification {
  ShopAd,
  TimeReward6,
  TimeReward12,
  TimeReward18,
  TimeReward24,
  IngameEnd,
  Size
};

class DataMngr : public Mngr<DataMngr> {
 public:
  using Callback = std::function<void(bool success)>;

  // What the data manager asks of the lobby.
  class IDataMngrUI {
   public:
    // Holds the busy indicator up; dropping it gives it back.
    using RequestingKey = std::shared_ptr<void>;

    virtual ~IDataMngrUI() = default;
    virtual void Restart() = 0;  // from the first screen on
    // Dialogs that end in a restart
    virtual void ShowInternetNotReachable() = 0;
    virtual void ShowNetworkError() = 0;
    virtual void ShowHttpError() = 0;
    virtual void ShowLoginError() = 0;
    // Dialogs that end the game
    virtual void ShowVersionError() = 0;
    virtual void ShowServerMaintenance(int serverCheckStartTime, int serverCheckEndTime) = 0;
    virtual void ShowMsgDialog(const std::string& title, const std::string& desc,
                               std::function<void()> confirm, bool isConfirmedAfterExit) = 0;
    virtual RequestingKey ShowRequesting(bool withDelay) = 0;  // after 1 s, or at once

    virtual IngameDataTool* ingameDataTool() = 0;  // null: none yet
    virtual void UpdateLobby() = 0;
    virtual void UpdateRecordManage() = 0;
    virtual void CreatePointParticle(engine::Node& from, int point) = 0;
  };

  // --- set with the scene
  engine::Ref<TemplateStore> templateStore;
  engine::Ref<Run::View::HeroTemplateStore> heroTemplateStore;
  FIELDS(engine::Component, templateStore, heroTemplateStore)

  void SetDataMngrUI(IDataMngrUI* ui) { _ui = ui; }
  IDataMngrUI* ui() const { return _ui.get(); }
  IngameDataTool* Races() const { return _ui ? _ui.get()->ingameDataTool() : nullptr; }  // null: none yet
  // Reads texts and tables; the last progress is 1.
  void StartLocalDataLoad(const std::function<void(float progress)>& callback);

  // --- the player. Never null; without a tag until the first sign-in. An answer may put another object in
  // its place: ask again, or hold it.
  const std::shared_ptr<User>& user() const { return _user; }
  bool IsFirst() const { return GetUserTag().empty(); }  // nobody signed in on this device yet
  std::string GetUserTag() const;                        // of this device's own player
  void MakeNewUser(const std::string& userName, Callback callback);
  void UserLogin(Callback callback);
  void GameRestart();
  void GiveUpRequests() {  // signing in anew brings all that they would
    StopRoutines();
    _awaited.clear();
  }
  // For callbacks that hear of a failure: the server has said no. Otherwise nothing was sent, or no answer
  // came, and the player may try again.
  bool IsRefused() const { return _refused; }

  // --- choices kept on the device
  int MapTier();  // world of the next race
  bool IsPracticeMode() { return MapTier() < _user->tier; }
  int UserSelectedStage();
  int StageType() const;
  int CurrentRoomId();
  std::vector<EmojiSlotData>& EmojiList();  // by slot; whoever changes it keeps it under "EMOJI_0"
  int StartPlayTime = 0;                    // server time at which the present race began

  // --- what the last answer gave. The next request empties it.
  const std::vector<Reward>& GetRewards() const { return _rewards; }
  void ClearRewards() { _rewards.clear(); }
  void SetRewards(std::vector<Reward> rewards) { _rewards = std::move(rewards); }
  void AddPoint(int count);

  // --- the deck. Slots count from 0; -1 and null when there is nothing.
  Deck* GetUserDeck() { return &_user->deck; }
  bool IsHeroInUserDeck(int hero_id) const { return GetUserHeroDeckIndex(hero_id) >= 0; }
  int GetUserHeroDeckIndex(int hero_id) const { return _user->deck.GetHeroIndex(hero_id); }
  int GetUserDeckHeroId(int slot) const;
  std::shared_ptr<Hero> GetUserDeckHero(int slot) const { return GetUserHero(GetUserDeckHeroId(slot)); }
  bool IsItemInUserDeck(int item_id) const { return GetUserItemDeckIndex(item_id) >= 0; }
  int GetUserItemDeckIndex(int item_id) const { return _user->deck.GetItemIndex(item_id); }
  int GetUserDeckItemId(int slot) const;
  std::shared_ptr<Item> GetUserDeckItem(int slot) const { return GetUserItem(GetUserDeckItemId(slot)); }

  // --- the league deck; that of an earlier season is empty
  int GetUserRizUdeHeroId();
  std::shared_ptr<Hero> GetUserRizUdeDeckHero() { return GetUserHero(GetUserRizUdeHeroId()); }
  bool IsHeroInUserRizUdeDeck(int hero_id);
  int GetUserRizUdeItemDeckIndex(int item_id) const;
  bool IsItemInUserRizUdeDeck(int item_id) const { return GetUserRizUdeItemDeckIndex(item_id) >= 0; }
  int GetUserRizUdeDeckItemId(int slot);
  std::shared_ptr<Item> GetUserRizUdeDeckItem(int slot) { return GetUserItem(GetUserRizUdeDeckItemId(slot)); }

  // --- other things of the player; null when there is none
  std::shared_ptr<Hero> GetUserHero(int hero_id) const { return _user->GetHero(hero_id); }
  std::shared_ptr<Item> GetUserItem(int item_id) const { return _user->GetItem(item_id); }
  std::shared_ptr<Element> GetUserElement(int element_id) const { return _user->GetElement(element_id); }
  std::shared_ptr<Room> GetUserRoom(int room_id) const { return _user->GetRoom(room_id); }
  std::shared_ptr<Quest> GetUserQuest(int type) const { return _user->GetQuest(type); }
  std::shared_ptr<Ad> GetUserAd(int ad_id) const { return _user->GetAd(ad_id); }
  Circle* GetCircleData() { return &_user->circle; }
  std::vector<StageBestRecord> GetStageBestRecord(int stageType, int mapTier, int mapType) const;  // copies
  std::shared_ptr<StageBestRecord> GetUserStageBestRecord(int tier, int stage_type, int map_type,
                                                          int hero_id) const {
    return _user->GetStageBestRecord(tier, stage_type, map_type, hero_id);
  }
  void GetUserStageBestScore(int tier, int stage_type, int map_type, int hero_id, int& worldBest,
                             int& heroBest) const {
    _user->GetStageBestScore(tier, stage_type, map_type, hero_id, worldBest, heroBest);
  }
  void CheckPoint();  // works the ranking point out anew

  // --- races. `actCount` may be null; `apply_delay` is in seconds.
  void GetStageRecords(int stageType, int mapTier, int mapType, Callback callback);
  void GiveUpRecords() { _search.Stop(); }  // of the league, too; a new search does the same
  void StartStage(int stageType, int mapTier, int mapType, int hero_id, bool practice, Callback callback,
                  bool background);
  void ResultSoloStage(const std::string& record_tag, int mapTier, int stageType, int mapType, int hero_id,
                       int rank, const std::string& play_data, const IngameActionCount* actCount,
                       int apply_delay, Callback callback);
  void ResultTeamStage(const std::string& record_tag, int mapTier, int stageType, int mapType, int hero_id,
                       bool win, const std::string& play_data, const IngameActionCount* actCount,
                       int apply_delay, Callback callback);
  void GetStageResultAdReward(const std::string& record_tag, int stage_type, int map_type,
                              const IngameActionCount* actCount, Callback callback);
  void GetStageReward(const std::string& record_tag, int stage_type, int map_type, bool ad,
                      Callback callback);
  void GetBestRecordReward(int tier, int stage_type, int map_type, int hero_id, Callback callback);

  // --- league
  void GetRizUdeInfo(bool background, Callback callback);
  void GetRizUdeNextInfo(bool background, Callback callback);
  void GetRizUdeRecords(int stage_type, int map_type, Callback callback);
  void StartRizUde(int stage_type, int map_type, int hero_id, Callback callback, bool background);
  // `result`: the rank, or above 0 for a team that won.
  void ResultRizUde(const std::string& record_tag, int stage_type, int map_type, int hero_id, int result,
                    const std::string& play_data, const IngameActionCount* actCount, int apply_delay,
                    Callback callback);
  void GetRizUdeResultAdReward(const std::string& record_tag, int stage_type, int map_type,
                               const IngameActionCount* actCount, Callback callback);
  void GetRizUdeReward(Callback callback);
  void GetRizUdeRanking(bool background, Callback callback);

  // --- account, deck, rewards
  void ChangeUserName(const std::string& userName, Callback callback);
  void SetDeck(const Deck& deck, Callback callback);
  void HeroDraft(int hero_id, int slot, Callback callback);
  void RizUdeHeroDraft(int hero_id, int slot, Callback callback);
  void RizUdeItemDraft(int item_id, int slot, Callback callback);
  void CompleteTutorial(int tutorial, Callback callback);
  void BuyEmoji(int emoji, Callback callback);
  void GetTimeReward(bool ad, Callback callback);
  void GetSeasonReward(Callback callback);
  void ShowAd(int ad_id, const Callback& callback);  // true when its reward was earned
  void GetAdReward(int ad_id, Callback callback);

  // --- boxes, heroes, items, elements, rooms, quests
  void OpenBox(Callback callback);
  void BuyBox(Callback callback);
  void HeroLevelUp(int hero_id, Callback callback);
  void HeroSkillLevelUp(int hero_id, Callback callback);
  void MileageToHeroToken(int hero_id, int times, Callback callback);
  void ItemLevelUp(int item_id, Callback callback);
  void MileageToItemToken(int item_id, int times, Callback callback);
  void SellElement(const std::vector<Element>& elements, Callback callback);
  void BuyElement(const std::vector<Element>& elements, bool payWithGem, Callback callback);
  void BuyRoomItem(int room_id, int slot, Callback callback);
  void CompleteRoom(int room_id, Callback callback);
  void OpenRoom(int room_id, Callback callback);
  void CompleteQuest(int type, Callback callback);

  // --- season pass and shop
  void GetSeasonPassInfo(bool background, Callback callback);
  void GetSeasonPass(bool isFree, int pass_id, Callback callback);
  void Buy(int shop_id, Callback callback);

  // --- guild
  using PointCallback = std::function<void(bool success, int point)>;  // guild points gained
  using FindCallback = std::function<void(bool success, const std::vector<Circle_Base>& circles)>;
  void GetCircle(Callback callback);
  void CreateCircle(int badge, const std::string& name, const std::string& description, int join_type,
                    int point_limit, std::function<void(bool success, bool isExist)> callback);
  void UpdateCircle(int badge, const std::string& description, int join_type, int point_limit,
                    Callback callback);
  void JoinCircle(const std::string& circle_tag, Callback callback);
  void LeaveCircle(Callback callback);
  void SetCircleMemberRank(const std::string& user_tag, CircleMembership rank, Callback callback);
  void RemoveCircleMember(const std::string& user_tag, Callback callback) {
    SetCircleMemberRank(user_tag, CircleMembership::Removed, std::move(callback));
  }
  void AttendCircle(PointCallback callback);
  void BuyAtCircle(int shop_id, Callback callback);
  void FindCircleWithTag(const std::string& circle_tag, FindCallback callback);
  void FindCircleWithName(const std::string& circle_name, FindCallback callback);
  void FindCircle(bool joinable, FindCallback callback);
  void ChatCircle(const std::string& text, Callback callback);
  void RequestCircle(CircleRequestType type, Callback callback);
  void DonateCircle(const std::string& member_tag, PointCallback callback);

  // --- link to a player of the games service
  bool IsSocialConnected() const { return !_user->social_id.empty(); }
  bool IsDeviceOriginal() const;  // signed in as this device's own player
  // The user is the one that the link belongs to, which may be another account. With `force` the device
  // changes to that one.
  void ConnectSocial(bool force,
                     std::function<void(bool success, const std::shared_ptr<User>& user)> callback);
  void DisconnectSocial(Callback callback);
  static bool SocialLogined();
  static void SocialLogin(const Callback& callback);
  static void SocialLogout();

  static void ShowAchievementsUI();
  bool ShowLeaderboardUI() const;  // false without a linked player
  void ReportScore(int point) const;

  // --- reminders
  static bool GetNotificationAgreed();
  static bool GetNightNotificationAgreed();
  void SetNotification(bool onOff);
  void SetNightNotification(bool onOff);
  void RegisterNotifications();

  void OnStart() override;

 protected:
  void InitMngr() override;

 private:
  // --- transport. No answer: the player has been told why, or will be in this frame.
  using AnswerCallback = std::function<void(std::optional<std::string> answer)>;
  static constexpr int HttpPostTryCount = 3;
  enum class Send { Foreground, Background, ThreeTries };
  static Send SendIn(bool background) { return background ? Send::Background : Send::Foreground; }
  engine::RoutineHandle StartPostHttp(const std::string& uri, const std::string& bodyJson,
                                      const AnswerCallback& callback, Send send);
  engine::Routine HttpRequest(std::string uri, std::string bodyJson, AnswerCallback callback, Send send);
  void ShowDialog(std::function<void(IDataMngrUI&)> show);

  // --- the way of every request
  enum class About { ThisPlayer, AnyPlayer, Other };  // what the answer describes
  struct Answer {
    engine::Json json;
    std::shared_ptr<User> user = std::make_shared<User>();  // as far as the answer tells
    int number = 0;                                         // of the request
    bool overtaken = false;                                 // older than another that came before it
  };
  struct Request {
    std::string path, body;
    const char* needs = nullptr;  // what the answer must have; a list must not be empty
    // Takes over the answer; false when it is no good. Without it the answer becomes the player, and what it
    // adds becomes the rewards.
    std::function<bool(Answer&)> merge;
    Send send = Send::Foreground;
    bool clearRewards = true;
    About about = About::ThisPlayer;
  };
  engine::RoutineHandle Post(Request request, Callback callback);
  void Search(Request request, Callback callback);
  static void Tell(const Callback& callback, bool success) {
    if (callback) callback(success);
  }
  // Begins with the player's tag and key.
  std::string Body(std::initializer_list<SimpleJsonPair> pairs = {}) const;
  template <class Packet>
  std::string Body(Packet packet) const {
    packet.tag = _user->tag;
    packet.cert = _user->cert;
    return engine::ToJson(packet);
  }
  bool ReadAnswer(const std::optional<std::string>& text, About about, Answer& answer) const;
  void Renew(Answer& answer) const;
  static bool Holds(const Answer& answer, const char* key);

  // --- merging
  bool Replace(Answer& answer, const RewardPack* paid = nullptr);
  // Copies these fields. False, with nothing changed, when the answer has none of them.
  bool Copy(Answer& answer, auto... fields) {
    if (!(HasField(answer, &(answer.user.get()->*fields)) || ...)) return false;
    ((_user.get()->*fields = std::move(answer.user.get()->*fields)), ...);
    return true;
  }
  static bool HasField(const Answer& answer, const void* field);
  void AddReward(RewardType type, int id, int count);
  void AddGain(RewardType type, const Answer& answer, int User::*field) {
    AddReward(type, 0, answer.user.get()->*field - _user.get()->*field);
  }
  void AddRewards(const User& before, const User& after);
  static void AddNewFlags(uint32_t before, uint32_t after, const std::function<void(int bit)>& add);
  void AddNewEmojis(const User& before, const User& after);
  void AddNewRoomItems(const Room& before, const Room& after);
  void AddElements(const User& before, const User& after);
  bool CopyQuest(const Answer& answer);
  bool CopyCircle(const Answer& answer);
  void LoseCircle(const Answer& answer);

  enum class Check { Passed, Refused, RefusedWithDialog };
  void UserLoginResponse(const std::optional<std::string>& text, const Callback& callback, bool isNew);
  Check VersionCheck(const User& newUser);
  Check UpdateUser(std::shared_ptr<User> newUser, bool skipLog);
  void CalculateUserPoint(int prevPoint);

  // --- parts of single requests
  bool HasSeasonDeck() const;
  void ResultStage(int stageType, int mapTier, std::string body, Callback callback);
  void ResultAdReward(const char* path, const std::vector<std::shared_ptr<StageUserRecord>>& records,
                      const std::string& record_tag, int stage_type, int map_type,
                      const IngameActionCount* actCount, Callback callback);
  bool TakeLevelUp(Answer& answer, auto list, auto id);
  bool TakeTokens(Answer& answer, auto list, auto id, RewardType type);
  bool CanUseMileage(const auto& own, int tokens) const;
  void PostElements(const char* path, const std::vector<Element>& elements, bool gem, Callback callback);
  bool CanBuyRoomItem(int room_id, int slot) const;
  // Without `merge`: copies the guild that the answer brings.
  void PostCircle(const char* path, std::initializer_list<SimpleJsonPair> pairs, Callback callback,
                  std::function<bool(Answer&)> merge = {});
  void PostForPoints(const char* path, std::initializer_list<SimpleJsonPair> pairs, bool paid,
                     PointCallback callback);
  bool CanDonate(const Circle_Member& target) const;
  bool CanSetRank(const Circle_Member& target, CircleMembership rank) const;
  void SearchCircle(const SimpleJsonPair& wanted, FindCallback callback);
  static void SaveUserTag(const std::string& tag);
  void ForgetAccount();

  // --- services
  static void LocalNotificationInit();
  void RegisterNotification(LocalNotification type);
  void AddLocalNotification(LocalNotification type, const std::string& title, const std::string& text,
                            int delay);
  static void AnalyticsStart();
  void CheckLevelAchievements() const;

  engine::Ref<IDataMngrUI> _ui;
  std::shared_ptr<User> _user = std::make_shared<User>();
  std::vector<Reward> _rewards;
  engine::RoutineHandle _search;                         // for opponents
  std::set<std::string> _awaited;                        // payments and claims without an answer so far
  int _requestCount = 0;                                 // tells which was asked first
  Answer _newest;                                        // that tells all of the player
  bool _refused = false;                                 // while a failure is told
  std::optional<std::vector<EmojiSlotData>> _emojiList;  // read on first use
  std::array<int, static_cast<size_t>(LocalNotification::Size)> _noti_identifiers{-1, -1, -1, -1, -1, -1};
};

}  // namespace Veltharn
