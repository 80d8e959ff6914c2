#include "core/LocalPrefsHelper.h"

#include "engine/App.h"

namespace Veltharn {

COMPONENT(FrameEndUpdater)

void FrameEndUpdater::KeepAcrossScenes() { engine::App::Get().Survive(node()); }

LocalPrefsHelper& LocalPrefsHelper::instance() {
  static LocalPrefsHelper helper;
  return helper;
}

void LocalPrefsHelper::SetInt(std::string_view key, int32_t value) {
  LocalPrefs().SetInt(key, value);
  SetDirty();
}
void LocalPrefsHelper::SetFloat(std::string_view key, float value) {
  LocalPrefs().SetFloat(key, value);
  SetDirty();
}
void LocalPrefsHelper::SetString(std::string_view key, std::string_view value) {
  LocalPrefs().SetString(key, value);
  SetDirty();
}
void LocalPrefsHelper::DeleteKey(std::string_view key) {
  LocalPrefs().DeleteKey(key);
  SetDirty();
}

void LocalPrefsHelper::SetDirty() {
  _dirty = true;
  if (_updater) return;
  _updater = engine::Node::Make("LocalPrefsHelper").Add<FrameEndUpdater>();
  _updater->SetOnFrameEnd([this] { SaveIfDirty(); });
  _updater->KeepAcrossScenes();
}

void LocalPrefsHelper::SaveIfDirty() {
  if (_dirty) Save();
}

void LocalPrefsHelper::Save() {
  _dirty = false;
  LocalPrefs().Save();
}

}  // namespace Veltharn
