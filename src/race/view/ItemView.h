#pragma once
#include "race/model/HeroId.h"
#include "race/setup/ItemData.h"

namespace Veltharn::Run::View {

// What an in-race item shows: the zones below the object that describes it.
class ItemView {
 public:
  explicit ItemView(Setting::ItemData& data);

  Setting::ItemData* GetData() const { return _data.get(); }
  void SetOwner(HeroId* ownerId);
  void ShowItemZone(bool onOff, HeroId* ownerId);
  void UpdateAnchors();
  void CountZoneTimer();

 private:
  Ref<Setting::ItemData> _data;
};

}  // namespace Veltharn::Run::View
