/*
 * Polls the platform's reachability when a check is due, repeats the last verdict in between, and
 * latches a lasting failure until Clear.
 */
#include "race/model/NetworkChecker.h"

#include "engine/App.h"
#include "platform/Services.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;

bool NetworkChecker::CheckNetwork() {
  if (_networkError) return false;
  const double now = engine::App::Get().time.unscaled;
  if (!_hasNextCheckTime) {
    _hasNextCheckTime = true;
    _nextCheckTime = now;
  }
  if (now < _nextCheckTime) return !_networkFail;
  // The due time grows from its old value, not from now. If 3 was due and the call comes at 5.5,
  // checks follow in successive calls until the due time is 6.
  _nextCheckTime += CheckingInterval;

  if (platform::Services::Get().reachability->Reachable()) {
    _networkFail = false;
    _requestingKey.reset();
    return true;
  }
  if (!_networkFail) {
    _networkFail = true;
    _networkFailStartTime = now;
  }
  const double waited = now - _networkFailStartTime;
  // From 5 s on the requesting display is shown once; at 10 s it gives way to the failure message.
  if (waited >= MaxWaitingTime) {
    _networkError = true;
    _requestingKey.reset();
    GlobalHandler::instance().ShowNetworkFail();
  } else if (waited >= RequestingFxDelay && !_requestingKey) {
    _requestingKey = GlobalHandler::instance().ShowRequesting(false);
  }
  return false;
}

}  // namespace Veltharn::Run::Model
