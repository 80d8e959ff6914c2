#include "GameServer.h"

#include <sodium.h>

#include <fstream>

#include "core/DbEncoder.h"
#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "core/user/LiveUser.h"
#include "engine/App.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/Services.h"

namespace Veltharn::server {

namespace {

std::string Hex(std::span<const unsigned char> bytes) {
  std::string text(bytes.size() * 2 + 1, 0);
  sodium_bin2hex(text.data(), text.size(), bytes.data(), bytes.size());
  text.pop_back();
  return text;
}

// Who reads the database does not learn the keys.
std::string Digest(const std::string& secret) {
  std::array<unsigned char, crypto_generichash_BYTES> digest;
  crypto_generichash(digest.data(), digest.size(), reinterpret_cast<const unsigned char*>(secret.data()),
                     secret.size(), nullptr, 0);
  return Hex(digest);
}

bool SameDigest(const std::string& a, const std::string& b) {
  return a.size() == b.size() && !a.empty() && sodium_memcmp(a.data(), b.data(), a.size()) == 0;
}

// Names and chat may hold them.
void TakeOutControls(std::string& text, bool keepLines = false) {
  std::replace_if(
      text.begin(), text.end(), [=](char c) { return c >= 0 && c < ' ' && !(keepLines && c == '\n'); }, ' ');
}

template <size_t count>
std::array<unsigned char, count> SecretBytes() {
  std::array<unsigned char, count> bytes;
  platform::Services::Get().device->RandomBytes(bytes.data(), count);
  return bytes;
}

}  // namespace

std::string NewTag(int length) {
  constexpr std::string_view Symbols = "OLS89V267CJKPRTX";
  std::string tag;
  while (static_cast<int>(tag.size()) < length) tag += Symbols[SecretBytes<1>()[0] % Symbols.size()];
  return tag;
}

GameServer::GameServer(const std::filesystem::path& database, const std::filesystem::path& runs)
    : db_(database) {
  SetLiveUserSource([this] { return &user_; });  // rules about paying mean whoever sent the request
  ServerTimeUtil::instance().SetKoreanDayLimit();
  uint64_t seed;
  platform::Services::Get().device->RandomBytes(&seed, sizeof seed);
  engine::App::Get().random.Seed(seed);

  std::error_code none;
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(runs, none)) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  for (const auto& file : files) {
    std::ifstream in(file, std::ios::binary);
    std::vector<std::shared_ptr<StageUserRecord>> read;
    if (file.extension() == ".json" &&
        engine::FromJson(std::string(std::istreambuf_iterator<char>(in), {}), read))
      runs_.insert(runs_.end(), read.begin(), read.end());
  }
  MakeNeighbours();
}

GameServer::~GameServer() { SetLiveUserSource(nullptr); }

