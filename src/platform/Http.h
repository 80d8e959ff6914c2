// Requests to the game server. They go on while frames run.
#pragma once
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace Veltharn::platform {

struct HttpAnswer {
  enum Result { Running, NetworkError, HttpError, Success };
  Result result = Running;
  static constexpr long StorageFull = 507;
  long status = 0;
  std::string body;
};

class Http {
 public:
  virtual ~Http() = default;
  // Never null. Dropping the last copy gives the request up.
  virtual std::shared_ptr<const HttpAnswer> Post(const std::string& address, std::string body);
  virtual void Update() {}  // once per frame
  virtual void Wait() {}    // until all are answered, for frames that don't take place in real time
};

struct HttpLimits {
  long connectMs = 10'000, allMs = 60'000;
  size_t bytes = 64 << 20;
};

// Only https, with the server's certificate checked; plain http for a server on this machine.
std::unique_ptr<Http> MakeHttp(HttpLimits limits = {});

bool IsThisMachine(const std::string& address);
// The address with its path replaced; empty when it is no address.
std::string WithPath(const std::string& address, const std::string& path);

}  // namespace Veltharn::platform
