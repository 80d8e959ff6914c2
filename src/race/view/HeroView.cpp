/*
 * Turns what the race pushes in into what is seen and heard of one runner. Hits, skills and heals
 * only raise flags, which UpdateView uses up once per frame on whichever of the two rigs is
 * current. Zone handlers and the anchor controller are made once and survive pooling, so InitView
 * resets the rest for a new race, while SetOwner hands each new owner on to rigs, anchors and
 * handlers.
 */
#include "race/view/HeroView.h"

#include "engine/App.h"
#include "engine/Audio.h"
#include "race/setup/GlobalHandler.h"
#include "race/view/ZoneSwitch.h"

namespace Veltharn::Run::View {

COMPONENT(HeroView)

using Setting::TargetingData;
using MissileType = TargetingData::MissileType;

// ------------------------------------------------------------------------------------------------ life

void HeroView::OnCreate() {
  if (!_anchorCtrl) _anchorCtrl.emplace(node());
  // Passes on an owner that was set before the anchor controller existed. With no owner yet, this
  // switches the sounds off.
  SetOwner(_ownerId.get());
}

void HeroView::InitView() {
  // Starts from the second form so that the toggle in ChangeAnim lands on the first, with both
  // change effects hidden. Without a second rig this stores null, which GetAnim replaces with the
  // first.
  _curAnim = anim2;
  ChangeAnim(false);
  _showHit = _showSkill = _showHeal = _showRevival = false;
  _missileTargetCount = 0;
  ShowRevivalFx(false);
  ShowHealFx(false);
  MakeZoneHandler(_skillZoneHandler, data.GetSkillZoneDataSet());
  MakeZoneHandler(_alwaysOnZoneHandler, data.alwaysOnZoneDataSet.get());
}

void HeroView::SetLane(int lane) {
  _stand->SetLocalPosition(_laneStep * static_cast<float>(lane));
  // Lane 2 with a step of -40 starts at x = -80, a gap that UpdateView closes in about 1.3
  // seconds.
  _behind_x = _stand->localPosition().x;
  // The sprites are swapped once per view, since a pooled one keeps them; a second pass would look
  // for names ending in "_pale_pale". Lane 0 returns before the flag is touched.
  if (lane == 0 || std::exchange(_pale, true)) return;
  for (engine::SpriteView* part : _stand->Collect<engine::SpriteView>(true)) {
    const std::string name = part->sprite ? part->sprite->name + "_pale" : "";
    if (engine::TheMachine().HasSprite(name)) part->sprite = engine::TheMachine().FindSprite(name);
  }
}

void HeroView::MakeZoneHandler(ZoneHandler& handler, const Setting::ZoneDataSet* zoneDataSet) {
  // A view reused from the pool keeps the handler it has. A null data set means that there is no
  // such zone.
  if (handler || !zoneDataSet) return;
  handler = Setting::GlobalHandler::instance().MakeZoneHandler(zoneDataSet);
  if (handler) handler->SetOwner(_ownerId.get());
}

void HeroView::SetOwner(HeroId* ownerId) {
  _ownerId = ownerId;
  MakeAnimObjWorldCtrl();
  // Six runners would make a din: only the player's is heard.
  for (engine::AudioSource* sound : node().Collect<engine::AudioSource>(true))
    sound->SetEnabled(ownerId && ownerId->onUserControl());
  if (_anchorCtrl) _anchorCtrl->SetOwner(ownerId);
  if (_skillZoneHandler) _skillZoneHandler->SetOwner(ownerId);
  if (_alwaysOnZoneHandler) _alwaysOnZoneHandler->SetOwner(ownerId);
}

void HeroView::MakeAnimObjWorldCtrl() {
  if (anim) anim->SetOwner(_ownerId.get());
  if (anim2) anim2->SetOwner(_ownerId.get());
}

void HeroView::DestroyView() {
  ShowAlwaysOnZone(false);
  ScenePooler<HeroView>::Pooling(this);
}

// ------------------------------------------------------------------------------------------- animation

bool HeroView::ChangeAnim(bool withFx) {
  if (!anim || !anim2) return false;
  const bool toAnim2 = GetAnim() == anim;
  _curAnim = toAnim2 ? anim2 : anim;
  // One effect is hidden as the other is shown, so they never overlap. With `withFx` false both
  // are hidden.
  HeroAnim::ShowObj(_toAnim2Fx, toAnim2 && withFx);
  HeroAnim::ShowObj(_toAnimFx, !toAnim2 && withFx);
  anim->node().SetActive(!toAnim2);
  anim2->node().SetActive(toAnim2);
  return true;
}

void HeroView::SetScale(Vec2 scale) {
  HeroAnim* rig = GetAnim().get();
  if (!rig) return;
  // The rig gets its scale node at the first call only: the collider's pivot, or the view's own
  // node where there is none.
  if (!rig->HasScaleTr()) rig->SetScaleTr(OrRoot(data.rectColliders.pivot));
  rig->SetScale(scale);
}

void HeroView::ResetAnim() {
  HeroAnim* rig = GetAnim().get();
  if (!rig) return;
  rig->ResetAnim();
  rig->ResetAnimSpeed();
}

void HeroView::SetAnimSpeed(float speed) {
  if (HeroAnim* rig = GetAnim().get()) rig->SetAnimSpeed(speed);
}

void HeroView::UpdateView(bool isDead) {
  constexpr float ClosingSpeed = 60;
  if (_behind_x < 0) {
    // Runs on unscaled time, so slow motion does not hold up the closing. The cap at 0 keeps a
    // long frame from carrying him past his lane.
    _behind_x = std::min(_behind_x + ClosingSpeed * engine::App::Get().time.unscaledDelta, 0.0f);
    _stand->SetLocalPosition(Vec2{_behind_x, _stand->localPosition().y});
  }
  constexpr float Margin = 5;  // slopes, and heights that a recording has rounded
  // With the ground at 0, a height of -4 still counts as on the course and -6 as below it.
  const bool below = GetPos().y < _ground_y - Margin;
  // Written only when side and z disagree. The node's own z is taken off, so that both together
  // give `_behindGround_z`.
  if (const Vec3 stand = _stand->localPosition(); below != (stand.z != 0))
    _stand->SetLocalPosition(Vec3(stand.xy(), below ? _behindGround_z - node().localPosition().z : 0));
  // The flag is taken before `isDead` is looked at, so a request made while dead is dropped and
  // not kept for later. Without a new request the next update switches the state off again.
  SetAnim(AnimType::Hit, std::exchange(_showHit, false) && !isDead);
  SetAnim(AnimType::Skill, std::exchange(_showSkill, false) && !isDead);
  HeroAnim* rig = GetAnim().get();
  if (!rig) return;
  rig->UpdateAnim();
  if (std::exchange(_showHeal, false)) {  // from its beginning
    ShowHealFx(false);
    ShowHealFx(true);
  }
  rig->ShowMissileTargetFx(HasMissileTargetCount());
}

void HeroView::ShowRevivalFx() {
  // Further calls do nothing until InitView clears the flag, so the effect is not restarted while
  // it plays.
  if (!std::exchange(_showRevival, true)) ShowRevivalFx(true);
}

void HeroView::UpdateAnchors() {
  if (_anchorCtrl) _anchorCtrl->UpdateView();
}

// ----------------------------------------------------------------------------------------------- zones

void HeroView::ShowSkillZone(bool onOff) {
  if (ShowZones(data.GetSkillZoneDataSet(), onOff, _ownerId.get()) && _anchorCtrl)
    _anchorCtrl->ResetAnchors();
}

void HeroView::ShowAlwaysOnZone(bool onOff) {
  ShowZones(data.alwaysOnZoneDataSet.get(), onOff, _ownerId.get());
}

void HeroView::CountZoneTimer() {
  if (_skillZoneHandler) _skillZoneHandler->CountTimer();
  if (_alwaysOnZoneHandler) _alwaysOnZoneHandler->CountTimer();
}

// -------------------------------------------------------------------------------------------- missiles

Node* HeroView::GetMissileStartPosTr(const TargetingData& targetingData) const {
  if (targetingData.missileNoMove) return nullptr;
  switch (targetingData.missileType) {
    case MissileType::UFO:
      return OrRoot(ufoLaunchAnchor);
    case MissileType::Missile:
      return OrRoot(missileLaunchAnchor);
    default:
      return GetTr();
  }
}

Node* HeroView::GetMissileEndPosTr(const TargetingData& targetingData, bool setAsTargeted) {
  switch (targetingData.missileType) {
    case MissileType::UFO:
      return OrRoot(ufoHitAnchor);
    case MissileType::Thunderbolt:
      return OrRoot(thunderboltAnchor);
    case MissileType::Missile:
      // Only this type is counted, and only on request, so a caller that merely asks for the place
      // leaves the count alone. Each counted missile needs a DecMissileTargetCount later, or the
      // target effect in UpdateView stays on.
      if (setAsTargeted) ++_missileTargetCount;
      return OrRoot(missileHitAnchor);
    default:
      return GetTr();
  }
}

}  // namespace Veltharn::Run::View
