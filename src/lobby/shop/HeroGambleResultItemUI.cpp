/*
 * Paints one hero's gain from the id and amount its presenter holds. Level and token progress come
 * from the player's own hero if there is one, otherwise from the tables.
 */
#include "lobby/shop/HeroGambleResultItemUI.h"

#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"

namespace Veltharn::Outgame {

COMPONENT(HeroGambleResultItemUI)
COMPONENT(HeroGambleResultItemView)

void HeroGambleResultItemView::UpdateUI() {
  const int id = _presenter->HeroId(), amount = _presenter->Amount();
  const auto hero = Data().GetUserHero(id);
  const int grade = DbHero::instance().GetGrade(id);
  heroNameLabel->SetText(UIHelper::GetHeroName(id));
  heroLevelLabel->SetText(UIHelper::GetLevelText(hero ? hero->GetLevel() : 1));
  countLabel->SetText(UIHelper::GetGainAmountText(amount));
  heroImage->SetSprite(UIHelper::GetHeroSprite(id));
  heroTokenImage->SetSprite(UIHelper::GetHeroTokenSprite(grade));
  // A hero the player doesn't own is shown as level 1, with the gain itself as progress: 15 pieces
  // read as 15 of what level 1 costs at this grade.
  levelGauge->Set(hero ? hero->GetCurrentToken() : amount,
                  hero ? hero->GetCurrentLevelUpToken() : DbHeroLv::instance().GetToken(1, grade));
  arrowObject->SetActive(false);
}

}  // namespace Veltharn::Outgame
