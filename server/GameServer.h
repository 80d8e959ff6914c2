// The game server: answers the requests of the game, one at a time.
//
// A request that is refused has an empty answer; nearly all others are answered with the whole player.
#pragma once
#include <map>
#include <mutex>
#include <optional>

#include "Account.h"
#include "Database.h"
#include "Season.h"
#include "core/user/StageRecord.h"
#include "engine/Json.h"

namespace Veltharn::server {

class GameServer {
 public:
  // In letters: what others read is no longer than the game lets players type.
  static constexpr int LongestName = 12, LongestLine = 80;

  // `runs`: folder of recorded runs to race against while there are few players.
  GameServer(const std::filesystem::path& database, const std::filesystem::path& runs);
  ~GameServer();

  bool richPlayers = false;  // new ones own everything, for trying things out

  // Both texts as they are sent. None: the sender is not signed in.
  std::optional<std::string> Answer(const std::string& path, const std::string& request);

 private:
  using Handler = bool (GameServer::*)();
  static const std::map<std::string, Handler, std::less<>>& Handlers();

  // --- what the request says; 0, false and empty when it doesn't
  int Int(std::string_view key) const;
  bool Flag(std::string_view key) const;
  std::string Text(std::string_view key, bool keepLines = false) const;

  // --- accounts
  bool NewUser();
  bool Login();
  bool ConnectSocial();
  bool DisconnectSocial();
  bool SignIn(const std::string& device, const std::string& tag);
  bool IsSignedIn();
  Account NewAccount(const std::string& tag, const std::string& name) const;
  void Create(const std::string& device, const std::string& tag, const std::string& name);
  bool Load(const std::string& tag);
  std::optional<Account> Find(const std::string& tag);
  void Save(Account account);
  std::string WriteUser();
  void TurnSeason();
  void EnterSeason(const Season& now);
  int LeaveSeason(int next);
  void KeepSeason(int season);
  std::optional<Account> FindSeason(int season);
  void ForgetSeasons(int after, const std::vector<int>& rewarded);
  void SetPastSeason(int season);

  // --- races
  struct Race;
  bool GetStage();
  bool StartStage();
  bool StageResult();
  bool StageResultAd();
  bool StageReward();
  bool BestRecordReward();
  bool GetRecords(int mapTier);
  bool Start(int mapTier, bool practice);
  bool Result(bool league);
  bool ResultAd(const std::vector<std::shared_ptr<StageUserRecord>>& records);
  void LeaveRaces();
  std::shared_ptr<StageUserRecord> AddRecord(const Race& race, int result, int change);
  void KeepRun(const Race& race, int play_point, const std::string& play_data);
  void RaiseBestRecord(const Race& race, int play_point);

  // --- league
  struct Place {
    int ranking = 0, percent = 0;
  };
  bool RizUdeInfo();
  bool GetRizUde();
  bool StartRizUde();
  bool RizUdeResult();
  bool RizUdeResultAd();
  bool RizUdeReward();
  bool RizUdeRanking();
  void DescribeLeague();
  void SetLeaguePoint(int point);
  std::vector<std::shared_ptr<RizUde_League_Player>> Rank(int season);
  Place PlaceIn(int season);

  // --- growth
  bool OpenBox();
  bool BuyBox();
  bool HeroLevelUp();
  bool HeroSkillUp();
  bool PayMileage(int times, int tokens);
  bool HeroMileage();
  bool ItemLevelUp();
  bool ItemMileage();
  bool SellElement();
  bool BuyElement();
  bool BuyRoomItem();
  bool CompleteRoom();
  bool OpenRoom();

  // --- name, deck, rewards, shop
  bool ChangeName();
  bool SetDeck();
  bool Tutorial();
  bool BuyEmoji();
  bool TimeReward();
  bool SeasonReward();
  bool Ad();
  bool CompleteQuest();
  bool Buy();
  bool GetSeasonPass();
  bool SeasonPassFree();
  bool SeasonPassPaid();

  // --- guild
  bool GetCircle();
  bool CreateCircle();
  bool UpdateCircle();
  bool JoinCircle();
  bool LeaveCircle();
  bool SetCircleRank();
  bool AttendCircle();
  bool RequestCircle();
  bool DonateCircle();
  bool ChatCircle();
  bool BuyAtCircle();
  bool FindCircle();
  void LoadCircle();
  void SaveCircle();
  void ShowToCircle();
  void ReadSettings(Circle& circle) const;
  void TakeBackRequest();
  void LogCircle(CircleLogAction action, const Circle_Member* target = nullptr);
  void Contribute(Circle_Member& member, int points);
  void Ask(Circle_Member& member, CircleRequestType type);
  void Give(Circle_Member& donor, Circle_Member& target);
  void Admit(Circle_Member& member);
  std::shared_ptr<Circle_Member> OwnMember();  // null for one who is no member yet

  // --- neighbours: guild members whom nobody plays
  void MakeNeighbours();
  bool IsNeighbour(const std::string& tag);
  void LiveOn();
  void Apply();

  std::mutex mutex_;
  Database db_;
  std::vector<std::shared_ptr<StageUserRecord>> runs_;
  std::vector<Circle_Member> neighbours_;
  // Of the request that is being answered.
  engine::Json request_;
  Account user_;
  std::string device_, cert_, answer_;  // `answer_`: in place of the player
};

// Tags are made of symbols that players don't mistake for each other.
std::string NewTag(int length);

}  // namespace Veltharn::server
