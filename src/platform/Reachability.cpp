#include "platform/Reachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include "platform/Http.h"

namespace Veltharn::platform {

SystemReachability::SystemReachability(const std::string& server) : local_(IsThisMachine(server)) {}

bool SystemReachability::Reachable() {
  if (local_) return true;
  ifaddrs* list = nullptr;
  if (getifaddrs(&list) != 0) return true;  // let the request itself find out
  bool found = false;
  for (const ifaddrs* i = list; i && !found; i = i->ifa_next) {
    const bool address =
        i->ifa_addr && (i->ifa_addr->sa_family == AF_INET || i->ifa_addr->sa_family == AF_INET6);
    found = address && (i->ifa_flags & IFF_RUNNING) && !(i->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(list);
  return found;
}

}  // namespace Veltharn::platform
