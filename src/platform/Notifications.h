#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Veltharn::platform {

struct Notification {
  std::string channel, title, text, icon, group;
  int64_t fireTime = 0;  // device clock, Unix seconds
  bool autoCancel = true;
  int32_t id = 0;
};

// Reminders shown by the system while the game is closed. This machine shows none; they are only listed.
class Notifications {
 public:
  struct Channel {
    std::string id, name, description;
  };
  virtual ~Notifications() = default;
  virtual void Register(Channel channel) { channels.push_back(std::move(channel)); }
  virtual int32_t Send(Notification notification) {
    notification.id = ++lastId_;
    pending.push_back(std::move(notification));
    return lastId_;
  }
  virtual void Cancel(int32_t id) {
    std::erase_if(pending, [id](const Notification& n) { return n.id == id; });
  }
  virtual void CancelAll() { pending.clear(); }

  std::function<void(const Notification&)> onReceived;
  std::vector<Channel> channels;
  std::vector<Notification> pending;

 private:
  int32_t lastId_ = 0;
};

}  // namespace Veltharn::platform
