// What the player sees of a runner, and the results that the ranking reads.
#include "race/hud/IngameUI.h"
#include "race/model/course/TutoHandler.h"
#include "race/model/hero/Hero.h"
#include "race/view/HeroView.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Model {

using AnimType = View::HeroView::AnimType;
using UI::IngameUI;

// Does nothing without spawn arguments, and makes the bar and the board piece only once there is a
// view. The code below relies on that: a board piece implies a view.
void Hero::MakeView(const Setting::HeroLevelData& levelData) {
  if (!_spawnArgs) return;
  const auto& views = View::IngameView::instance();
  Node* viewTemplate = _spawnArgs->viewTemplate.get();
  const bool userControl = _spawnArgs->onUserControl;
  _view = userControl ? views->MakeHeroView(viewTemplate) : views->MakeVillainView(viewTemplate);
  // Clearing _initView makes the next UpdateView place the new view outright. With _showChanged
  // cleared too, a runner who is already changed gets the switch of animation at the first push.
  _showChanged = _initView = false;
  if (!_view) return;
  _view->InitView();
  // Lane 0 is kept for the user. The others are shifted by one, so playDataIndex 0 goes to lane 1
  // and index 3 to lane 4.
  _view->SetLane(userControl ? 0 : _spawnArgs->playDataIndex + 1);

  const auto& ui = IngameUI::instance();
  const int index = _spawnArgs->playDataIndex, heroId = levelData.GetHeroId();
  const bool friendly = _spawnArgs->teamId == HeroId::UserControlledTeamId;
  // When the tutorial turns the head bar off, no bar is made here, so each later use has to check
  // _hpBar.
  if (!TutoHandler::instance().IsHeadHpBarOff())
    _hpBar = userControl ? ui->MakeMyHpBar()
             : friendly  ? ui->MakeFriendHpBar(index)
                         : ui->MakeEnemyHpBar(index);
  _boardPiece = userControl ? ui->MakeMyStatusBoardPiece(heroId)
                : friendly  ? ui->MakeFriendStatusBoardPiece(index, heroId)
                            : ui->MakeEnemyStatusBoardPiece(index, heroId);
  if (_hpBar) {
    // Without an anchor node of its own, the view's main node carries the bar.
    _hpBar->SetAnchor(_view->hpBarAchor ? _view->hpBarAchor.get() : GetViewTr());
    _hpBar->SetCountry(levelData.GetCountry());
  }
  if (_boardPiece) _boardPiece->SetOnBoard(true);
}

// Each pointer is checked and then nulled, so a second call does nothing. The bar lets go of its
// anchor before the view is destroyed, because that anchor belongs to the view.
void Hero::DestroyView() {
  if (_boardPiece) _boardPiece->SetOnBoard(false);
  _boardPiece = nullptr;
  if (_hpBar) {
    _hpBar->Show(false);
    _hpBar->SetAnchor(nullptr);
    IngameUI::instance()->DestroyHpBar(_hpBar.get());
  }
  _hpBar = nullptr;
  if (_view) {
    _view->SetOwner(nullptr);
    _view->DestroyView();
  }
  _view = nullptr;
}

// Runs per frame, between physics steps. Before the runner starts to move, only the first
// placement happens, so it can be seen waiting; the rest begins with _moveStarted.
void Hero::UpdateView(float, float unscaledElapsedTime, float timeAfterLastPhyUpdate,
                      float unscaledTimeAfterLastPhyUpdate) {
  if (_view && !_initView) PlaceView(*_view, timeAfterLastPhyUpdate);
  if (!_moveStarted) return;
  if (_view) PushView(*_view, timeAfterLastPhyUpdate);

  // Three things of the race itself go by frames: charges, and the ends of what the view plays.
  if (!IsDead() && !_hasRecordedData && !IsOnRepositioning()) _dash.UpdateCharger(unscaledElapsedTime);
  _airborne.UpdateView();
  _skill.UpdateView();
  _itemCtrl.UpdateView(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate);

  // The bar, the board and the HUD come after the dash and the skill have been updated, so they
  // show the charges of this frame.
  if (_hpBar) PushHpBar(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate);
  if (_boardPiece) PushBoardPiece();
  if (IsOnUserControl()) PushHud();
}

