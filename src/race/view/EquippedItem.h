#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::UI {

// The HUD's slot of one equipped item.
class EquippedItem : public engine::Component {
 public:
  void SetCool(float restRatio, float restTime);
  void ClearCool();
};

class EquippedItemSet : public engine::Component {
 public:
  void SetItemCount(int count);
  void SetItemIcon(int index, int itemId);
  void ClearItemIcon(int index);
  EquippedItem* GetItem(int index) const;  // null outside the list
  void ClearAllCool();
};

}  // namespace Veltharn::Run::UI
