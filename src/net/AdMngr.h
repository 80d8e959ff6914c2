#pragma once
#include "core/Mngr.h"
#include "platform/Ads.h"

namespace Veltharn {

// Keeps one rewarded ad ready to be shown.
class AdMngr : public Mngr<AdMngr> {
 public:
  using Callback = std::function<void(bool rewarded)>;

  // Also starts loading when there is none.
  bool adLoaded();
  // Without `force` only when none is loaded or under way.
  void RequestAd(bool force);
  // One at a time. Answers when the ad is closed, or at once when there is none.
  void Show(int ad_id, const Callback& callback);

  void OnStart() override;

 protected:
  void InitMngr() override;

 private:
  void AdEnded();

  std::shared_ptr<platform::RewardedAd> _rewardedAd;
  bool _loading = false, _rewarded = false, _initd = false;
  Callback _callback;
};

}  // namespace Veltharn