// Reads _spawnArgs unchecked, which relies on MakeView making no view without them. The spawn
// depth is handed over here; PushView sends just the converted position.
void Hero::PlaceView(View::HeroView& view, float timeAfterLastPhyUpdate) {
  _lastViewPos = _phy.GetPos();
  view.SetPos(engine::Vec3(_phy.ConvertToViewPos(_lastViewPos), _spawnArgs->pos.z));
  view.SetRot(_phy.GetRot());
  // The mark is cleared along with sending the scale, so the next push does not send the same
  // scale again.
  _scaler.ClearScaleDirty();
  view.SetScale(_scaler.GetScale(timeAfterLastPhyUpdate, false));
  view.Show(true);
  view.ShowAlwaysOnZone(true);
  view.ResetAnim();
  _initView = true;
}

// Brings the view in line with the runner's present state. Effects are switched on or off in every
// call, so none has to be ended elsewhere.
void Hero::PushView(View::HeroView& view, float timeAfterLastPhyUpdate) {
  const bool alive = !IsDead(), repositioning = IsOnRepositioning();
  // True just in the frame where a change begins or ends, since the flag is flipped at once to
  // match.
  const bool changed = IsOnChange() != _showChanged;
  if (changed) {
    _showChanged = !_showChanged;
    if (view.ChangeAnim(true)) {
      view.ResetAnim();
      // _lastViewPos still holds the position last shown, because it is renewed further down.
      // Moving this call below that line would give the collider another position.
      _phy.ChangeCollider(_lastViewPos);
    }
  }
  view.Show(!repositioning);
  view.ShowAlwaysOnZone(!repositioning);

  _lastViewPos = _phy.GetPos(timeAfterLastPhyUpdate);
  view.SetPos(_phy.ConvertToViewPos(_lastViewPos));
  view.SetRot(_phy.GetRot());
  // The scale is sent when it may differ from the one shown: after a change, when marked dirty, or
  // while it is still moving.
  if (changed || _scaler.IsScaleDirty() || _scaler.HasScaleSpeed()) {
    _scaler.ClearScaleDirty();
    view.SetScale(_scaler.GetScale(timeAfterLastPhyUpdate, false));
  }

  if (repositioning || !alive) view.ClearMissileTargetCount();
  // During repositioning the view is hidden and its animation flags keep their last values. Die
  // and Air do not depend on being alive, so a runner who dies in the air keeps both.
  if (!repositioning) {
    view.SetAnim(AnimType::Die, !alive);
    view.SetAnim(AnimType::Air, IsOnAir());
    view.SetAnim(AnimType::Jump, alive && IsOnJump());
    view.SetAnim(AnimType::Jump2, alive && IsOnJump2());
    view.SetAnim(AnimType::Dash, alive && IsOnDash());
    view.SetAnim(AnimType::Run, alive && IsOnBooster());
    view.SetAnim(AnimType::Airborne, alive && IsOnAirborne());
  }
  view.UpdateView(!alive);
  // Repeats in each frame for as long as IsRevived holds, not just once at the revival.
  if (alive && _stat.IsRevived()) view.ShowRevivalFx();

  view.ShowBoosterFx(alive && IsOnBooster());
  view.ShowSupersizingFx(alive && IsOnSupersizing());
  view.ShowWingFx(alive && IsOnWing());
  view.ShowSirenFx(alive && IsOnSiren());
  view.ShowShockFx(alive && IsOnShock());
  view.ShowFreezeFx(alive && IsOnFreeze());
  view.ShowSlowFx(alive && IsOnSlow());
  view.ShowShieldFx(alive && IsOnShield());
  const BuffSet* speedBuffs = _buffCtrl.GetBuffSet(Setting::BuffType::Speed, false);
  // Multiply and add are taken together against the neutral 1: 1.2 and 0.1 leave 0.3 and show the
  // effect, 1 and 0 leave nothing, and a slowdown such as 0.8 and 0 gives a negative value.
  const bool buffedUp =
      speedBuffs && speedBuffs->GetMultiply() + speedBuffs->GetAdd() - 1 > engine::Tolerance;
  view.ShowSpeedUpFx(alive && (IsOnWing() || IsOnSiren() || buffedUp));
  // Blinking marks protection that has no other sign; dash, booster, supersizing and skills are
  // left out.
  view.ShowBlink(alive && _invincibility.IsInvincible() && !IsOnDash() && !IsOnBooster() &&
                 !IsOnSupersizing() && !IsOnSkill());
  view.ShowOnDown(alive && (IsOnFreefall() || IsOnJumpDown()));
  // A stuck runner's animation stands still, except when it is airborne or being repositioned.
  view.SetAnimSpeed(IsStuck() && !IsOnAirborne() && !repositioning ? 0 : 1);
}

