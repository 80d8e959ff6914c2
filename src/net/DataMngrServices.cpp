// Reminders, statistics and the games service.
#include <sodium.h>

#include <set>

#include "core/DbLocal.h"
#include "core/LocalPrefsHelper.h"
#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "engine/Log.h"
#include "net/DataMngr.h"

namespace Veltharn {

using platform::Services;

// --- reminders

namespace {

// Plans local reminders, sends usage statistics and talks to the games service. The reminder
// switches live in the preferences, and changing one cancels or rebuilds what is planned.
// RegisterNotification works out the delay for one type, and AddLocalNotification moves it out of
// the night if needed and sends it. Achievements and scores go through SocialLogin, which signs in
// first where necessary and hands the outcome to a callback.
constexpr std::string_view KEY_NOTI_DISAGREE = "NOTI_DISAGREE",
                           KEY_NIGHT_NOTI_DISAGREE = "NIGHT_NOTI_DISAGREE";
// Indexed by the number of the LocalNotification value, so a new value below Size needs its name
// at the same position.
constexpr const char* NotificationNames[]{"ShopAd",       "TimeReward6",  "TimeReward12",
                                          "TimeReward18", "TimeReward24", "IngameEnd"};
constexpr int TypeCount = static_cast<int>(LocalNotification::Size);

// Between 21:00 and 8:00 it waits for the morning.
int AfterTheNight(int delay) {
  constexpr int Morning = 8, Evening = 21, Hour = ServerTimeUtil::HourInSec;
  const ServerTimeUtil& clock = ServerTimeUtil::instance();
  // What matters is the hour at which the reminder would appear, not the hour now.
  const DateTime date = clock.GetServerDateTime(clock.GetServerUnixtime() + delay);
  if (date.hour >= Morning && date.hour < Evening) return delay;
  // Seconds from now to the start of the day on which it would appear, often negative. At 21:30:15
  // with a delay of 3600 it would appear at 22:30:15, so this is -77415; adding 32 hours gives
  // 37785, which is 8:00 the next day.
  const int midnight = delay - date.hour * Hour - date.minute * 60 - date.second;
  return midnight + (date.hour < Morning ? Morning : 24 + Morning) * Hour;
}

}  // namespace

void DataMngr::LocalNotificationInit() {
  for (int type = 0; type < TypeCount; ++type) {
    const std::string name = NotificationNames[type];
    // The type's number as text is the channel's id, and AddLocalNotification must send with the
    // same text.
    Services::Get().notifications->Register({std::to_string(type), name, name + " notifications"});
  }
}

// The refusal is what is stored, so 0 means that the player agrees.
bool DataMngr::GetNotificationAgreed() { return LocalPrefs().GetInt(KEY_NOTI_DISAGREE) == 0; }
bool DataMngr::GetNightNotificationAgreed() { return LocalPrefs().GetInt(KEY_NIGHT_NOTI_DISAGREE) == 0; }

void DataMngr::SetNotification(bool onOff) {
  // Stored first, because RegisterNotification reads it and would otherwise return at once.
  LocalPrefsHelper::instance().SetBool(KEY_NOTI_DISAGREE, !onOff);
  if (onOff)
    RegisterNotifications();
  else
    Services::Get().notifications->CancelAll();
}

void DataMngr::SetNightNotification(bool onOff) {
  LocalPrefsHelper::instance().SetBool(KEY_NIGHT_NOTI_DISAGREE, !onOff);
  // Planned reminders keep their old times, so they are all planned again under the new rule.
  if (GetNotificationAgreed()) RegisterNotifications();
}

void DataMngr::RegisterNotifications() {
  Services::Get().notifications->CancelAll();
  for (int type = TypeCount; type-- > 0;) RegisterNotification(static_cast<LocalNotification>(type));
}

void DataMngr::RegisterNotification(LocalNotification type) {
  // This can be called at any time: without consent, a signed-in player or loaded tables it does
  // nothing.
  if (!GetNotificationAgreed() || _user->tag.empty() || !ResLoader::instance().IsDbLoaded()) return;
  const bool shop = type == LocalNotification::ShopAd;
  // Types without a rule below, such as IngameEnd, keep 0 and are not sent from here.
  int delay = 0;
  if (shop)
    delay = ServerTimeUtil::instance().GetServerRestTimeToDayLimit();
  else if (type <= LocalNotification::TimeReward24)
    delay = static_cast<int>(type) * 6 * ServerTimeUtil::HourInSec - _user->GetTimeRewardElapsedTime();
  std::string title, text;
  // A delay of 0 or less means the moment has passed. With 2 hours elapsed, TimeReward12, at index
  // 2, gets 12 - 2 = 10 hours, while TimeReward6 gets 4.
  if (delay > 0 && DbLocal::instance().TryGetStr(shop ? 3515 : 3513, title) &&
      DbLocal::instance().TryGetStr(shop ? 3516 : 3514, text))
    AddLocalNotification(type, title, text, delay);
}

void DataMngr::AddLocalNotification(LocalNotification type, const std::string& title, const std::string& text,
                                    int delay) {
  if (!GetNightNotificationAgreed()) delay = AfterTheNight(delay);
  Services& services = Services::Get();
  // A reference into the table of ids: the old reminder is cancelled through it, then the new id
  // takes its place, so a type has one planned reminder at most.
  int& id = _noti_identifiers[static_cast<size_t>(type)];
  services.notifications->Cancel(id);
  id = services.notifications->Send({.channel = std::to_string(static_cast<int>(type)),
                                     .title = title,
                                     .text = text,
                                     .icon = "noti_small_icon",
                                     .group = services.settings.appId,
                                     .fireTime = services.device->UnixTime() + delay});
}

// --- statistics

void DataMngr::AnalyticsStart() {
  Services::Get().analytics->Check([](bool available) {
    if (!available) return engine::Log("usage statistics are not available");
    platform::Analytics& analytics = *Services::Get().analytics;
    analytics.SetCollection(true);
    analytics.LogAppOpen();
    // The device's identifier signs the player in, so only a digest of it leaves the game.
    const std::string device = SupportTool::UUID_LONG();
    unsigned char digest[16];
    // No key is used, so the same device gives the same digest each time.
    crypto_generichash(digest, sizeof digest, reinterpret_cast<const unsigned char*>(device.data()),
                       device.size(), nullptr, 0);
    // Two hex digits for each byte and the closing zero, 33 characters in all.
    char text[2 * sizeof digest + 1];
    analytics.SetUser(sodium_bin2hex(text, sizeof text, digest, sizeof digest));
    analytics.LogLogin();
  });
}

// --- games service

bool DataMngr::SocialLogined() { return Services::Get().games->SignedIn(); }
void DataMngr::SocialLogout() { Services::Get().games->SignOut(); }
// If already signed in, the callback runs before this returns; otherwise it is left to SignIn.
// Callers must cope with both.
void DataMngr::SocialLogin(const Callback& callback) {
  if (SocialLogined())
    callback(true);
  else
    Services::Get().games->SignIn(callback);
}

void DataMngr::CheckLevelAchievements() const {
  const int level = _user->level();
  if (!IsSocialConnected() || level < 1) return;
  SocialLogin([level](bool signedIn) {
    if (!signedIn) return;
    platform::GamesService& games = *Services::Get().games;
    // An answer that comes later only means that some are reported again.
    const auto completed = std::make_shared<std::set<std::string>>();
    // The set is shared with this callback, which may run after the method has returned.
    games.LoadAchievements([completed](const auto& ids) { completed->insert(ids.begin(), ids.end()); });
    const auto& achievements = Services::Get().settings.achievements;  // one for every ten levels
    // At level 37 the entries for 10, 20 and 30 are considered and the loop stops at 40. Empty ids
    // keep their place in the list but are not reported.
    for (size_t i = 0; i < achievements.size() && static_cast<int>(i + 1) * 10 <= level; ++i)
      if (!achievements[i].empty() && !completed->contains(achievements[i]))
        games.ReportProgress(achievements[i], 100);
  });
}

void DataMngr::ShowAchievementsUI() {
  SocialLogin([](bool signedIn) {
    if (signedIn) Services::Get().games->ShowAchievements();
  });
}

bool DataMngr::ShowLeaderboardUI() const {
  if (!IsSocialConnected()) return false;
  Services::Get().games->ShowLeaderboard(Services::Get().settings.leaderboard);
  return true;
}

// The point is captured by value, so a sign-in that takes a while still reports the score of this
// call.
void DataMngr::ReportScore(int point) const {
  if (!IsSocialConnected() || point < 0) return;
  SocialLogin([point](bool signedIn) {
    if (signedIn) Services::Get().games->ReportScore(Services::Get().settings.leaderboard, point);
  });
}

}  // namespace Veltharn
