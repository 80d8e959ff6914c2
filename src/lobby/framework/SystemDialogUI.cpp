#include "engine/ui/ScrollView.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

enum class DialogType { None, Notice, Question, Purchase, PicturePurchase, PictureNotice, Quit = 99 };

// The lobby's one dialog. Asked for again while it is shown, it takes the new content.
class SystemDialogUI : public ListedPresenter {
 public:
  using Action = OutgameController::Action;

  bool Enter(DialogType type, const std::string& title, const std::string& desc, int value, Sprite sprite,
             const Action& confirmed, const Action& cancel, bool isConfirmedAfterExit, bool) {
    _type = type;
    TitleText = title;
    DescText = desc;
    ValueText = UIHelper::GetPriceText(value, false);
    ItemSprite = sprite;
    _onConfirmed = confirmed;
    _onCancel = cancel;
    _isConfirmedAfterExit = isConfirmedAfterExit;
    return Open();
  }
  void OnPressBackButton() override {
    if (CanInput() && _type == DialogType::Quit) engine::App::Get().Quit();
  }
  void OnConfirmed() {
    const Action confirmed = _onConfirmed;  // it may ask the next question
    if (_isConfirmedAfterExit) Exit(false);
    if (confirmed) confirmed();
  }
  void OnCancel() {
    const Action cancel = _onCancel;
    if (cancel) cancel();
    Exit(false);
  }

  DialogType Type() const { return _type; }
  std::string TitleText, DescText, ValueText;
  Sprite ItemSprite = nullptr;

 protected:
  void Release() override { _type = DialogType::None; }

 private:
  DialogType _type = DialogType::None;
  bool _isConfirmedAfterExit = false;
  Action _onConfirmed, _onCancel;
};

class SystemDialogView : public ViewOf<SystemDialogUI> {
 public:
  Ref<UiLabel> titleLabel, scrollDescLabel, descLabel;
  Ref<engine::ScrollView> scrollRect;
  Ref<Image> itemImage;
  Ref<ClickButton> confirmButton, buyButton;
  Ref<UiLabel> valueLabel;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, titleLabel, scrollDescLabel, descLabel, scrollRect, itemImage, confirmButton, buyButton,
         valueLabel, closeButton, backgroundButton)

  void Initialized() override {
    Click(confirmButton, &SystemDialogUI::OnConfirmed);
    Click(buyButton, &SystemDialogUI::OnConfirmed);
    for (const auto& button : {closeButton, backgroundButton})
      On(button->onExit, [this] { _presenter->OnCancel(); });
  }
  void UpdateUI() override {
    using enum DialogType;
    const DialogType type = _presenter->Type();
    const bool picture = type == PicturePurchase || type == PictureNotice;
    const bool buy = type == Purchase || type == PicturePurchase;
    const bool declines = buy || type == Question || type == Quit;
    titleLabel->SetText(_presenter->TitleText);
    scrollDescLabel->SetText(_presenter->DescText);
    descLabel->SetText(_presenter->DescText);
    itemImage->SetSprite(_presenter->ItemSprite);
    valueLabel->SetText(_presenter->ValueText);
    scrollRect->node().SetActive(!picture);
    scrollRect->SetVertical(1);
    itemImage->node().SetActive(picture);
    descLabel->node().SetActive(picture);
    confirmButton->node().SetActive(!buy);
    buyButton->node().SetActive(buy);
    closeButton->node().SetActive(declines);
    backgroundButton->SetInteractable(declines);
  }
};

COMPONENT(SystemDialogUI)
COMPONENT(SystemDialogView)

void OutgameController::ShowMsgDialog(const std::string& title, const std::string& desc, Action confirm,
                                      bool isConfirmedAfterExit) {
  Open<SystemDialogUI>({}, DialogType::Notice, title, desc, 0, nullptr, confirm, Action(),
                       isConfirmedAfterExit);
}
void OutgameController::ShowMsgDialog(const std::string& title, const std::string& desc, Action confirm,
                                      Action cancel, bool isConfirmedAfterExit) {
  Open<SystemDialogUI>({}, DialogType::Question, title, desc, 0, nullptr, confirm, cancel,
                       isConfirmedAfterExit);
}
void OutgameController::ShowMsgDialog(const std::string& title, const std::string& desc, int value,
                                      Action confirm, Action cancel, bool isConfirmedAfterExit) {
  Open<SystemDialogUI>({}, DialogType::Purchase, title, desc, value, nullptr, confirm, cancel,
                       isConfirmedAfterExit);
}
void OutgameController::ShowMsgDialog(const std::string& title, const std::string& desc, int value,
                                      Sprite sprite, Action confirm, Action cancel,
                                      bool isConfirmedAfterExit) {
  Open<SystemDialogUI>({}, DialogType::PicturePurchase, title, desc, value, sprite, confirm, cancel,
                       isConfirmedAfterExit);
}
void OutgameController::ShowMsgDialog(const std::string& title, const std::string& desc, int value,
                                      Sprite sprite, Action confirm, bool isConfirmedAfterExit) {
  Open<SystemDialogUI>({}, DialogType::PictureNotice, title, desc, value, sprite, confirm, Action(),
                       isConfirmedAfterExit);
}
void OutgameController::ShowExitDialog(const std::string& title, const std::string& desc, Action confirm,
                                       Action cancel, bool isConfirmedAfterExit) {
  Open<SystemDialogUI>({}, DialogType::Quit, title, desc, 0, nullptr, confirm, cancel, isConfirmedAfterExit);
}

}  // namespace Veltharn::Outgame
