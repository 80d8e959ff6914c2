/*
 * Wires the HUD's parts together and passes the race's calls on to them. Init gives the HUD the
 * action input and the random box icons, ResetUI brings the parts back to their starting state,
 * and ShowResult hands the result screen its leaderboard.
 */
#include "race/hud/IngameUI.h"

#include "race/hud/ActionInput.h"
#include "race/hud/DirectionInput.h"

namespace Veltharn::Run::UI {

COMPONENT(IngameUI)

void IngameUI::Init(Setting::IngameSetting* ingameSetting, std::function<void()> exitClicked) {
  _hud->Init(_actInput.get(), std::move(exitClicked),
             ingameSetting ? ingameSetting->randomBoxData.get() : nullptr);
}

void IngameUI::ResetUI() {
  _hud->ResetHud();
  _result->Hide();
  _resultLeaderboard->Hide();
  _itemButton1->ClearIcon();
  _itemButton2->ClearIcon();
  _hpGauge->ResetGauge();
  _actInput->ResetInput();
  _dirInput->ResetInput();
  _deadPopup->SetActive(false);
  // The item buttons stand in the world, outside the HUD, so the action input has to be told where
  // a touch on them lands.
  _actInput->RegisterItemBtnColliders(_itemButton1->_collider.get(), _itemButton2->_collider.get());
}

void IngameUI::ShowResult(Setting::IngameSetting* ingameSetting, int rank, bool win, int dist, int bonusScore,
                          const IngameActionCount* actionCount, const std::string& playData,
                          bool hasRestTimeOverElapsed, float restTimeOverElapsed, bool tutorialMode) {
  if (_result)
    _result->Show(ingameSetting, rank, win, dist, bonusScore, actionCount, playData, hasRestTimeOverElapsed,
                  restTimeOverElapsed, tutorialMode, _resultLeaderboard.get());
}

Setting::AttackLogData* IngameUI::MakeAttackLogData() {
  return _hud && _hud->_attackLogMngr ? _hud->_attackLogMngr->MakeData() : nullptr;
}

void IngameUI::DestroyHpBar(HpBar* hpBar) {
  // The bar is a slot of the HUD, so it is hidden and not deleted.
  if (hpBar) hpBar->Show(false);
}

void IngameUI::SetItemIcons(const Setting::RandomBoxData* iconData, int itemType1, bool isNew1, int itemType2,
                            bool isNew2) {
  // Without icon data both sprites are null, which hides the buttons in the world.
  const auto icon = [iconData](int type) {
    return iconData ? iconData->GetButtonIcon(static_cast<Setting::ItemType>(type)) : nullptr;
  };
  SetItemIcons(icon(itemType1), isNew1, icon(itemType2), isNew2);
}

void IngameUI::SetItemIcons(SpriteRef icon1, bool isNew1, SpriteRef icon2, bool isNew2) {
  _hud->SetItemIcons(icon1, isNew1, icon2, isNew2);
  _itemButton1->SetIcon(icon1);
  _itemButton2->SetIcon(icon2);
}

}  // namespace Veltharn::Run::UI
