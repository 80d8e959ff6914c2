#include "lobby/framework/SharedObjOnOff.h"

#include "engine/App.h"

namespace Veltharn {

COMPONENT(SharedObjOnOff)

SharedObjOnOff::OnOffKey SharedObjOnOff::Show(bool withDelay, float delay) {
  const auto key = std::make_shared<double>(engine::App::Get().time.scaled + (withDelay ? delay : 0));
  _keys.push_back(key);
  return key;
}

void SharedObjOnOff::OnFrame() {
  std::erase_if(_keys, [](const auto& key) { return key.expired(); });
  _obj->SetActive(std::any_of(_keys.begin(), _keys.end(), [](const auto& key) {
    const auto due = key.lock();
    return due && *due <= engine::App::Get().time.scaled;
  }));
}

}  // namespace Veltharn
