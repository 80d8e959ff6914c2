#pragma once

namespace Veltharn::Run {
class HeroId;
}

namespace Veltharn::Run::Setting {

// The zones that a view carries, counted once for each fixed step.
class IZoneHandler {
 public:
  virtual ~IZoneHandler() = default;
  virtual void SetOwner(HeroId* ownerId) = 0;
  virtual void CountTimer() = 0;
};

}  // namespace Veltharn::Run::Setting
