// The one way to change the device's preferences: at once in memory, on the disk at the end of the frame.
#pragma once
#include "engine/Node.h"
#include "platform/Services.h"

namespace Veltharn {

// Reads go straight there, with the default given at the read.
inline platform::Preferences& LocalPrefs() { return platform::Services::Get().preferences; }

class FrameEndUpdater final : public engine::Component {
 public:
  void SetOnFrameEnd(std::function<void()> action) { _onFrameEnd = std::move(action); }
  void KeepAcrossScenes();
  void OnAfterFrame() override { Run(); }
  void OnAppQuit() override { Run(); }

 private:
  void Run() const {
    if (_onFrameEnd) _onFrameEnd();
  }
  std::function<void()> _onFrameEnd;
};

class LocalPrefsHelper {
 public:
  static LocalPrefsHelper& instance();

  void SetInt(std::string_view key, int32_t value);
  void SetFloat(std::string_view key, float value);
  void SetString(std::string_view key, std::string_view value);
  void SetBool(std::string_view key, bool onOff) { SetInt(key, onOff ? 1 : 0); }
  void DeleteKey(std::string_view key);

  void SetDirty();
  void SaveIfDirty();
  void Save();

 private:
  bool _dirty = false;
  engine::Ref<FrameEndUpdater> _updater;
};

}  // namespace Veltharn
