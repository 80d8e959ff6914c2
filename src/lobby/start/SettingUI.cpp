/*
 * Shows the player's profile beside the switches for sound, reminders and language, and links or
 * unlinks the account of the games service. The view passes clicks to the presenter and reads the
 * current values from the managers whenever it draws, so neither class holds a copy of a setting.
 * Calls to the server go through Request; their answers come back as a redraw, a question or a
 * message.
 */
#include "core/LocalMngr.h"
#include "core/SoundMngr.h"
#include "core/tables/DbUserLv.h"
#include "core/ui/CheckButton.h"
#include "engine/Text.h"
#include "lobby/framework/LobbyScreen.h"
#include "net/GdprMngr.h"
#include "platform/Services.h"

namespace Veltharn::Outgame {

// Sound, notifications, language and the link to an account of the games service.
class SettingUI : public ListedPresenter {
 public:
  void Exit(bool) override { Close(); }

  void OnMusicChanged(bool onOff) { SoundMngr::instance()->SetMusicOn(onOff, false); }
  void OnSoundEffectChanged(bool onOff) { SoundMngr::instance()->SetSoundOn(onOff, false); }
  void OnNotificationChanged(bool onOff) {
    Data().SetNotification(onOff);
    Lobby().ShowMsg(UIHelper::GetLocalText(onOff ? 3032 : 3033), 2.0f);
  }
  void OnNightNotificationChanged(bool onOff) {
    Data().SetNightNotification(onOff);
    Lobby().ShowMsg(UIHelper::GetLocalText(onOff ? 3271 : 3272), 2.0f);
  }
  void OnLanguageClicked(int idx);
  void OnGdprDetailOpen() { Lobby().ShowGdprDetailUI(); }
  void OnSocialLogin() { Connect(false); }
  void OnSocialLogout();
  void OnCopyUserName() {
    platform::Services::Get().device->CopyToClipboard(Data().user()->tag);
    Tell(3237);
  }

 private:
  void Connect(bool force);
  void Disconnect();
  static void Tell(int text, OutgameController::Action confirm = {}) {
    Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(text), std::move(confirm), true);
  }
  static void Ask(const std::string& text, OutgameController::Action confirm,
                  OutgameController::Action cancel = {}) {
    Lobby().ShowMsgDialog(UIHelper::GetNotice(), text, std::move(confirm), std::move(cancel), true);
  }
};

class SettingView : public ViewOf<SettingUI> {
 public:
  Ref<Image> countryCodeImage, emblemBackFrameImage, emblemHeroImage;
  Ref<UiLabel> userNameLabel, userLevelLabel;
  Ref<GaugeHandler> userLevelGauge;
  Ref<ClickButton> idCopyButton, socialLoginButton, socialLogoutButton, gdprButton;
  Ref<CheckButton> bgmButton, soundButton, pushButton, nightPushButton;
  Ref<Node> gdprCheckObj;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<TabHandler> languageHandler;  // in the order of Localization
  FIELDS(View, countryCodeImage, emblemBackFrameImage, emblemHeroImage, userNameLabel, userLevelLabel,
         userLevelGauge, idCopyButton, socialLoginButton, socialLogoutButton, gdprButton, bgmButton,
         soundButton, pushButton, nightPushButton, gdprCheckObj, closeButton, backgroundButton,
         languageHandler)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(idCopyButton, &SettingUI::OnCopyUserName);
    Click(socialLoginButton, &SettingUI::OnSocialLogin);
    Click(socialLogoutButton, &SettingUI::OnSocialLogout);
    Click(gdprButton, &SettingUI::OnGdprDetailOpen);
    Switch(bgmButton->onClicked, &SettingUI::OnMusicChanged);
    Switch(soundButton->onClicked, &SettingUI::OnSoundEffectChanged);
    Switch(pushButton->onClicked, &SettingUI::OnNotificationChanged);
    Switch(nightPushButton->onClicked, &SettingUI::OnNightNotificationChanged);
    Switch(languageHandler->onNotify, &SettingUI::OnLanguageClicked);
  }
  void UpdateUI() override;

 private:
  // Signal and handler must carry the same type: bool for the check buttons, int for the language
  // tabs. The redraw also runs when input is blocked and the handler is skipped, which brings the
  // widget back to the stored value.
  template <class T>
  void Switch(Signal<T>& signal, void (SettingUI::*handler)(T)) {
    On(signal, [this, handler](T value) {
      if (_presenter->CanInput()) ((*_presenter).*handler)(value);
      UpdateUI();
    });
  }
};

