#include <numeric>

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class BadgeIconItemUI : public Presenter {
 public:
  Ref<Node> activeFrame;
  Ref<ClickButton> frameButton;
  FIELDS(Presenter, activeFrame, frameButton)
  Signal<int> onSelected;

  BadgeIconItemUI() { _hasView = false; }
  bool Enter(int id, bool) override {
    frameButton->SetImageSprite(UIHelper::GetCircleBadgeSprite(id));
    frameButton->onClicked.Set(this, [this, id] { onSelected(id); });
    return Open();
  }
  void SetActiveFrame(bool on) { activeFrame->SetActive(on); }
};

// Chooses the badge for a guild that is being founded or changed. The device keeps it until then.
class BadgeChangeUI : public ListedPresenter {
 public:
  Ref<BadgeIconItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  bool Enter(bool forced) override {
    if (!IsOn()) _selectedBadgeId = LocalPrefs().GetInt(LocalPrefsKey::userBadgeKey, 1);
    return Presenter::Enter(forced);
  }
  void UpdateUI() override {
    std::vector<int> badges(10);
    std::iota(badges.begin(), badges.end(), 1);
    _uiDic.Set(itemTemplate, contentRect, badges, [this](BadgeIconItemUI& row, int id) {
      row.onSelected.Set(this, [this](int chosen) {
        _selectedBadgeId = chosen;
        UpdateUI();
      });
      row.Enter(id, false);
      row.SetActiveFrame(id == _selectedBadgeId);
    });
  }
  void OnBadgeIdSave() {
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::userBadgeKey, _selectedBadgeId);
    Exit(false);
  }

 private:
  RowSet<int, BadgeIconItemUI> _uiDic;
  int _selectedBadgeId = 1;
};

class BadgeChangeView : public ViewOf<BadgeChangeUI> {
 public:
  Ref<ClickButton> saveButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, saveButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(saveButton, &BadgeChangeUI::OnBadgeIdSave);
  }
};

COMPONENT(BadgeIconItemUI)
COMPONENT(BadgeChangeUI)
COMPONENT(BadgeChangeView)

void OutgameController::ShowBadgeChange() {
  Screen<BadgeChangeUI>()->onExit.Add(this, [this] {
    UpdateCircleCreate();
    UpdateCircleManagement();
  });
  Open<BadgeChangeUI>({});
}

}  // namespace Veltharn::Outgame
