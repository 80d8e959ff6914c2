/*
 * Plays through an ad without a video, reporting each step to its handlers; each Load allows one
 * Show.
 */
#include "platform/Ads.h"

#include "engine/App.h"
#include "platform/Services.h"

namespace Veltharn::platform {

void RewardedAd::Load() {
  loaded_ = true;
  Run(onLoaded);
}

void RewardedAd::Show() {
  if (!std::exchange(loaded_, false)) return Run(onFailedToShow);
  if (pausesApp_) engine::App::Get().Pause(true);
  // The captured pointer keeps the ad alive until then, so a shared_ptr must own it.
  Services::Get().Later([ad = shared_from_this()] {
    if (ad->pausesApp_) engine::App::Get().Pause(false);
    Run(ad->onEarned);
    Run(ad->onClosed);
  });
}

}  // namespace Veltharn::platform
