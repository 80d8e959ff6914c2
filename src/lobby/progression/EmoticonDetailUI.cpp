#include "core/tables/DbEmoji.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// One emoticon in motion, to be bought or won.
class EmoticonDetailUI : public ListedPresenter {
 public:
  bool Enter(int id, bool forced) override {
    if (!IsOn()) _emoticonId = id;
    return Presenter::Enter(forced);
  }
  int EmoticonId() const { return _emoticonId; }
  int EmoticonCost() const { return DbEmoji::instance().GetCost(_emoticonId); }
  int RewardCondition() const { return DbEmoji::instance().GetInt(_emoticonId, DbEmoji_Int::reward_from); }
  bool HasEmoticon() const { return Data().user()->HasEmoji(_emoticonId); }
  bool IsNotEnoughMoney() const { return Data().user()->gem < EmoticonCost(); }
  void OnEmoticonBuy();

 private:
  int _emoticonId = 0;
};

class EmoticonDetailView : public ViewOf<EmoticonDetailUI> {
 public:
  Ref<Animator> emoticonAnimator;
  Ref<UiLabel> costLabel, conditionLabel;
  Ref<Node> doneButton;
  Ref<ClickButton> confirmedButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, emoticonAnimator, costLabel, conditionLabel, doneButton, confirmedButton, closeButton,
         backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(confirmedButton, &EmoticonDetailUI::OnEmoticonBuy);
  }
  void UpdateUI() override {
    const int from = _presenter->RewardCondition();
    const bool own = _presenter->HasEmoticon();
    emoticonAnimator->SetInteger("n_EmojiId", _presenter->EmoticonId());
    confirmedButton->node().SetActive(from == DbEmoji::Sold && !own);
    doneButton->SetActive(from == DbEmoji::Sold && own);
    conditionLabel->SetText(from == DbEmoji::Won ? UIHelper::GetLocalText(3267) : "");
    costLabel->SetText(UIHelper::GetPriceText(_presenter->EmoticonCost(), _presenter->IsNotEnoughMoney()));
  }
};

COMPONENT(EmoticonDetailUI)
COMPONENT(EmoticonDetailView)

void EmoticonDetailUI::OnEmoticonBuy() {
  if (IsNotEnoughMoney())
    return OfferShop(
        3232, [] { Lobby().HideEmoticonInventory(); }, false);
  Request([id = _emoticonId](auto answer) { Data().BuyEmoji(id, answer); },
          [this] {
            Exit(false);
            Lobby().UpdateEmoticonInventory();
            Lobby().OnUserMoneyChanged();
            SoundMngr::instance()->PlaySound(SoundType::Celebrate);
          });
}

void OutgameController::ShowEmoticonDetail(int emoji_id) { Show<EmoticonDetailUI>({}, emoji_id); }

}  // namespace Veltharn::Outgame
