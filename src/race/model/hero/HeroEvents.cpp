// What a runner starts, and when it may.
#include "race/hud/IngameUI.h"
#include "race/model/course/TutoHandler.h"
#include "race/model/hero/Hero.h"
#include "race/setup/GlobalHandler.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;
using Setting::ItemType;
using TreasureType = Setting::MobData::TreasureType;

// --- raising

bool Hero::AddEvent(EventQ& q, int eventType, bool tryUseShield) {
  // Tests whether the event could start now and queues it in q, except jump and dash, which go to
  // _jumpDashQ. False means that it was refused or that the shield took the hit.
  switch (eventType) {
    // Needs no test: IsAlive is false until this very event has set _moveStarted, so a test would
    // block the start for good.
    case HeroEventType::Start:
      break;
    case HeroEventType::Reposition:
      if (!CanStartNewEvent() || IsOnRepositioning()) return false;
      break;
    case HeroEventType::Jump:
      // A jump is refused while a dash is waiting that has not begun, unless jumps may cancel
      // dashes. Once the dash runs, the jump is accepted and waits in the queue.
      if (!CanStartGoodEvent() || !(IsOnDash() || !_jumpDashQ.HasDash() || CanJumpCancelDash())) return false;
      _jumpDashQ.SetJump();
      return true;
    case HeroEventType::Dash:
      if (!CanStartGoodEvent() || IsOnBooster()) return false;
      _jumpDashQ.SetDash();
      return true;
    case HeroEventType::Booster:
    case HeroEventType::Supersizing:
    case HeroEventType::Wing:
    case HeroEventType::Siren:
    case HeroEventType::Skill:
    case HeroEventType::Change:
    case HeroEventType::Inven1:
    case HeroEventType::Inven2:
      if (!CanStartGoodEvent()) return false;
      break;
    case HeroEventType::Airborne:
    case HeroEventType::Shock:
    case HeroEventType::Freeze:
    case HeroEventType::Slow:
      // Invincibility is asked first, so an invincible runner does not call on his shield.
      // StartEvent does not ask the shield again, so one hit meets it once.
      if (!CanStartBadEvent() || IsInvincible()) return false;
      if (tryUseShield && _shield.TryCancelDamage()) return false;
      break;
    default:
      // In-race items need a living runner and nothing more, so they also start while he is stuck,
      // airborne or repositioning. None ends here as refused.
      if (eventType < HeroEventType::ItemMin || !CanStartNewEvent()) return false;
  }
  q.push_back(eventType);
  return true;
}

void Hero::AddButtonInput(int btnType) {
  switch (btnType) {
    case IngameBtnType::Jump:
      AddEvent(_btnInputQ, HeroEventType::Jump, false);
      break;
    case IngameBtnType::Dash:
      if (!AddEvent(_btnInputQ, HeroEventType::Dash, false)) ShowCannotDashWarning(true);
      break;
    case IngameBtnType::Booster:
    case IngameBtnType::Supersizing:
    case IngameBtnType::Wing:
    case IngameBtnType::Siren:
      // Relies on the buttons having the same order as the events: Wing, two after Booster, gives
      // 5 + 2 = 7, which is HeroEventType::Wing.
      AddEvent(_btnInputQ, btnType - IngameBtnType::Booster + HeroEventType::Booster, false);
      break;
    case IngameBtnType::Airborne:
    case IngameBtnType::Shock:
    case IngameBtnType::Freeze:
    case IngameBtnType::Slow:
      // Unlike the helpful effects, these count as hits, so the shield may take them.
      AddEvent(_btnInputQ, btnType - IngameBtnType::Airborne + HeroEventType::Airborne, true);
      break;
    case IngameBtnType::Shield:
      AddShield(1);
      break;
    case IngameBtnType::Change:
      AddEvent(_btnInputQ, HeroEventType::Change, false);
      break;
    case IngameBtnType::Skill:
      AddEvent(_btnInputQ, HeroEventType::Skill, false);
      break;
    case IngameBtnType::Inven1:
      AddEvent(_btnInputQ, HeroEventType::Inven1, false);
      break;
    case IngameBtnType::Inven2:
      AddEvent(_btnInputQ, HeroEventType::Inven2, false);
      break;
    case IngameBtnType::BigDamage:
      TakeBigDamage();
      break;
    case IngameBtnType::Missile1:
    case IngameBtnType::Missile2:
    case IngameBtnType::Thunderbolt:
    case IngameBtnType::Snowball:
    case IngameBtnType::UFO: {
      // Goes from button to item type by offset, then to an event number, so the five buttons and
      // item types must share one order.
      const int itemType = btnType - IngameBtnType::Missile1 + static_cast<int>(ItemType::Missile1);
      AddEvent(_btnInputQ, GetRandomBoxItemEventType(itemType), false);
      break;
    }
    case IngameBtnType::GetRandomBox:
      AddRandomItem();
      break;
    default:
      if (btnType >= IngameBtnType::Item0 && btnType <= IngameBtnType::Item9)
        AddEvent(_btnInputQ, GetItemEventType(btnType - IngameBtnType::Item0), false);
  }
}

