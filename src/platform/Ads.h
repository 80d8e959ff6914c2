#pragma once
#include <functional>
#include <memory>
#include <string>

namespace Veltharn::platform {

// One video that pays a reward. On this machine it loads at once, and showing it earns the reward and closes
// it in the next frame.
class RewardedAd : public std::enable_shared_from_this<RewardedAd> {
 public:
  explicit RewardedAd(bool pausesApp) : pausesApp_(pausesApp) {}
  virtual ~RewardedAd() = default;
  virtual void Load();
  virtual bool IsLoaded() const { return loaded_; }
  virtual void Show();

  std::function<void()> onLoaded, onFailedToLoad, onFailedToShow;
  std::function<void()> onEarned, onClosed;  // in this order

 protected:
  // A handler may replace itself or let go of the ad.
  static void Run(std::function<void()> handler) {
    if (handler) handler();
  }
  bool pausesApp_, loaded_ = false;
};

class Ads {
 public:
  virtual ~Ads() = default;
  virtual std::shared_ptr<RewardedAd> Make(const std::string& /*unit*/, const std::string& /*testDevice*/) {
    return std::make_shared<RewardedAd>(pauseApp);
  }
  bool pauseApp = false;  // while an ad shows
};

}  // namespace Veltharn::platform
