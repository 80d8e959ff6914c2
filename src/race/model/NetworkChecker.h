#pragma once
#include "race/setup/IIngameMngr.h"

namespace Veltharn::Run::Model {

// Holds a ranked race while the device has no network, and gives up after ten seconds.
class NetworkChecker {
 public:
  static constexpr double CheckingInterval = 1, RequestingFxDelay = 5, MaxWaitingTime = 10;

  bool CheckNetwork();  // whether the race may run in this frame
  void Clear() { *this = {}; }

 private:
  bool _networkError = false, _networkFail = false, _hasNextCheckTime = false;
  double _networkFailStartTime = 0, _nextCheckTime = 0;  // real time
  Setting::IIngameMngr::RequestingKey _requestingKey;
};

}  // namespace Veltharn::Run::Model