void Hero::AddUseRandomBoxItem(ItemType type) {
  AddEvent(_btnInputQ, GetRandomBoxItemEventType(static_cast<int>(type)), true);
}

// Booster to Siren map to their own events by offset. The others are in-race items whose index
// comes from the item data: an index of 12 becomes event 112. An unknown type or missing item data
// gives None.
int Hero::GetRandomBoxItemEventType(int randomBoxItemType) const {
  const auto type = static_cast<ItemType>(randomBoxItemType);
  if (type >= ItemType::Booster && type <= ItemType::Siren)
    return randomBoxItemType - static_cast<int>(ItemType::Booster) + HeroEventType::Booster;
  const auto* items = _ingameSetting ? _ingameSetting->itemDataSet.get() : nullptr;
  if (!items) return HeroEventType::None;
  switch (type) {
    case ItemType::Missile1:
      return GetItemEventType(items->missile1ItemIndex);
    case ItemType::Missile2:
      return GetItemEventType(items->missile2ItemIndex);
    case ItemType::Thunderbolt:
      return GetItemEventType(items->thunderboltItemIndex);
    case ItemType::Snowball:
      return GetItemEventType(items->snowballItemIndex);
    case ItemType::UFO:
      return GetItemEventType(items->ufoItemIndex);
    default:
      return HeroEventType::None;
  }
}

// The type decides what value means: an in-race item index, an amount of hp or a pocket. The
// effects ignore it. Items and effects are queued for the next AI step, the rest takes effect at
// once.
void Hero::HandleTreasure(TreasureType type, int value) {
  switch (type) {
    case TreasureType::None:
      break;
    case TreasureType::Item:
      AddEvent(GetItemEventType(value));
      break;
    case TreasureType::HpPortion:
    case TreasureType::CurePortion:
      AddHp(value);
      break;
    case TreasureType::Booster:
    case TreasureType::Supersizing:
    case TreasureType::Wing:
    case TreasureType::Siren:
      AddEvent(static_cast<int>(type) - static_cast<int>(TreasureType::Booster) + HeroEventType::Booster);
      break;
    case TreasureType::RandomBox:
      AddRandomItem();
      break;
    case TreasureType::Pocket:
      GlobalHandler::instance().SetPocketObtained(value);
      break;
  }
}

void Hero::AddRandomItem() {
  if (!IsDead()) _inven.AddRandomItem();
}

void Hero::AddShield(int count) {
  if (!IsDead()) _shield.AddShield(count);
}

// --- starting

void Hero::StartEvents() {
  if (IsDead()) {
    _eventQ.clear();
    _btnInputQ.clear();
    return;
  }
  // Game events start before button input, so a hit queued there can make the input's second test
  // fail.
  StartEvents(_eventQ);
  StartEvents(_btnInputQ);

  // A waiting dash goes before a waiting jump. Returning early keeps the request until the running
  // dash is over; otherwise the queue is emptied below, whether the start succeeded or not.
  if (_jumpDashQ.HasDash()) {
    if (IsOnDash()) return;
    StartEvent(HeroEventType::Dash, false);
  } else if (_jumpDashQ.HasJump()) {
    if (IsOnDash() && !CanJumpCancelDash()) return;
    if (CanStartGoodEvent()) StartJump();
  }
  _jumpDashQ.Clear();
}

