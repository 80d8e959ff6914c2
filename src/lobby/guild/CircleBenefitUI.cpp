#include "core/tables/DbCircleLv.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// What a guild gains at one level.
class CircleBenefitItemUI : public Presenter {
 public:
  int badgeId = 1, circleLevel = 1;
  bool Enter(int level, int badge, bool) {
    circleLevel = level;
    badgeId = badge;
    return Open();
  }
};

class CircleBenefitItemView : public ViewOf<CircleBenefitItemUI> {
 public:
  Ref<Image> badgeImage;
  Ref<UiLabel> circleLevelLabel, benefitDescLabel;
  FIELDS(View, badgeImage, circleLevelLabel, benefitDescLabel)

  void UpdateUI() override {
    badgeImage->SetSprite(UIHelper::GetCircleBadgeSprite(_presenter->badgeId));
    circleLevelLabel->SetText(std::to_string(_presenter->circleLevel));
    benefitDescLabel->SetText(UIHelper::GetCircleBenefitDesc(_presenter->circleLevel));
  }
};

class CircleBenefitUI : public ListedPresenter {
 public:
  Ref<CircleBenefitItemUI> itemTemplate;
  Ref<Node> contentRect;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(Presenter, itemTemplate, contentRect, closeButton, backgroundButton)

  CircleBenefitUI() { _hasView = false; }
  bool Enter(int badgeId, bool) override {
    _badgeId = badgeId;
    return Open();
  }
  void UpdateUI() override {
    for (const auto& button : {closeButton, backgroundButton})
      button->onExit.Set(this, [this] { Exit(false); });
    _uiDic.Set(itemTemplate, contentRect, DbCircleLv::instance().GetKeys(),
               [this](CircleBenefitItemUI& row, int level) { row.Enter(level, _badgeId, false); });
  }

 private:
  RowSet<int, CircleBenefitItemUI> _uiDic;
  int _badgeId = 1;
};

COMPONENT(CircleBenefitItemUI)
COMPONENT(CircleBenefitItemView)
COMPONENT(CircleBenefitUI)

void OutgameController::ShowCircleBenefit(int badgeId) { Open<CircleBenefitUI>({}, badgeId); }
void OutgameController::HideCircleBenefit() { Hide<CircleBenefitUI>(); }

}  // namespace Veltharn::Outgame
