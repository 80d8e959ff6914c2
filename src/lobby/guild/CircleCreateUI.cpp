#include "core/NameValidator.h"
#include "core/user/Enviroment_Variable.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/guild/CircleSettings.h"

namespace Veltharn::Outgame {

// Founds a guild. What was typed and chosen stays for the next visit.
class CircleCreateUI : public CircleSettingsUI {
 public:
  Ref<engine::InputField> nameField, descField;
  FIELDS(Presenter, nameField, descField)

  void UpdateUI() override {
    if (MyCircle().HasCircleInfo()) return Close();  // a guild has accepted him meanwhile
    Presenter::UpdateUI();
  }
  void OnCircleCreate();
  static bool IsEnoughGem() { return Data().user()->gem >= Enviroment_Variable::CIRCLE_MAKE_COST; }

 protected:
  int HighestCondition() const override { return DbTier::instance().GetMaxId(); }
  void Deactivated() override { _checking = {}; }

 private:
  engine::Routine CheckTexts(std::string name, std::string description, DataMngr::Callback checked);
  void Create(const std::string& name, const std::string& description);

  SharedObjOnOff::OnOffKey _checking;
  int _fault = 0;  // of the texts, as the text that names it
};

class CircleCreateView : public CircleSettingsView<CircleCreateUI> {
 public:
  Ref<engine::InputField> nameField;
  Ref<ClickButton> createButton;
  Ref<UiLabel> priceLabel, hintLabel;
  FIELDS(CircleSettingsView, nameField, createButton, priceLabel, hintLabel)

  void Initialized() override {
    CircleSettingsView::Initialized();
    Click(createButton, &CircleCreateUI::OnCircleCreate);
    On(nameField->onChanged, [this] { OnValueChanged(); });
    On(descField->onChanged, [this] { OnValueChanged(); });
  }
  void UpdateUI() override {
    CircleSettingsView::UpdateUI();
    priceLabel->SetText(
        UIHelper::GetPriceText(Enviroment_Variable::CIRCLE_MAKE_COST, !CircleCreateUI::IsEnoughGem()));
    hintLabel->SetText(UIHelper::GetLocalText(5039, Circle::NAME_MIN_LENGTH, Circle::NAME_MAX_LENGTH));
    OnValueChanged();
  }

 private:
  void OnValueChanged() {
    const int length = nameField->Length();
    const bool fits = length >= Circle::NAME_MIN_LENGTH && length <= Circle::NAME_MAX_LENGTH;
    hintLabel->node().SetActive(!fits);
    createButton->SetInteractable(fits && descField->Length() >= CircleCreateUI::MinDescription);
  }
};

COMPONENT(CircleCreateUI)
COMPONENT(CircleCreateView)

void CircleCreateUI::OnCircleCreate() {
  if (!IsEnoughGem()) {
    SoundMngr::instance()->PlaySound(SoundType::Warning);
    return OfferShop(3232, [this] {
      Exit(false);  // leads to the search, which goes too
      Lobby().HideCircleBenefit();
      Lobby().HideCircleJoin();
    });
  }
  const std::string name = nameField->text, description = descField->text;
  Request([=, this](auto answer) { StartRoutine(CheckTexts(name, description, answer)); },
          [=, this] { Create(name, description); }, [this] { Warn(UIHelper::GetLocalText(_fault)); });
}

engine::Routine CircleCreateUI::CheckTexts(std::string name, std::string description,
                                           DataMngr::Callback checked) {
  _checking = Data().ui()->ShowRequesting(false);
  co_await engine::NextFrame{};  // shows that it is busy
  co_await NameValidator::RemoveForbiddenWord(
      name, [&](const std::string& cleaned) { _fault = NameValidator::FindFault(name, cleaned); });
  co_await NameValidator::CheckForbiddenWord(description, [&](const std::string& cleaned) {
    if (!_fault && cleaned != description) _fault = 3308;
  });
  _checking = {};
  checked(!_fault);
}

void CircleCreateUI::Create(const std::string& name, const std::string& description) {
  const auto exists = std::make_shared<bool>(false);
  Request(
      [=, this](auto answer) {
        Data().CreateCircle(BadgeId(), name, description, JoinType(), PointLimit(),
                            [=](bool success, bool isExist) {
                              *exists = isExist;
                              answer(success);
                            });
      },
      [this] {
        Lobby().ShowCirclePage();
        Exit(false);
      },
      [exists] {
        AskForNews();
        if (*exists) OutgameHelper::ShowWarningMessage(3322);
      });
}

void OutgameController::ShowCircleCreate() {
  Screen<CircleCreateUI>()->onExit.Add(this, [this] { ShowCirclePage(); });
  Open<CircleCreateUI>({});
}
void OutgameController::UpdateCircleCreate() { Update<CircleCreateUI>(); }

}  // namespace Veltharn::Outgame
