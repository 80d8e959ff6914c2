#pragma once

namespace Veltharn::Run::Setting {

class ITimeMngr {
 public:
  virtual ~ITimeMngr() = default;
  virtual float GetTime(bool unscaled) = 0;  // running time of the race, pauses left out
  virtual int GetPlayRestTime() = 0;         // whole seconds
};

}  // namespace Veltharn::Run::Setting
