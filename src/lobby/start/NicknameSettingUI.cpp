/*
 * Takes a new name through a chain of steps: OnSubmitNickname() tests it, CheckForbiddenWord()
 * runs the validator, Ask() wants a confirmation and Send() makes the account or changes the name.
 * A bad name goes to Refuse(), and from there back to typing. The mode chosen in Enter() decides
 * the texts, the price and whether the screen can be left.
 */
#include "core/NameValidator.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/Text.h"
#include "engine/ui/InputField.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The player's name: the first one makes the account, another one costs gems.
class NicknameSettingUI : public ListedPresenter {
 public:
  enum class EMode { First, Change };
  static constexpr int NAME_MIN_LENGTH = 2;

  bool Enter(int mode, bool forced) override {
    // Set before Presenter::Enter(), and just when the screen is not on, so the mode cannot change
    // under an open screen. 0 means the first name, any other number a change.
    if (!IsOn()) _mode = mode == 0 ? EMode::First : EMode::Change;
    return Presenter::Enter(forced);
  }
  void Exit(bool) override { Close(); }
  void OnPressBackButton() override {
    // The first name makes the account, so the back button does nothing until there is one.
    if (!IsFirst()) Presenter::OnPressBackButton();
  }
  void OnSubmitNickname(const std::string& name);

  bool IsFirst() const { return _mode == EMode::First; }
  static bool CanSubmit(const std::string& name) {
    // Counts UTF-16 units and not bytes, so "é" has length 1 and is refused although UTF-8 stores
    // it in two bytes. The current name is refused too.
    return engine::Utf16Length(name) >= NAME_MIN_LENGTH && name != Data().user()->name;
  }

 protected:
  void Activated() override;
  // Drops a key still held from a check, in case the screen goes away before the validator
  // answers.
  void Deactivated() override { requestingKey = {}; }

 private:
  void Type();  // without a click
  void CheckForbiddenWord(const std::string& name);
  void Refuse(int text);
  void Ask(const std::string& name);
  void Send(const std::string& name);

  EMode _mode = EMode::First;
  DataMngr::IDataMngrUI::RequestingKey requestingKey;
};

class NicknameSettingView : public ViewOf<NicknameSettingUI> {
 public:
  Ref<UiLabel> titleLabel, placeholderLabel, needGemLabel;
  Ref<engine::InputField> nicknameField;
  Ref<ClickButton> submitButton, submitUseGemButton;
  Ref<ExitButton> exitButton, backgroundButton;
  FIELDS(View, titleLabel, placeholderLabel, needGemLabel, nicknameField, submitButton, submitUseGemButton,
         exitButton, backgroundButton)

  void Initialized() override {
    if (!_presenter->IsFirst()) ExitBy(exitButton, backgroundButton);
    const auto submit = [this](NicknameSettingUI& screen) { screen.OnSubmitNickname(Name()); };
    Click(submitButton, submit);
    Click(submitUseGemButton, submit);
    On(nicknameField->onChanged, [this] { OnChangedValue(); });
    OnChangedValue();
  }
  void UpdateUI() override {
    const bool first = _presenter->IsFirst();
    titleLabel->SetText(UIHelper::GetLocalText(first ? 3017 : 3018));
    placeholderLabel->SetText(first ? UIHelper::GetLocalText(3018) : Data().user()->name);
    exitButton->node().SetActive(!first);
    submitButton->node().SetActive(first);
    submitUseGemButton->node().SetActive(!first);
    needGemLabel->SetText(
        UIHelper::GetPriceText(Enviroment_Variable::NAME_CHANGE_GEM_COST, !Data().user()->canNameChange()));
  }
  void InputFieldClear() { nicknameField->SetText(""); }
  void Type() { engine::Pointer::Get().Focus(nicknameField.get()); }