const std::map<std::string, GameServer::Handler, std::less<>>& GameServer::Handlers() {
  using S = GameServer;
  static const std::map<std::string, Handler, std::less<>> handlers{
      {"/user/new/", &S::NewUser},
      {"/user/login/", &S::Login},
      {"/social/connect/", &S::ConnectSocial},
      {"/social/disconnect/", &S::DisconnectSocial},
      {"/stage/get/", &S::GetStage},
      {"/stage/start/", &S::StartStage},
      {"/stage/result/", &S::StageResult},
      {"/stage/practice/", &S::StageResult},  // the start told which it is
      {"/stage/result_ad/", &S::StageResultAd},
      {"/stage/reward/", &S::StageReward},
      {"/stage/best_record/reward/", &S::BestRecordReward},
      {"/rizude/info/", &S::RizUdeInfo},
      {"/rizude/next_info/", &S::RizUdeInfo},
      {"/rizude/get/", &S::GetRizUde},
      {"/rizude/start/", &S::StartRizUde},
      {"/rizude/result/", &S::RizUdeResult},
      {"/rizude/result_ad/", &S::RizUdeResultAd},
      {"/rizude/reward/", &S::RizUdeReward},
      {"/rizude/ranking/", &S::RizUdeRanking},
      {"/box/open/", &S::OpenBox},
      {"/box/buy/", &S::BuyBox},
      {"/hero/levelup/", &S::HeroLevelUp},
      {"/hero/skillup/", &S::HeroSkillUp},
      {"/hero/mileage/", &S::HeroMileage},
      {"/item/levelup/", &S::ItemLevelUp},
      {"/item/mileage/", &S::ItemMileage},
      {"/element/sell/", &S::SellElement},
      {"/element/buy/", &S::BuyElement},
      {"/room/buy/", &S::BuyRoomItem},
      {"/room/complete/", &S::CompleteRoom},
      {"/room/open/", &S::OpenRoom},
      {"/user/name/change/", &S::ChangeName},
      {"/user/deck/", &S::SetDeck},
      {"/user/tutorial/", &S::Tutorial},
      {"/user/emoji/", &S::BuyEmoji},
      {"/user/time_reward/", &S::TimeReward},
      {"/user/season_reward/", &S::SeasonReward},
      {"/ad/", &S::Ad},
      {"/quest/complete/", &S::CompleteQuest},
      {"/shop/buy/", &S::Buy},
      {"/seasonpass/get/", &S::GetSeasonPass},
      {"/seasonpass/free/", &S::SeasonPassFree},
      {"/seasonpass/pass/", &S::SeasonPassPaid},
      {"/circle/get/", &S::GetCircle},
      {"/circle/create/", &S::CreateCircle},
      {"/circle/update/", &S::UpdateCircle},
      {"/circle/join/", &S::JoinCircle},
      {"/circle/leave/", &S::LeaveCircle},
      {"/circle/set_rank/", &S::SetCircleRank},
      {"/circle/attend/", &S::AttendCircle},
      {"/circle/request/", &S::RequestCircle},
      {"/circle/donate/", &S::DonateCircle},
      {"/circle/chat/", &S::ChatCircle},
      {"/circle/shop/", &S::BuyAtCircle},
      {"/circle/find/", &S::FindCircle}};
  return handlers;
}

std::optional<std::string> GameServer::Answer(const std::string& path, const std::string& request) {
  const std::lock_guard lock(mutex_);
  const auto handler = Handlers().find(path);
  if (handler == Handlers().end()) return "";
  std::string text = DbEncoder::Decode(request);
  TakeOutControls(text);  // the game does not escape them
  request_ = engine::Json(text);
  if (!request_) return "";
  answer_.clear();

  Transaction transaction(db_);
  const bool signsIn = path == "/user/new/" || path == "/user/login/";
  if (!signsIn && !IsSignedIn()) return {};
  if (!(this->*handler->second)()) return "";
  const std::string answer = answer_.empty() ? WriteUser() : answer_;
  Save(user_);
  transaction.Commit();
  return DbEncoder::Encode(answer);
}

int GameServer::Int(std::string_view key) const {
  int value = 0;
  request_[key].Read(value);
  return value;
}
bool GameServer::Flag(std::string_view key) const {
  bool value = false;
  request_[key].Read(value);
  return value;
}
std::string GameServer::Text(std::string_view key, bool keepLines) const {
  std::string value;
  request_[key].Read(value);
  TakeOutControls(value, keepLines);
  return value;
}

// --- accounts

bool GameServer::NewUser() {
  const std::string uuid = Text("uuid"), name = Text("name");
  if (uuid.empty() || name.empty() || engine::Utf16Length(name) > LongestName) return false;
  const std::string device = Digest(uuid);
  // The answer to the first try was lost.
  if (Query own(db_, "SELECT own FROM device WHERE id = ?", device); own.Next()) {
    if (!SignIn(device, own.Text(0))) return false;
    user_.name = name;
    return true;
  }
  std::string tag = NewTag(8);
  while (Find(tag)) tag = NewTag(8);
  Create(device, tag, name);
  return SignIn(device, tag);
}

bool GameServer::Login() {
  const std::string uuid = Text("uuid"), tag = Text("tag");
  if (uuid.empty()) return false;
  const std::string device = Digest(uuid);
  if (Query row(db_, "SELECT account FROM device WHERE id = ?", device); row.Next())
    return SignIn(device, row.Text(0));
  // The database was lost: the player begins anew under his tag. That of another device is not his, nor that
  // of one whom nobody plays.
  if (tag.empty() || tag.size() > 32 || SupportTool::ValidateTag(tag) != tag || Find(tag) ||
      std::ranges::find(neighbours_, tag, &Circle_Member::tag) != neighbours_.end())
    return false;
  Create(device, tag, "Runner");
  return SignIn(device, tag);
}

Account GameServer::NewAccount(const std::string& tag, const std::string& name) const {
  const std::string country = Text("country");
  Account account = Account::New(tag, name, country.size() == 2 ? country : "");
  if (richPlayers) account.OwnEverything();
  return account;
}

