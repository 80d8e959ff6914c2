#pragma once
#include "lobby/matching/DeckTabUI.h"
#include "lobby/progression/MileageDetailItemUI.h"

namespace Veltharn::Outgame {

// Before a race: the hero who runs, his items, and the lists to choose others from.
class DeckScreenUI : public ListedPresenter {
 public:
  Ref<DeckTabUI<HeroKind>> _heroTabUI;
  Ref<DeckTabUI<ItemKind>> _itemTabUI;
  std::vector<Ref<MileageDetailItemUI>> _slots;
  FIELDS(Presenter, _heroTabUI, _itemTabUI, _slots)

  explicit DeckScreenUI(bool league = false) : _league(league) {}
  bool Enter(int tabIndex, bool) override {
    _tabIndex = tabIndex;
    return Open();
  }
  bool Enter(bool) override { return Open(); }
  void UpdateUI() override;

  void OnTabChanged(int idx);
  void OnItemUnselected();
  virtual void GameStart() {}

  int TabIndex() const { return _tabIndex; }
  std::shared_ptr<Hero> Model() const { return HeroKind::Find(HeroKind::InSlot(0, _league)); }  // null: none

 protected:
  void Release() override;

 private:
  const bool _league;
  int _tabIndex = 0;
};

}  // namespace Veltharn::Outgame
