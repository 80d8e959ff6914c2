/*
 * Runs one object of the course from its spawn arguments until Clear gives them back. Set builds
 * the view first, because the object's data is part of the view and everything else is set up from
 * it. CountTimer advances movement and life, UpdateTrigger wakes the object when a hero enters its
 * area, and UpdateView shows the result. _summoned links these steps: life and the spawner stand
 * still until it is set. _viewRests records that the view needs no work, so steps that bring a
 * change have to reset it.
 */
#include "race/model/course/Mob.h"

#include "race/hud/IngameUI.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/HeroId.h"
#include "race/view/IngameView.h"
#include "race/view/MobView.h"

namespace Veltharn::Run::Model {

using AnimType = View::MobView::AnimType;

int Mob::ToMobType(const MobData* data) {
  if (!data) return MobTypeFlag_None;
  // Hit data changes the kind of obstacle: the mob gets ToEnemy in place of Obstacle, not both.
  // Unless the data marks it as an obstacle it gets neither.
  const int obstacle = data->hitEnemyData.hasHitEnemy ? MobTypeFlag_ToEnemy : MobTypeFlag_Obstacle;
  return (data->ground ? MobTypeFlag_Ground : 0) | (data->foothold ? MobTypeFlag_Foothold : 0) |
         (data->obstacle ? obstacle : 0) | (data->treasure ? MobTypeFlag_Treasure : 0);
}

void Mob::Set(SpawnMobArgs* args, const Setting::IngameSetting* ingameSetting) {
  // Mobs are set more than once, so the arguments, view and rects of the former use are given back
  // before new ones are taken.
  Clear();
  _spawnArgs = args;
  _makerId = args->makerId;
  // Must precede the lines below, as it sets _data. If no view can be made, _data stays null and
  // the mob has no type, life time, trigger area or spawner.
  MakeView();
  _mobType = ToMobType(_data);
  Node* viewTr = GetViewTr();
  _phy.Set(ingameSetting, _data, viewTr, args->pos.xy());
  if (_data) {
    _hasLifeTime = _data->hasLifeTime;
    _restLifeTime = _data->lifeTime;
    _hasTriggerArea = !_data->triggerArea.rects.empty();
    if (_hasTriggerArea)
      _triggerArea.Set(viewTr, GetPos(), &_data->triggerArea, Field::instance().tr(),
                       &ModelArgs::instance().rectPool);
    _spawner.Set(&_data->mobSpawningData);
    _spawner.StartSpawner();
  }
  // A mob without a maker belongs to no runner's side, so its history starts with the null team.
  _heroHitHistory.Init(_makerId ? _makerId->teamId() : HeroId::NullTeamId);
  if (args->absorberTr || args->absorberRootTr)
    SetBeingAbsorbed(args->absorberTr.get(), args->absorberRootTr.get());
}

void Mob::Clear() {
  // The member is emptied as the arguments are handed over, so a second Clear does not give them
  // back twice.
  if (_spawnArgs) ModelArgs::instance().spawnMob.DestroyArgs(std::exchange(_spawnArgs, nullptr));
  DestroyView();
  // The data lies inside the view that was just destroyed, so the pointer must not outlive it.
  _data = nullptr;
  _mobType = MobTypeFlag_None;
  _makerId = nullptr;
  _phy.Clear();
  _absorberTr = _absorberRootTr = nullptr;
  _destroyed = _hitFly = _beingAbsorbed = _onImmortal = _summoned = _viewRests = false;
  _hasLifeTime = _hasTriggerArea = false;
  // The rects go back to the same pool that Set took them from.
  _triggerArea.Clear(&ModelArgs::instance().rectPool);
  _spawner.Clear();
  _heroHitHistory.Clear();
}

// ------------------------------------------------------------------------------------------------- steps

bool Mob::CountTimer(float elapsedTime) {
  const bool moved = _phy.CountTimer(elapsedTime);
  if (moved) _viewRests = false;
  if (_hasTriggerArea) _triggerArea.UpdateRects(false);
  // Life starts with the summoning: a mob that still waits for its trigger does not age and spawns
  // nothing.
  if (_summoned && !IsDead()) CountLife(elapsedTime);
  return moved;
}

void Mob::CountLife(float elapsedTime) {
  _spawner.CountTimer(elapsedTime, true, nullptr);
  if (!_hasLifeTime) return;
  // Tested before the subtraction, so the end comes one step after the time runs out: a life of 1
  // with steps of 0.5 is destroyed in the third step.
  if (_restLifeTime <= 0)
    SetDestroyed();
  else
    _restLifeTime -= elapsedTime;
}

void Mob::UpdateTrigger(Setting::IHero* hero) {
  // A summoned mob is not tested again, so leaving the area does not undo the summoning; Clear
  // does.
  if (_summoned || !_hasTriggerArea || IsDead() || !hero) return;
  if (_data->triggerByFalling && !hero->IsOnFalling()) return;
  const VhRectSet* collider = hero->GetCollider();
  _summoned = collider && collider->DoesHit(&_triggerArea);
  if (_summoned) _viewRests = false;
}

void Mob::Split(SplitType splitType, Node* splitTemplate) {
  const Node *viewTr = GetViewTr(), *fieldTr = Field::instance().tr();
  if (splitType == SplitType::None || !splitTemplate || !_data || !viewTr || !fieldTr) return;
  // The split type picks a set of positions, and a type for which the data has no set splits into
  // nothing.
  const size_t index = Setting::MobSplitData::GetDataArrIndex(splitType);
  if (index >= _data->mobSplitDatas.size()) return;
  // The pose is read relative to the field and applied to each local position, so the pieces
  // follow the mob's own placement.
  const engine::Pose pose = Field::ReadPose(*viewTr, *fieldTr);
  for (const Vec3 localPos : _data->mobSplitDatas[index].localPosArr)
    ModelArgs::instance().spawnMob.Enqueue(splitTemplate, pose.Apply(localPos));
}

bool Mob::SetOnImmortal() {
  // Stays true once set, until Clear, even if it is asked again.
  _onImmortal = _onImmortal || (_data && _data->immortal);
  return _onImmortal;
}

void Mob::SetBeingAbsorbed(Node* absorberTr, Node* absorberRootTr) {
  _beingAbsorbed = true;
  _viewRests = false;
  _absorberTr = absorberTr;
  _absorberRootTr = absorberRootTr;
}

bool Mob::CanDamageToEnemy(Setting::IHero* hero) const {
  const HeroId* id = hero ? hero->GetId() : nullptr;
  if (!id || !_data || !_data->hitEnemyData.hasHitEnemy) return false;
  if (_data->hitEnemyData.ignoreAirUnit && hero->IsOnAir()) return false;
  // Just asks, without recording. DamageToEnemy does not look at the history or at ignoreAirUnit,
  // so this has to be asked first.
  return _heroHitHistory.CanAddHistory(id->teamId(), id->key());
}

void Mob::DamageToEnemy(Setting::IHero* hero) {
  const HeroId* id = hero ? hero->GetId() : nullptr;
  if (!id || !_data || !_data->hitEnemyData.hasHitEnemy) return;
  // Recorded under the hero's key, which is what CanDamageToEnemy looks up the next time.
  _heroHitHistory.AddHistory(id->key());
  hero->ApplyHitEnemyData(_data->hitEnemyData, _makerId);
}

// -------------------------------------------------------------------------------------------------- view

void Mob::MakeView() {
  View::MobView* view = View::IngameView::instance()->MakeMobView(_spawnArgs->viewTemplate.get());
  if (!view) return;
  _view = view;
  // Showing is left to the first UpdateView, which knows the position by then.
  _initView = false;
  view->data.SetItemType(_spawnArgs->itemType);
  // A pocket carries its index as its treasure value; other treasures keep the value from the
  // template.
  if (view->data.treasureType == MobData::TreasureType::Pocket)
    view->data.treasureValue = _spawnArgs->pocketIndex;
  _data = &view->data;
}

void Mob::DestroyView() {
  // The board object is switched off before the pointer is dropped, as nothing here could reach it
  // afterwards.
  if (_statusBoardObj) _statusBoardObj->SetOnBoard(false);
  _statusBoardObj = nullptr;
  if (_view) _view->DestroyView();
  _view = nullptr;
}

void Mob::MakeStatusBoardObj() {
  if (_spawnArgs->itemType != ItemType::Snowball) return;
  _statusBoardObj = UI::IngameUI::instance()->MakeStatusBoardMissile(View::StatusBoardMissileType::Snowball);
  if (_statusBoardObj) _statusBoardObj->SetOnBoard(true);
}

void Mob::UpdateView(float timeAfterLastPhyUpdate) {
  View::MobView* view = _view.get();
  if (!view) return;
  if (!_initView) {
    _initView = true;
    // Position and rotation are set before Show, so the view does not appear for a moment at a
    // place left from before.
    view->SetPos(Vec3(_phy.ConvertToViewPos(_spawnArgs->pos.xy()), _spawnArgs->pos.z));
    view->SetRot(_phy.GetRot());
    view->Show(true);
    view->ResetAnim();
    MakeStatusBoardObj();
    _viewStamp = 0;
  }
  PlaceView(*view, timeAfterLastPhyUpdate);
  view->SetAnim(AnimType::Die, _destroyed);
  view->SetAnim(AnimType::Summon, _summoned);
  view->SetAnim(AnimType::HitFly, _hitFly);
  // A destroyed mob is no longer drawn towards its absorber.
  if (_beingAbsorbed && !_destroyed) view->SetBeingAbsorbed(_absorberTr.get(), _absorberRootTr.get());
  view->UpdateView();
  if (_statusBoardObj) _statusBoardObj->SetRealPos_x(view->GetPos().x);
  // Decided last, from this update's results. A mob with a board object cannot rest, because its
  // position there is sent in each update.
  _viewRests = !_viewMoving && !_statusBoardObj && !IsCarriedOff() && view->CanRest();
}

// Most mobs stand still, and a race has many.
void Mob::PlaceView(View::MobView& view, float timeAfterLastPhyUpdate) {
  const bool moving = _phy.IsOnMove();
  // Skips a mob that stands still. _viewMoving brings one more placing after the motion ends, so
  // the view reaches the final position, and the stamp catches a collider whose node changed
  // without any motion.
  if (!moving && !_viewMoving && _phy.GetCollider()->GetNodeStamp() == _viewStamp) return;
  _viewMoving = moving;
  view.SetPos(_phy.ConvertToViewPos(_phy.GetPos(timeAfterLastPhyUpdate)));
  view.SetRot(_phy.GetRot());
  _viewStamp = _phy.GetCollider()->GetNodeStamp();
}

void Mob::UpdateViewWithField(float elapsedTime, float absorbSpeedScale) {
  if (IsCarriedOff() && _view) _view->UpdateViewWithField(elapsedTime, absorbSpeedScale);
}

Node* Mob::GetViewTr() const { return _view ? _view->GetTr() : nullptr; }

Vec3 Mob::GetViewPos() const {
  const Node *viewTr = GetViewTr(), *fieldTr = Field::instance().tr();
  // Without a view the physical position has to do. Past this line _data is set, since MakeView
  // sets both together.
  if (!viewTr) return GetPos();
  const Node* pivot = _data->rectColliders.pivot.get();
  // A pivot gives the position relative to the field; without one the view's local position is
  // used.
  return pivot && fieldTr ? Field::ReadPose(*pivot, *fieldTr).position : viewTr->localPosition();
}

}  // namespace Veltharn::Run::Model