COMPONENT(SettingUI)
COMPONENT(SettingView)

void SettingView::UpdateUI() {
  const auto user = Data().user();
  const auto& levels = DbUserLv::instance();
  const int level = user->level();
  userNameLabel->SetText(user->name + " #" + user->tag);
  userLevelLabel->SetText(std::to_string(level));
  // The gauge counts from the start of the present level. If level 4 starts at 300 and level 5 at
  // 500, 350 exp gives 50 of 200. The top level has no next one to measure against, so the length
  // of the level before it serves as the full width.
  const bool max = levels.IsMaxLevel(level);
  userLevelGauge->Set(
      user->exp - levels.GetExp(level),
      max ? levels.GetExp(level) - levels.GetExp(level - 1) : levels.GetExp(level + 1) - levels.GetExp(level),
      max);

  ShowSprite(countryCodeImage, UIHelper::GetCountryIcon(user->GetCountry()));
  ShowSprite(emblemBackFrameImage, UIHelper::GetEmblemBackFrame(user->rizude.reward_id()));
  ShowSprite(emblemHeroImage, UIHelper::GetEmblemHeroIcon(user->rizude.past_hero));

  const bool linked = Data().IsSocialConnected();
  socialLoginButton->node().SetActive(!linked);
  socialLogoutButton->node().SetActive(linked);
  bgmButton->SetValue(SoundMngr::instance()->IsMusicOn());
  soundButton->SetValue(SoundMngr::instance()->IsSoundOn());
  pushButton->SetValue(DataMngr::GetNotificationAgreed());
  nightPushButton->SetValue(DataMngr::GetNightNotificationAgreed());
  gdprButton->node().SetActive(GdprMngr::instance()->isEu);
  gdprCheckObj->SetActive(GdprMngr::instance()->isEu);
  languageHandler->UpdateUI(static_cast<int>(LocalMngr::instance()->GetLocalType()));
}

// The tab index is the enum's number, the reverse of the cast in UpdateUI. Nothing changes until
// the player confirms, so the redraw that Switch makes right after this puts the tab back on the
// language still in use.
void SettingUI::OnLanguageClicked(int idx) {
  const auto language = static_cast<Localization>(idx);
  if (language == LocalMngr::instance()->GetLocalType())
    return Tell(3235, engine::Guard(this, [this] { Exit(false); }));
  Ask(UIHelper::GetLocalText(3236, UIHelper::GetLanguageName(language)), engine::Guard(this, [language] {
        // The change must come before the redraw, or the screens would be drawn with the old texts
        // again.
        LocalMngr::instance()->ChangeLocal(language);
        Lobby().Redraw();
      }));
}

// Runs in up to two rounds. Without force, an answer with the player's own tag needs only a
// redraw. Another tag means that the link belongs to a different account, so the player is asked,
// and a yes calls this again with force set.
void SettingUI::Connect(bool force) {
  if (Data().IsSocialConnected()) return;
  Request([force](auto answer) { Data().ConnectSocial(force, answer); },
          [this](const std::shared_ptr<User>& owner) {
            // Case does not count: AB12 and ab12 are the same player. A success must come with a
            // user, as its tag is read at once.
            if (engine::EqualsIgnoreCase(owner->tag, Data().user()->tag)) return UpdateUI();
            Ask(UIHelper::GetLocalText(4401), engine::Guard(this, [this] { Connect(true); }));
          },
          [] { Tell(3233); });
}

// Unlinking goes ahead at once for the device's own player; a device signed in as someone else
// gets a question first.
void SettingUI::OnSocialLogout() {
  if (Data().IsDeviceOriginal()) return Disconnect();
  Ask(UIHelper::GetLocalText(4402), engine::Guard(this, [this] { Disconnect(); }));
}
void SettingUI::Disconnect() {
  Request([](auto answer) { Data().DisconnectSocial(answer); },
          [this] {
            Tell(3234);
            UpdateUI();
          },
          [] { Lobby().ShowMsgDialog(UIHelper::GetNotice(), "Result : Fail logout", {}, true); });
}

// Defined here because SettingUI is known only inside this file.
void OutgameController::ShowSettingDetail() { Show<SettingUI>({}); }
void OutgameController::HideSettingDetail() { Hide<SettingUI>(); }

}  // namespace Veltharn::Outgame
