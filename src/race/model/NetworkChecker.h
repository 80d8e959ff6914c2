#pragma once

namespace Veltharn::Run::Model {

// Holds a ranked race while the device has no network, and gives up after ten seconds.
class NetworkChecker {
 public:
  static constexpr double CheckingInterval = 1, RequestingFxDelay = 5, MaxWaitingTime = 10;

  ~NetworkChecker() { HideRequesting(); }
  bool CheckNetwork();  // whether the race may run in this frame
  void Clear();

 private:
  void ShowRequesting();
  void HideRequesting();
  void UpdateRequestingFx();

  bool _networkError = false, _networkFail = false, _hasNextCheckTime = false;
  double _networkFailStartTime = 0, _nextCheckTime = 0;
};

}  // namespace Veltharn::Run::Model
