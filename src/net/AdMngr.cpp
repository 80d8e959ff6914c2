/*
 * Keeps a rewarded ad loaded, shows it for one caller at a time and tells that caller whether the
 * reward was earned. Earning only sets a flag; closing the ad or failing to show it ends the turn
 * through AdEnded, and closing also loads the next one.
 */
#include "net/AdMngr.h"

#include "core/user/LiveUser.h"
#include "engine/Signal.h"
#include "platform/Services.h"

namespace Veltharn {

COMPONENT(AdMngr)

using engine::Guard;
using platform::Services;

void AdMngr::InitMngr() {
  SetAdLoadedSource([] {
    const auto adMngr = instance();
    return adMngr && adMngr->adLoaded();
  });
}

void AdMngr::OnStart() {
  Services::Get().ads->pauseApp = true;
  _initd = true;
  RequestAd(true);
}

void AdMngr::RequestAd(bool force) {
  if (!force && (_loading || (_rewardedAd && _rewardedAd->IsLoaded()))) return;
  const Services& services = Services::Get();
  _rewardedAd = services.ads->Make(services.settings.adUnit, "SIMULATOR");
  const auto loadEnded = [this] { _loading = false; };
  _rewardedAd->onLoaded = Guard(this, loadEnded);
  _rewardedAd->onFailedToLoad = Guard(this, loadEnded);
  _rewardedAd->onFailedToShow = Guard(this, [this] { AdEnded(); });
  _rewardedAd->onEarned = Guard(this, [this] { _rewarded = true; });
  _rewardedAd->onClosed = Guard(this, [this] {
    AdEnded();
    RequestAd(true);
  });
  // Set before Load, so that a load that ends inside the call still leaves the flag false.
  _loading = true;
  _rewardedAd->Load();
}

bool AdMngr::adLoaded() {
  if (!_initd) return false;
  if (_rewardedAd && _rewardedAd->IsLoaded()) return true;
  RequestAd(false);
  return false;
}

void AdMngr::Show(int ad_id, const Callback& callback) {
  if (!callback) return;
  if (_callback || !adLoaded()) return callback(false);
  Services::Get().analytics->Log("ad_show", "ad_type", ad_id);
  _rewarded = false;
  _callback = callback;
  _rewardedAd->Show();
}

void AdMngr::AdEnded() {
  // Both are taken out before the call, so the callback may call Show again, and a second end
  // event finds nothing to run.
  const bool rewarded = std::exchange(_rewarded, false);
  if (const Callback callback = std::exchange(_callback, nullptr)) callback(rewarded);
}

}  // namespace Veltharn
