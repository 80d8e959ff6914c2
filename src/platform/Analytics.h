#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

namespace Veltharn::platform {

// Counts how the game is used. This one accepts everything and keeps nothing.
class Analytics {
 public:
  virtual ~Analytics() = default;
  // Whether events can be taken.
  virtual void Check(std::function<void(bool available)> answer) { answer(true); }
  virtual void SetCollection(bool) {}
  virtual void SetUser(std::string_view /*id*/) {}
  virtual void LogAppOpen() {}
  virtual void LogLogin() {}
  virtual void Log(std::string_view /*event*/) {}
  virtual void Log(std::string_view /*event*/, std::string_view /*parameter*/, int32_t /*value*/) {}
};

}  // namespace Veltharn::platform
