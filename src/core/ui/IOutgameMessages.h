#pragma once
#include <string>

#include "engine/Object.h"

namespace Veltharn {

// What widgets and races ask the lobby to tell the player. The lobby sets itself; without one there is nobody
// to ask.
class IOutgameMessages {
 public:
  virtual ~IOutgameMessages() = default;
  virtual void ShowMsg(const std::string& message, bool lock) = 0;  // a toast
  virtual void ShowWarningMessage(int messageLocalId) = 0;

  static IOutgameMessages* instance() { return _instance.get(); }
  static void SetInstance(IOutgameMessages* lobby) { _instance = lobby; }

 private:
  static inline engine::Ref<IOutgameMessages> _instance;
};

}  // namespace Veltharn
