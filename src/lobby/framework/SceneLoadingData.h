#pragma once
#include "race/setup/IngameSetting.h"

namespace Veltharn {

// A race scene to come, or the one that came last. `onFinished`: of one to come, who waits for it; of the one
// that came, how the race is left.
struct SceneLoadingData : Run::Setting::RaceRequest {
  bool valid = false;    // waits to be taken; filled
  bool loading = false;  // else all race scenes are to go
  std::string sceneName;

  void SetLoading(RaceRequest race, std::string scene) {
    *this = {std::move(race), true, true, std::move(scene)};
  }
  void SetUnloading(std::function<void()> finished) {
    *this = {};
    onFinished = std::move(finished);
    valid = true;
  }
};

}  // namespace Veltharn