void Hero::StartEvents(EventQ& q) {
  // What an event raises itself waits for the next step.
  const size_t count = q.size();
  // Goes by index because StartEvent may append to q and move its storage. If one of three events
  // raises another, the first three are erased and the new one remains.
  for (size_t i = 0; i < count; ++i) StartEvent(q[i], false);
  q.erase(q.begin(), q.begin() + static_cast<ptrdiff_t>(count));
}

bool Hero::StartEvent(int eventType, bool fromUseInvenItem) {
  switch (eventType) {
    case HeroEventType::None:
      // Counts as started, which lets UseInvenItem empty a slot whose item maps to no event.
      return true;
    case HeroEventType::Start:
      StartPlay();
      return true;
    case HeroEventType::Reposition:
      // Tested again because the event may be queued twice before it starts; the second one must
      // not restart the wait.
      if (!CanStartNewEvent() || IsOnRepositioning()) return false;
      StartReposition();
      return true;
    case HeroEventType::Jump:
      return CanStartGoodEvent() && StartJump();
    case HeroEventType::Dash: {
      const bool started = CanStartGoodEvent() && !IsOnBooster() && StartDash();
      // The result drives the warning both ways: a dash that starts also switches off an earlier
      // warning.
      ShowCannotDashWarning(!started);
      return started;
    }
    case HeroEventType::Booster:
      if (!CanStartGoodEvent()) return false;
      _booster.Start();
      // The booster replaces a running dash, and with it a skill tied to that dash.
      StopDash();
      return true;
    case HeroEventType::Supersizing:
    case HeroEventType::Wing:
    case HeroEventType::Siren:
      // The event number picks the effect: Wing is 7 - 5 = 2, the third entry. A new effect has to
      // take the same place in both orders.
      return CanStartGoodEvent() && _goodEffects[eventType - HeroEventType::Booster]->Start();
    case HeroEventType::Airborne:
      return CanStartBadEvent() && StartAirborne();
    case HeroEventType::Shock:
      return CanStartBadEvent() && StartBadEffect(_shock);
    case HeroEventType::Freeze:
      return CanStartBadEvent() && StartBadEffect(_freeze);
    case HeroEventType::Slow:
      return CanStartBadEvent() && StartBadEffect(_slow);
    case HeroEventType::Skill:
      return CanStartGoodEvent() && StartSkill();
    case HeroEventType::Change:
      if (!CanStartGoodEvent()) return false;
      _onChange = !_onChange;
      return true;
    case HeroEventType::Inven1:
    case HeroEventType::Inven2:
      // UseInvenItem calls StartEvent itself, so the flag keeps one inventory event from leading
      // to another.
      if (fromUseInvenItem || !CanStartGoodEvent()) return false;
      UseInvenItem(eventType - HeroEventType::Inven1);
      return true;
    default:
      if (!CanStartNewEvent()) return false;
      if (eventType >= HeroEventType::ItemMin) StartItem(eventType - HeroEventType::ItemMin);
      return true;
  }
}

bool Hero::StartJump() {
  // Fall and dash end only after the jump has been accepted, so a refused jump leaves them as they
  // are.
  if (!_jump.StartJump(IsOnSupersizing() ? _supersizing.GetJumpInitSpeedScale_y() : 1)) return false;
  _freefall.StopFreefall();
  StopDash();
  _playSummary.IncJumpCount();
  return true;
}

bool Hero::StartDash() {
  // Both have to agree, and a refusal changes neither fall nor jump. The result of StartSkill is
  // ignored below: the dash goes on even where its skill may not start.
  if (!_dash.UseDash() || !_dash.StartDash()) return false;
  _freefall.StopFreefall();
  _jump.StopJump(false);
  if (DoesSkillWithDash()) StartSkill();
  _playSummary.IncDashCount();
  return true;
}

