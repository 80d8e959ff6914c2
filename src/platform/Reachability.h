#pragma once
#include <string>

namespace Veltharn::platform {

// Whether there is any network at all. Asked before each request and once per second in ranked races.
class Reachability {
 public:
  virtual ~Reachability() = default;
  virtual bool Reachable() { return reachable; }
  bool reachable = true;
};

// Looks at the machine's network connections. A server on this machine needs none.
class SystemReachability final : public Reachability {
 public:
  explicit SystemReachability(const std::string& server);
  bool Reachable() override;

 private:
  bool local_;
};

}  // namespace Veltharn::platform
