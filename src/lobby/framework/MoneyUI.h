#pragma once
#include "core/tables/DbShop.h"
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// Gems, gold and dust at the top of a page. It comes and goes with the page and follows every change.
class MoneyUI : public Presenter {
 public:
  void OnGoodsTabShow();
  void OnAdTabShow();

 protected:
  void Activated() override;
  void Deactivated() override { _changes.clear(); }

 private:
  void GoToShop(DbShop::Tab tab);
  std::vector<engine::Connection> _changes;
};

}  // namespace Veltharn::Outgame