// Ends a skill tied to the dash as well, which is why jump, booster and repositioning come through
// here instead of calling _dash directly.
void Hero::StopDash() {
  _dash.StopDash();
  if (DoesSkillWithDash()) _skill.StopSkill();
}

bool Hero::StartSkill() {
  if (TutoHandler::instance().IsTutorialOn()) return false;
  // A skill with a trigger area waits for an enemy inside it. CheckCool calls again in each AI
  // step while the skill is ready, so it starts once one comes near.
  if (_phy.HasSkillTriggerArea() &&
      !GlobalHandler::instance().HasEnemyInRange(&_id, _phy.GetSkillTriggerArea()))
    return false;
  _skill.StartSkill(this);
  ShowSkill();
  return true;
}

bool Hero::StartAirborne() {
  // Hits no longer take hold once the final score stands; StartBadEffect keeps the same rule.
  if (HasFinalScore()) return false;
  _airborne.StartAirborne();
  _freefall.StopFreefall();
  _jump.StopJump(true);
  // A knock-up takes the place of shock, freeze and slow, so that they do not go on beside it.
  _shock.Stop();
  _freeze.Stop();
  _slow.Stop();
  _speedLevel.ResetLevel();
  return true;
}

bool Hero::StartBadEffect(TimedEffect& effect) {
  if (HasFinalScore()) return false;
  effect.Start();
  _speedLevel.ResetLevel();
  return true;
}

void Hero::StartItem(int itemIndex) {
  _itemCtrl.StartItem(itemIndex, this);
  // Equipped items, treasures and buttons meet here, so one line records their starts, in user
  // runs only, since _dataWriterOn is set for no one else.
  if (_dataWriterOn) _dataWriter.WriteItem(itemIndex, true);
}

void Hero::StopSkillAndItem() {
  _skill.StopSkill();
  _itemCtrl.StopAllItems();
}

// A refused item stays in its slot.
void Hero::UseInvenItem(int slotNumber) {
  if (TutoHandler::instance().CannotUseInven()) return;
  const int eventType = GetRandomBoxItemEventType(_inven.GetItem(slotNumber));
  // Started before it is popped, so that a refusal leaves the slot full. A slot that maps to None
  // is emptied but not counted as a use.
  if (!StartEvent(eventType, true)) return;
  _inven.PopItem(slotNumber);
  if (eventType != HeroEventType::None) _playSummary.IncRandomBoxUseCount();
}

void Hero::TakeBigDamage() {
  // Takes effect at once instead of passing through a queue, so the two tests that AddEvent makes
  // for hits are made here.
  if (IsInvincible() || _shield.TryCancelDamage()) return;
  _stat.Damage(20000);
  SetBackByHit();
}

void Hero::ShowCannotDashWarning(bool onOff) {
  // Opponents start their dashes through the same code and must not touch the user's HUD.
  if (IsOnUserControl()) UI::IngameUI::instance()->ShowCannotDashWarning(onOff);
}

// Skills and equipped items start by themselves whenever they are ready.
void Hero::CheckCool() {
  if (!CanStartNewEvent()) return;
  // A ready skill also needs a runner who is neither stuck, airborne nor repositioning; items
  // below do not. A replay gets this far only for a skill that waits for enemies.
  if (!IsSkillRecorded() && !IsOnSkill() && _skill.IsCoolEnd() && CanStartGoodEvent()) StartSkill();
  if (_hasRecordedData) return;
  const auto& items = _itemCtrl.GetItems();
  // Entries may be null. Items are started directly, not queued, because UpdateAI has already
  // emptied the queues for this step.
  for (size_t i = 0; i < items.size(); ++i)
    if (items[i] && !items[i]->IsOnItem() && items[i]->IsCoolEnd())
      StartEvent(GetItemEventType(static_cast<int>(i)), false);
}

}  // namespace Veltharn::Run::Model
