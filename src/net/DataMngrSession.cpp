// Signing in, and answers that take the place of the player.
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "core/tables/DbTier.h"
#include "core/ui/UIHelper.h"
#include "core/user/RewardPack.h"
#include "engine/Version.h"
#include "net/DataMngr.h"

namespace Veltharn {

namespace {

// Signs the player in and decides whether a user from the server may take the place of the local
// one. Sign-in and later answers both end in UpdateUser, which checks version and ban before it
// switches _user, then brings clock, saved info and points into line. Replace is the way in for
// ordinary answers and lists the rewards first. The point and tier are worked out again from the
// races on the device.
void SetServerTime(const User& user) {
  if (user.serverTime > 0) ServerTimeUtil::instance().SetServerTime(user.serverTime);
}

// What was read while the clock was ahead was read by now.
void TakeBackReadMarks() {
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  // The records mark may lie up to MaxStageTime ahead of now, the chat mark may not. Marks are
  // only ever lowered here.
  for (const auto& [key, latest] : {std::pair(LocalPrefsKey::lastReadRecordKey, now + User::MaxStageTime),
                                    std::pair(LocalPrefsKey::userLastReadChatKey, now)})
    if (LocalPrefs().GetInt(key) > latest) LocalPrefsHelper::instance().SetInt(key, latest);
}

}  // namespace

void DataMngr::MakeNewUser(const std::string& userName, Callback callback) {
  const SimpleJsonPair body[]{
      {"uuid", SupportTool::UUID_LONG()}, {"name", userName}, {"country", _user->GetCountry()}};
  StartPostHttp(
      "/user/new/", SimpleJson(body),
      [this, callback](const auto& answer) { UserLoginResponse(answer, callback, true); }, Send::Foreground);
}

void DataMngr::UserLogin(Callback callback) {
  const SimpleJsonPair body[]{
      {"uuid", SupportTool::UUID_LONG()}, {"tag", GetUserTag()}, {"country", _user->GetCountry()}};
  StartPostHttp(
      "/user/login/", SimpleJson(body),
      [this, callback](const auto& answer) { UserLoginResponse(answer, callback, false); }, Send::Foreground);
}

void DataMngr::UserLoginResponse(const std::optional<std::string>& text, const Callback& callback,
                                 bool isNew) {
  Answer answer;
  Check check = Check::Refused;
  // A user without a cert is refused even if the answer could be read.
  if (ReadAnswer(text, About::AnyPlayer, answer) && !answer.user->cert.empty()) {
    // The clock is set before the day limit, so that the limit is set under the server's time.
    SetServerTime(*answer.user);
    ServerTimeUtil::instance().SetKoreanDayLimit();
    // With skipLog set, UpdateUser logs no level-up and leaves the races and the point worked out
    // from them alone; CheckPoint can do the latter afterwards.
    check = UpdateUser(answer.user, true);
  }
  if (check == Check::Passed) {
    // Only an accepted sign-in gets a number and becomes _newest.
    answer.number = ++_requestCount;
    _newest = answer;
    if (SocialLogined() && _user->social_id.empty()) SocialLogout();
    if (isNew) SaveUserTag(_user->tag);
  } else if (check == Check::Refused && text && !isNew) {
    // Nobody has told the player yet. A new one may try again where he is.
    ShowDialog(&IDataMngrUI::ShowLoginError);
  }
  Tell(callback, check == Check::Passed);
}

DataMngr::Check DataMngr::VersionCheck(const User& newUser) {
  const std::string& version = newUser.version;
  if (version == "0" || version == "0.0" || version == "0.0.0") {
    ShowDialog([start = newUser.serverCheckStartTime, end = newUser.serverCheckEndTime](IDataMngrUI& ui) {
      ui.ShowServerMaintenance(start, end);
    });
    return Check::RefusedWithDialog;
  }
  const auto server = engine::Version::Parse(version);
  const auto app = engine::Version::Parse(platform::Services::Get().settings.version);
  // A version that cannot be read is refused without a dialog, so telling the player is left to
  // the caller.
  if (!server || !app) return Check::Refused;
  // The app may be newer than the version the server names, but not older.
  if (*server <= *app) return Check::Passed;
  ShowDialog(&IDataMngrUI::ShowVersionError);
  return Check::RefusedWithDialog;
}

DataMngr::Check DataMngr::UpdateUser(std::shared_ptr<User> newUser, bool skipLog) {
  const int level = newUser->level();
  // Compared while _user is still the old one. Going from 19 to 20 is logged, from 20 to 21 is
  // not.
  if (!skipLog && level != _user->level() && level % 10 == 0)
    platform::Services::Get().analytics->Log("level_up", "level", level);

  if (const Check check = VersionCheck(*newUser); check != Check::Passed) return check;

  // A new season: what the device keeps of the old one goes.
  const std::string season = newUser->version + "." + std::to_string(newUser->season_version);
  platform::Preferences& prefs = LocalPrefs();
  if (season != prefs.GetString(LocalPrefsKey::seasonVersionKey)) {
    prefs.DeleteKey(LocalPrefsKey::seasonPassInfoKey);
    prefs.DeleteKey(LocalPrefsKey::rizudeInfoKey);
    prefs.SetString(LocalPrefsKey::seasonVersionKey, season);
  }

  if (newUser->banned) {
    ShowDialog([](IDataMngrUI& ui) {
      ui.ShowMsgDialog(
          UIHelper::GetNotice(), UIHelper::GetLocalText(4408), [] { engine::App::Get().Quit(); }, true);
    });
    return Check::RefusedWithDialog;
  }

  // Read before _user is replaced; it is the base for the point gained and the change of tier.
  const int prevPoint = _user->point;
  // Only the request for the ranking brings a new one, and only a search other opponents: a race may be on.
  if (!_user->rizude.rankers.empty()) newUser->rizude.rankers = _user->rizude.rankers;
  newUser->record.players = _user->record.players;
  // newUser is empty after this, so whatever is carried over from the old user must be set above.
  _user = std::move(newUser);
  _user->Sort();
  SetServerTime(*_user);
  // Needs the clock that the line before has just set.
  TakeBackReadMarks();
  CheckLevelAchievements();
  _user->season_pass.LoadInfo();
  _user->rizude.LoadInfo();
  if (IngameDataTool* races = skipLog ? nullptr : Races()) {
    races->ResvUpdateSummary();
    races->ResvUpdateRizUdeSummary();
    CalculateUserPoint(prevPoint);
  }
  return Check::Passed;
}

bool DataMngr::Replace(Answer& answer, const RewardPack* paid) {
  if (paid && !answer.overtaken) {  // a price in gems must not hide gems that came with it
    // The price is taken off a copy of the old user. With 100 gems, a price of 30 and 90 in the
    // answer, 90 - 70 lists a gain of 20; compared with 100 it would be a loss and be dropped.
    User before = *_user;
    before.gold -= paid->gold;
    before.gem -= paid->gem;
    before.dust -= paid->dust;
    AddRewards(before, *answer.user);
  } else {
    AddRewards(*_user, *answer.user);
  }
  // The rewards must be listed before this, as the old user is gone once it passes.
  return UpdateUser(answer.user, false) == Check::Passed;
}

void DataMngr::CheckPoint() {
  IngameDataTool* races = Races();
  if (!races) return;
  races->ResvUpdateSummary();
  races->ResvUpdateRizUdeSummary();
  CalculateUserPoint(_user->point);
}

// The point follows from the races on this device, whatever the server said.
void DataMngr::CalculateUserPoint(int prevPoint) {
  // Races() must not be null here; both callers check it first.
  const int point = Races()->ResultPoint();
  _user->point = point;
  if (point > prevPoint) _ui.get()->CreatePointParticle(node(), point - prevPoint);

  const int oldTier = _user->TierOf(prevPoint), newTier = _user->TierOf(point);
  _user->tier = newTier;
  _ui.get()->UpdateLobby();
  _ui.get()->UpdateRecordManage();
  constexpr auto Key = LocalPrefsKey::mapTierKeyName;
  // The chosen map tier follows the player only if it stood at his old tier. From tier 3 to 4, a
  // stored 3 becomes 4, while a stored 2 stays.
  if (oldTier != newTier && LocalPrefs().GetInt(Key, 1) == oldTier)
    LocalPrefsHelper::instance().SetInt(Key, newTier);
}

}  // namespace Veltharn
