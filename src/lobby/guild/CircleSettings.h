// What the leader of a guild decides: badge, description and who may join. Both the founding and the
// management of a guild are made of it.
#pragma once
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbTier.h"
#include "engine/ui/InputField.h"
#include "lobby/framework/SharedObjOnOff.h"
#include "lobby/guild/CircleText.h"

namespace Veltharn::Outgame {

// Holds the choices while they are being made. A move changes one value within its limits and
// redraws at once; nothing is sent from here. The badge is not kept as a field but read from the
// device's preferences on each redraw, so a badge chosen in the popup shows with the next
// UpdateUI.
class CircleSettingsUI : public ListedPresenter {
 public:
  static constexpr int CIRCLE_FREE_JOIN_TYPE = 0, CIRCLE_APPLY_JOIN_TYPE = 1, CIRCLE_DEFAULT_TIER = 1;
  static constexpr int MinDescription = 3;

  // Chosen in a popup of its own, which leaves it with the device.
  static int BadgeId() { return LocalPrefs().GetInt(LocalPrefsKey::userBadgeKey, 1); }
  int JoinType() const { return _joinType; }
  int JoinCondition() const { return _joinCondition; }
  int PointLimit() const { return DbTier::instance().GetInt(_joinCondition, DbTier_Int::point); }

  void OnBadgeChange() { Lobby().ShowBadgeChange(); }
  void MoveType(int by) {
    // The ends do not wrap round: a step of -1 from free joining stays at free joining.
    _joinType = std::clamp(_joinType + by, CIRCLE_FREE_JOIN_TYPE, CIRCLE_APPLY_JOIN_TYPE);
    UpdateUI();
  }
  void MoveCondition(int by) {
    _joinCondition = std::clamp(_joinCondition + by, CIRCLE_DEFAULT_TIER, HighestCondition());
    UpdateUI();
  }

 protected:
  // Must not be below CIRCLE_DEFAULT_TIER, since std::clamp is undefined when its upper bound is
  // less than its lower one.
  virtual int HighestCondition() const = 0;
  int _joinType = CIRCLE_FREE_JOIN_TYPE, _joinCondition = CIRCLE_DEFAULT_TIER;
};

// P is the concrete settings presenter, so clicks reach its own versions of the methods. The base
// class depends on P, which is why its members need "this->". UpdateUI leaves descField alone: a
// redraw after each arrow click would otherwise wipe out what is being typed.
template <class P>
class CircleSettingsView : public ViewOf<P> {
 public:
  Ref<UiLabel> joinTypeLabel, joinConditionLabel;
  Ref<engine::InputField> descField;
  Ref<Image> badgeImage, tierIconImage;
  Ref<ClickButton> badgeChangeButton, prevTypeButton, nextTypeButton, prevConditionButton,
      nextConditionButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, joinTypeLabel, joinConditionLabel, descField, badgeImage, tierIconImage, badgeChangeButton,
         prevTypeButton, nextTypeButton, prevConditionButton, nextConditionButton, closeButton,
         backgroundButton)

  void Initialized() override {
    this->ExitBy(closeButton, backgroundButton);
    this->Click(badgeChangeButton, &P::OnBadgeChange);
    this->Click(prevTypeButton, [](P& ui) { ui.MoveType(-1); });
    this->Click(nextTypeButton, [](P& ui) { ui.MoveType(1); });
    this->Click(prevConditionButton, [](P& ui) { ui.MoveCondition(-1); });
    this->Click(nextConditionButton, [](P& ui) { ui.MoveCondition(1); });
  }
  void UpdateUI() override {
    const P& ui = *this->_presenter;
    joinTypeLabel->SetText(UIHelper::GetLocalText(ui.JoinType() == P::CIRCLE_FREE_JOIN_TYPE ? 3165 : 3166));
    joinConditionLabel->SetText(UIHelper::GetTierName(ui.JoinCondition()));
    tierIconImage->SetSprite(UIHelper::GetTierSprite(ui.JoinCondition()));
    badgeImage->SetSprite(UIHelper::GetCircleBadgeSprite(ui.BadgeId()));
  }
};

}  // namespace Veltharn::Outgame
