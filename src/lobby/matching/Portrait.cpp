#include "lobby/matching/Portrait.h"

#include "core/tables/DbHero.h"

namespace Veltharn::Outgame {

COMPONENT(Portrait)

void Portrait::Show(int heroId, const std::string& countryCode) {
  heroImage->SetSprite(UIHelper::GetHeroSprite(heroId));
  heroImage->node().SetAnchored(_tfData->GetPosition(heroId));
  heroImage->node().SetSize(_tfData->GetSizeDelta(heroId));
  heroFrame->SetSprite(UIHelper::GetCardFrame(DbHero::instance().GetGrade(heroId)));

  const Sprite flag = UIHelper::GetCountryIcon(countryCode);
  countryIconImage->SetSprite(flag);
  countryIconImage->node().SetActive(flag != nullptr);
  heroGroup->SetActive(true);
}

}  // namespace Veltharn::Outgame
