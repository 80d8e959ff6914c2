// Name, guide, emoticons, timed rewards, ads; and the link to a player of the games service.
#include "core/SupportTool.h"
#include "core/tables/DbEmoji.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/Text.h"
#include "net/AdMngr.h"
#include "net/DataMngr.h"
#include "platform/Services.h"

namespace Veltharn {

using platform::Services;

// The checks run in this order: a player short of gems gets false even when he enters his present
// name. Nothing is subtracted here; the new gem count comes with the answer.
void DataMngr::ChangeUserName(const std::string& userName, Callback callback) {
  if (_user->gem < Enviroment_Variable::NAME_CHANGE_GEM_COST) return Tell(callback, false);
  if (userName == _user->name) return Tell(callback, true);
  Post({.path = "/user/name/change/",
        .body = Body({{"name", userName}}),
        .merge = [this](Answer& a) { return Copy(a, &User::name, &User::gem); },
        .clearRewards = false},
       std::move(callback));
}

void DataMngr::CompleteTutorial(int tutorial, Callback callback) {
  // Only the step the player stands at can be completed, so a second call for a finished step ends
  // here without a request.
  if (tutorial != _user->tutorial) return Tell(callback, false);
  // The answer must have moved off the step that was sent. `&&` keeps Replace from running when it
  // has not.
  Post({.path = "/user/tutorial/",
        .body = Body({{"tutorial", tutorial}}),
        .merge = [=, this](Answer& a) { return a.user->tutorial != tutorial && Replace(a); }},
       std::move(callback));
}

void DataMngr::BuyEmoji(int emoji, Callback callback) {
  if (_user->HasEmoji(emoji) || !DbEmoji::instance().IsSold(emoji)) return Tell(callback, false);
  Post({.path = "/user/emoji/",
        .body = Body({{"emoji", emoji}}),
        .merge =
            [=, this](Answer& a) {
              // Tested before anything is copied, so an answer without the bought emoji leaves the
              // player unchanged.
              if (!a.user->HasEmoji(emoji)) return false;
              // Must come before Copy. It compares the two users, and once emoji_flag is copied
              // they no longer differ.
              AddNewEmojis(*_user, *a.user);
              return Copy(a, &User::emoji_flag, &User::gem, &User::gold);
            }},
       std::move(callback));
}

void DataMngr::GetTimeReward(bool ad, Callback callback) {
  if (!_user->CanGetTimeReward()) return Tell(callback, false);
  Post({.path = "/user/time_reward/",
        .body = Body({{"ad", ad}}),
        .merge =
            [this](Answer& a) {
              // Gains are taken while _user still holds the old amounts. After the Copy below,
              // both sides would be equal and no gain could be seen.
              AddGain(RewardType::Gem, a, &User::gem);
              AddGain(RewardType::Gold, a, &User::gold);
              AddGain(RewardType::Dust, a, &User::dust);
              AddElements(*_user, *a.user);
              // An answer may come without ads; the test keeps the player's own from being
              // overwritten then.
              if (HasField(a, &a.user->ads)) _user->ads = a.user->ads;
              return Copy(a, &User::gem, &User::gold, &User::dust, &User::time_reward_timer, &User::elements);
            }},
       std::move(callback));
}

void DataMngr::GetSeasonReward(Callback callback) {
  if (!_user->CanGetSeasonReward()) return Tell(callback, false);
  Post({.path = "/user/season_reward/",
        .body = Body(),
        .merge =
            [this](Answer& a) {
              AddGain(RewardType::Gem, a, &User::gem);
              return Copy(a, &User::gem, &User::past_tier, &User::season_reward_timer);
            }},
       std::move(callback));
}

// Shows the ad and passes on the result. It asks the server for nothing; the reward is a separate
// request, GetAdReward. A player with ad_free gets true at once, with no ad shown.
void DataMngr::ShowAd(int ad_id, const Callback& callback) {
  if (!callback) return;
  if (_user->ad_free) return callback(true);
  const auto ad = _user->GetAd(ad_id);
  const auto adMngr = AdMngr::instance();
  // The manager and the ad may both be null, so they are tested before use. Any failed condition
  // ends in callback(false).
  if (adMngr && ad && ad->canRewarded() && ad->isLoaded())
    adMngr->Show(ad_id, callback);
  else
    callback(false);
}

void DataMngr::GetAdReward(int ad_id, Callback callback) {
  const auto ad = _user->GetAd(ad_id);
  // Refuses an ad that is known but cannot be rewarded. An ad_id the player has no entry for goes
  // on to the server.
  if (ad && !ad->canRewarded()) return Tell(callback, false);
  Post({.path = "/ad/", .body = Body({{"ad_id", ad_id}})}, std::move(callback));
}

// --- link to a player of the games service

bool DataMngr::IsDeviceOriginal() const {
  // Without the test for an empty tag, a device with no tag would match a player with no tag.
  const std::string own = GetUserTag();
  return !own.empty() && engine::EqualsIgnoreCase(_user->tag, own);
}

// On success `user` is the player the answer names. Without `force` this may be another player,
// and _user then stays as it is, so the caller can compare tags and call again with `force`. On
// failure `user` is null.
void DataMngr::ConnectSocial(bool force,
                             std::function<void(bool success, const std::shared_ptr<User>& user)> callback) {
  // Shared by merge and done, because merge itself can return no more than a bool.
  struct Outcome {
    std::shared_ptr<User> user;
    bool restart = false;
  };
  const auto outcome = std::make_shared<Outcome>();
  // The callback runs before the restart, so the caller still hears the result.
  const Callback done = [this, callback = std::move(callback), outcome](bool success) {
    if (callback) callback(success, outcome->user);
    if (outcome->restart) GameRestart();
  };
  if (IsSocialConnected() || !IsDeviceOriginal()) return done(false);

  const auto merge = [this, force, outcome](Answer& a) {
    if (a.user->tag.empty()) return false;
    // The same player: the new link is all that is taken from the answer.
    if (engine::EqualsIgnoreCase(a.user->tag, _user->tag)) {
      _user->social_id = a.user->social_id;
    } else if (force) {
      // Another player takes over this device. The local account is dropped and the callback gets
      // false with a null user, although the server did answer; the restart follows in `done`.
      ForgetAccount();
      outcome->restart = true;
      return false;
    }
    outcome->user = a.user;
    return true;
  };
  SocialLogin(engine::Guard(this, [this, force, done, merge](bool signedIn) {
    if (!signedIn) return done(false);
    // The answer may describe another player, hence About::AnyPlayer; merge sorts the cases by
    // tag.
    Post(
        {.path = "/social/connect/",
         .body = Body(
             {{"platform", "playgames"}, {"social_id", Services::Get().games->PlayerId()}, {"force", force}}),
         .merge = merge,
         .clearRewards = false,
         .about = About::AnyPlayer},
        done);
  }));
}

void DataMngr::DisconnectSocial(Callback callback) {
  if (!IsSocialConnected()) {
    // Being unlinked is what was asked for, so this is a success. A sign-in to the service may
    // still be open without a link, and is ended too.
    Tell(callback, true);
    if (SocialLogined()) SocialLogout();
    return;
  }
  Post({.path = "/social/disconnect/",
        .body = Body({{"platform", "playgames"},
                      {"social_id", _user->social_id},
                      {"uuid", SupportTool::UUID_LONG()},
                      {"device_id", GetUserTag()}}),
        .merge =
            [this](Answer& a) {
              // A successful answer names a player and shows no link. Anything else leaves the
              // account and the sign-in alone.
              if (a.user->tag.empty() || !a.user->social_id.empty()) return false;
              if (SocialLogined()) SocialLogout();
              if (engine::EqualsIgnoreCase(a.user->tag, _user->tag)) {
                _user->social_id.clear();
              } else {
                // The device now belongs to another player, so the old account has to be gone
                // before the game starts again.
                ForgetAccount();
                GameRestart();
              }
              return true;
            },
        .clearRewards = false,
        .about = About::AnyPlayer},
       std::move(callback));
}

}  // namespace Veltharn
