#pragma once
#include "race/setup/IngameSetting.h"

namespace Veltharn {

// A race scene to come, or the one that came last.
struct SceneLoadingData : Run::Setting::RaceRequest {
  bool valid = false;    // waits to be taken; filled
  bool loading = false;  // else all race scenes are to go
  std::string sceneName;
  std::function<void()> onDone;  // it is there, or they are gone
};

}  // namespace Veltharn
