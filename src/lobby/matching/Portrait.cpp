/*
 * Draws one runner and lets him pop in when he is new. Show fills the picture, frame and flag
 * before it reveals the group; Arrive puts a short scale tween in front and leaves the rest to
 * Show.
 */
#include "lobby/matching/Portrait.h"

#include "core/tables/DbHero.h"
#include "engine/Tween.h"

namespace Veltharn::Outgame {

COMPONENT(Portrait)

void Portrait::Show(int heroId, const std::string& countryCode) {
  heroImage->SetSprite(UIHelper::GetHeroSprite(heroId));
  // Place and size are looked up per hero, so they have to change together with the sprite.
  heroImage->node().SetAnchored(_tfData->GetPosition(heroId));
  heroImage->node().SetSize(_tfData->GetSizeDelta(heroId));
  heroFrame->SetSprite(UIHelper::GetCardFrame(DbHero::instance().GetGrade(heroId)));
  ShowSprite(countryIconImage, UIHelper::GetCountryIcon(countryCode));
  heroGroup->SetActive(true);
}

void Portrait::Arrive(int heroId, const std::string& countryCode) {
  // Tested before Show, which activates the group; afterwards nobody would count as new.
  if (!heroGroup->activeSelf())
    engine::ScaleTo(heroGroup, Vec2{1, 1}, 0.22f)
        .From(engine::Vec3{0.8f, 0.8f, 1})
        .SetEase(engine::Ease::OutBack);
  Show(heroId, countryCode);
}

}  // namespace Veltharn::Outgame