 private:
  std::string Name() const {
    std::string name = nicknameField->text;
    // Cuts leading spaces, so "  Ann" becomes "Ann". With nothing but spaces the search returns
    // npos, erase() removes the whole text and CanSubmit() refuses it. Spaces at the end stay.
    return name.erase(0, name.find_first_not_of(' '));  // of one who still jumps when his first race ends
  }
  void OnChangedValue() {
    // Uses the same test as OnSubmitNickname(), so the buttons are enabled for just the names that
    // it would accept.
    const bool good = NicknameSettingUI::CanSubmit(Name());
    submitButton->SetInteractable(good);
    submitUseGemButton->SetInteractable(good);
  }
};

COMPONENT(NicknameSettingUI)
COMPONENT(NicknameSettingView)

void NicknameSettingUI::Activated() { Type(); }
void NicknameSettingUI::Type() { static_cast<NicknameSettingView&>(*_view).Type(); }

void NicknameSettingUI::OnSubmitNickname(const std::string& name) {
  if (!CanInput() || !CanSubmit(name)) return;
  if (IsFirst() || Data().user()->canNameChange()) return CheckForbiddenWord(name);
  // Without the means to change the name the player is offered the shop, and this screen closes.
  // The callback closes the profile below it as well.
  OfferShop(3232, [] { Lobby().HideAccountDetail(); });
  Exit(false);
}

void NicknameSettingUI::CheckForbiddenWord(const std::string& name) {
  requestingKey = Data().ui()->ShowRequesting(false);
  // Shared by the callbacks, which run after this method has returned. The value is also the
  // number of the text that Refuse() shows.
  const auto fault = std::make_shared<int>();
  Request(
      [=, this](auto answer) {
        // The validator returns a cleaned copy, which serves just for finding the fault. The name
        // as typed goes on to Ask().
        StartRoutine(NameValidator::RemoveForbiddenWord(name, [=, this](const std::string& cleaned) {
          requestingKey = {};
          *fault = NameValidator::FindFault(name, cleaned);
          answer(*fault == NameValidator::None);
        }));
      },
      [this, name] { Ask(name); }, [this, fault] { Refuse(*fault); });
}

void NicknameSettingUI::Refuse(int text) {
  // The first action empties the field before typing goes on; the second keeps the text so it can
  // be corrected.
  const auto again = engine::Guard(this, [this] {
    static_cast<NicknameSettingView&>(*_view).InputFieldClear();
    Type();
  });
  Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(text), again,
                        engine::Guard(this, [this] { Type(); }), true);
}

void NicknameSettingUI::Ask(const std::string& name) {
  // Tags are removed for the question alone; Send() gets the name with them.
  const std::string question = UIHelper::GetLocalText(3330, engine::WithoutTags(name));
  const auto send = engine::Guard(this, [this, name] { Send(name); });
  const auto type = engine::Guard(this, [this] { Type(); });
  if (IsFirst())
    Lobby().ShowMsgDialog(UIHelper::GetNotice(), question, send, type, true);
  else
    Lobby().ShowMsgDialog(UIHelper::GetNotice(), question, Enviroment_Variable::NAME_CHANGE_GEM_COST, send,
                          type, true);
}

void NicknameSettingUI::Send(const std::string& name) {
  // The welcome text is chosen now, while the mode is known, and used when the request succeeds.
  // The screen itself stays until that dialog is closed.
  const auto done = [this, name, welcome = IsFirst() ? 3331 : 3230] {
    const auto close = engine::Guard(this, [this] { Exit(false); });
    Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(welcome, name), close, true);
    Lobby().OnUserMoneyChanged();
    Lobby().ShowLobbyHero();
    // The hub's check returns early while IsFirst() holds, so it is called again once the name is
    // accepted.
    Lobby().CheckSeasonPassInfo();
    Lobby().Redraw();
    SoundMngr::instance()->PlaySound(SoundType::Celebrate);
  };
  if (IsFirst())
    Request([name](auto answer) { Data().MakeNewUser(name, answer); }, done);
  else
    Request([name](auto answer) { Data().ChangeUserName(name, answer); }, done);
}

void OutgameController::ShowUserNameSetting() { Show<NicknameSettingUI>({}, 0); }
void OutgameController::ShowUserNameChange() {
  // The closing action redraws the profile, from which this screen was opened.
  Show<NicknameSettingUI>([this] { UpdateAccountDetail(); }, 1);
}

}  // namespace Veltharn::Outgame