// For a dead runner the bar is hidden and the values are left as they were.
void Hero::PushHpBar(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate) {
  UI::HpBar& bar = *_hpBar;
  const bool shown = !IsDead() && _view;
  bar.Show(shown);
  if (!shown) return;
  bar.SetHpRatio(GetHpRatio());
  const int dashCount = _dash.GetChargedCount();
  // When the skill comes with the dash, one charged dash is enough to fill the gauge. With none
  // charged and a ratio of 0.4 it shows 0.4; with two charged it shows 1.
  if (DoesSkillWithDash())
    bar.SetSkillRatio(dashCount > 0 ? 1 : _dash.GetChargedRatio());
  else
    bar.SetSkillRatio(_skill.GetCoolRatio(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate));
  bar.SetSkillCount(0);
  bar.SetDashCount(dashCount);
}

// Uses _view unchecked for a living runner. That holds because MakeView makes the piece after the
// view and DestroyView drops both.
void Hero::PushBoardPiece() {
  const bool alive = !IsDead();
  const bool knockedDown = IsOnAirborne() || IsOnRepositioning() || IsStuck();
  _boardPiece->UpdateView(GetViewPos_x(), !alive, GetHpRatio(), alive && knockedDown,
                          alive && _view->HasMissileTargetCount(), alive && IsOnSiren());
}

void Hero::PushHud() {
  const auto& ui = IngameUI::instance();
  ui->SetDash(_dash.GetChargedCount(), _dash.GetChargedRatio(), _dash.IsFullCharged());
  ui->SetScore(GetScore());
  ui->SetCoin(GetCoin());
  // Once there is a final score, its distance replaces the one run so far.
  ui->SetDistance(HasFinalScore()
                      ? GetFinalTotalDistForUi()
                      : Setting::IngameSetting::ConvertDistForUi(_ingameSetting, _phy.GetTotalDeltaDist().x));
  // The missing setting counts as halted, which also keeps the next line from reading through a
  // null pointer.
  const bool halted = IsDead() || IsOnAirborne() || IsOnRepositioning() || IsStuck() || !_ingameSetting;
  ui->SetSpeed(halted ? 0 : CalcSpeed() * _ingameSetting->moveSpeed * _ingameSetting->distancePerX);
}

void Hero::UpdateAnchors() {
  if (_view) _view->UpdateAnchors();
  _itemCtrl.UpdateAnchors();
}

float Hero::GetViewPos_x() const { return _view ? _view->GetPos().x : 0; }

Node* Hero::GetViewTr() const { return _view ? _view->GetTr() : nullptr; }

Node* Hero::GetMissileStartPosTr(const Setting::TargetingData& targetingData) const {
  return _view ? _view->GetMissileStartPosTr(targetingData) : nullptr;
}

Node* Hero::GetMissileEndPosTr(const Setting::TargetingData& targetingData, bool setAsTargeted) const {
  return _view ? _view->GetMissileEndPosTr(targetingData, setAsTargeted) : nullptr;
}

void Hero::ShowHit() {
  if (_view) _view->ShowHit();
}

void Hero::ShowSkill() {
  if (_view) _view->ShowSkill();
}

void Hero::ShowHeal() {
  if (_view) _view->ShowHealFx();
}

void Hero::ShowHitInBoardPiece() {
  if (_boardPiece) _boardPiece->ShowHitFx();
}

// --- results

void Hero::SetRank(int rank, bool isNullRank) {
  // Lower is better and 0 is the lead. Going from 2 to 1 calls OvertakingSucess; from 1 to 0 it is
  // called just when TakingLead returns false; from 1 to 2 calls Overtaking. A first rank or a
  // null rank causes no reaction.
  if (!isNullRank && _playSummary.HasRank()) {
    if (rank < GetRank()) {
      if (rank != 0 || !_emojiCtrl.TakingLead()) _emojiCtrl.OvertakingSucess();
      if (IsOnUserControl()) TutoHandler::instance().SetRankUp();
    } else if (rank > GetRank()) {
      _emojiCtrl.Overtaking();
    }
  }
  // Stored last, because the comparison above needs the old rank.
  _playSummary.SetRank(rank, isNullRank);
}

void Hero::UpdateFinalScore(bool timeOver) {
  // The reader is passed just for a recorded runner. Without one, the summary takes the present
  // score and distance as final.
  _playSummary.UpdateFinalScore(timeOver, _phy.GetTotalDeltaDist().x, &_stat,
                                _hasRecordedData ? &_dataReader : nullptr, _outgameBuff, _ingameSetting);
}

void Hero::UpdateAfterRaceScore(bool timeOver) {
  _playSummary.UpdateAfterRaceScore(timeOver, &_stat, _hasRecordedData ? &_dataReader : nullptr,
                                    _ingameSetting);
}

}  // namespace Veltharn::Run::Model
