#pragma once
#include "core/ui/UiLabel.h"
#include "engine/ui/Image.h"

namespace Veltharn::Run::UI {

// The HUD's slot of one equipped item.
class EquippedItem : public engine::Component {
 public:
  engine::Ref<engine::Image> _icon, _frame, _cool;
  engine::Ref<UiLabel> _coolText;
  FIELDS(Component, _icon, _frame, _cool, _coolText)

  void SetIcon(int itemId, engine::SpriteRef gradeFrame);
  void ClearIcon();
  void SetCool(float restRatio, float restTime);  // seconds
  void ClearCool();

 private:
  int _seconds = -1;  // as shown
};

class EquippedItemSet : public engine::Component {
 public:
  std::vector<engine::Ref<EquippedItem>> _items;
  std::vector<engine::SpriteRef> _gradeFrames;  // from grade 1 on
  FIELDS(Component, _items, _gradeFrames)

  void SetItemCount(int count);
  void SetItemIcon(int index, int itemId);
  void ClearItemIcon(int index);
  EquippedItem* GetItem(int index) const;  // null outside the list
  void ClearAllCool();
  void ShowAllItems(bool onOff);
  engine::Node* GetFirstItemTr() const;
};

}  // namespace Veltharn::Run::UI
