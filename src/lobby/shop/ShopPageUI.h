#pragma once
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// A page of the shop: all offers of one tab of its table. It draws again whenever it is entered.
template <class Row>
class ShopPageUI : public Presenter {
 public:
  int Tab = 0;
  Ref<Row> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, Tab, itemTemplate, contentRect)

  bool Enter(bool) override { return Open(); }
  void UpdateUI() override {
    _uiDic.Set(itemTemplate, contentRect, DbShop::instance().GetShopItemId(Tab));
    Presenter::UpdateUI();
  }

 private:
  RowSet<int, Row> _uiDic;
};

}  // namespace Veltharn::Outgame
