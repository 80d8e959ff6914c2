/*
 * Draws the kind of a random team buff, finds the hit effect to show for a kind and registers the
 * effects.
 */
#include "race/setup/TeamBuffData.h"

#include "engine/App.h"
#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

TeamBuffData::RandomType TeamBuffData::SelectRandomType() const {
  if (!random) return RandomType::None;
  return static_cast<RandomType>(engine::App::Get().random.Range(1, static_cast<int>(RandomType::Size)));
}

Node* TeamBuffData::GetVisibleHitFx(RandomType type, bool onUserControl) const {
  const size_t kind = static_cast<size_t>(type);
  // Kind 0 uses hitFx; the others read randomHitFxs shifted by one, so Shield, 3, takes entry 2.
  // If the list is too short, the result is null.
  Node* fx = kind == 0 ? hitFx.get() : kind <= randomHitFxs.size() ? randomHitFxs[kind - 1].get() : nullptr;
  // An effect anchored to the screen centre is shown only if onUserControl is set.
  return fx && (onUserControl || !HasHitFxScreenAnchor(type, fx)) ? fx : nullptr;
}

bool TeamBuffData::HasHitFxScreenAnchor(RandomType type, Node* fx) const {
  const size_t kind = static_cast<size_t>(type);
  // The first answer for a kind is kept, whichever fx comes later, so the spawned-view handler has
  // to be set before.
  if (!_hitFxScreenAnchorChecked[kind]) {
    _hitFxScreenAnchorChecked[kind] = true;
    _hitFxScreenAnchor[kind] = TemplateRegister::instance().HasScreenCenterAnchor(fx);
  }
  return _hitFxScreenAnchor[kind];
}

void TeamBuffData::ReadTemplates() const {
  if (hitFx) TemplateRegister::instance().RegisterSpawnedView(hitFx.get());
  for (const Template& fx : randomHitFxs)
    if (fx) TemplateRegister::instance().RegisterSpawnedView(fx.get());
}

}  // namespace Veltharn::Run::Setting