void GameServer::Create(const std::string& device, const std::string& tag, const std::string& name) {
  Save(NewAccount(tag, name));
  db_.Run("INSERT INTO device (id, own, account) VALUES (?1, ?2, ?2)", device, tag);
}

bool GameServer::SignIn(const std::string& device, const std::string& tag) {
  if (!Load(tag)) {  // it was unreadable: the player begins anew under his tag
    Save(NewAccount(tag, "Runner"));
    if (!Load(tag)) return false;
  }
  device_ = device;
  cert_ = Hex(SecretBytes<32>());
  db_.Run("UPDATE device SET cert = ?, account = ? WHERE id = ?", Digest(cert_), tag, device);
  user_.AddQuests();
  LeaveRaces();
  return true;
}

bool GameServer::IsSignedIn() {
  const std::string tag = Text("tag");
  cert_ = Text("cert");
  const std::string digest = Digest(cert_);
  device_.clear();
  for (Query row(db_, "SELECT id, cert FROM device WHERE account = ?", tag); row.Next();)
    if (SameDigest(row.Text(1), digest)) device_ = row.Text(0);
  return !device_.empty() && Load(tag);
}

std::optional<Account> GameServer::Find(const std::string& tag) {
  Query row(db_, "SELECT user FROM account WHERE tag = ?", tag);
  if (!row.Next()) return {};
  Account account;
  if (engine::FromJson(row.Text(0), account)) return account;
  engine::Log("veltharn-server: the account " + tag + " cannot be read and was set aside");
  db_.Run("INSERT INTO unreadable SELECT tag, user FROM account WHERE tag = ?", tag);
  db_.Run("DELETE FROM account WHERE tag = ?", tag);
  return {};
}

bool GameServer::Load(const std::string& tag) {
  auto found = Find(tag);
  if (!found) return false;
  user_ = std::move(*found);
  TurnSeason();
  LoadCircle();
  return true;
}

// Without what is told once, kept elsewhere or made anew for each answer.
void GameServer::Save(Account account) {
  for (const auto& hero : account.heros) hero->token_gold = 0;
  for (const auto& item : account.items) item->token_gold = 0;
  account.cert.clear();
  account.record = {};
  account.rizude.rankers.clear();
  Circle circle;
  circle.tag = account.circle.tag;
  circle.circle_point = account.circle.circle_point;
  account.circle = std::move(circle);
  db_.Run("INSERT OR REPLACE INTO account (tag, user) VALUES (?, ?)", account.tag, engine::ToJson(account));
}

std::string GameServer::WriteUser() {
  user_.version = platform::Services::Get().settings.version;
  user_.season_version = user_.season_pass.season_num;
  user_.serverTime = Now();
  user_.cert = cert_;
  DescribeLeague();
  ShowToCircle();
  return engine::ToJson<User>(user_);
}

// --- link to a player of the games service

bool GameServer::ConnectSocial() {
  const std::string id = Text("social_id");
  if (id.empty() || (!user_.social_id.empty() && user_.social_id != id)) return false;
  Query row(db_,
            "SELECT tag FROM account WHERE CASE WHEN json_valid(user) THEN json_extract(user, '$.social_id') "
            "END = ?",
            id);
  if (!row.Next() || row.Text(0) == user_.tag) {
    user_.social_id = id;
    return true;
  }
  const std::string owner = row.Text(0);
  const auto linked = Find(owner);
  if (!linked) {  // cannot be read, and holds the link no longer
    user_.social_id = id;
    return true;
  }
  if (Flag("force")) db_.Run("UPDATE device SET account = ? WHERE id = ?", owner, device_);
  answer_ = engine::ToJson<User>(*linked);
  return true;
}

bool GameServer::DisconnectSocial() {
  if (user_.social_id.empty() || Text("social_id") != user_.social_id) return false;
  user_.social_id.clear();
  Query row(db_, "SELECT own FROM device WHERE id = ?", device_);
  if (!row.Next() || row.Text(0) == user_.tag) return true;
  db_.Run("UPDATE device SET account = own WHERE id = ?", device_);
  auto own = Find(row.Text(0));
  if (!own) Save(own.emplace(NewAccount(row.Text(0), "Runner")));
  answer_ = engine::ToJson<User>(*own);
  return true;
}

}  // namespace Veltharn::server
