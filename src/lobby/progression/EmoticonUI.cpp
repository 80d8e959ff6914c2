#include "core/JsonHelper.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbEmoji.h"
#include "engine/Tween.h"
#include "engine/ui/ScrollView.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class EmoticonItemUI : public Presenter {
 public:
  Signal<int> onSelected, onEquip;
  float tweenDuration = 0.1f;
  FIELDS(Presenter, tweenDuration)

  bool Enter(int id, bool) override {
    _emoticonId = id;
    return Open();
  }
  bool HasEmoticon() const { return Data().user()->HasEmoji(_emoticonId); }
  bool IsEquip() const {
    return std::ranges::find(Data().EmojiList(), _emoticonId, &EmojiSlotData::emojiId) !=
           Data().EmojiList().end();
  }
  Sprite EmoticonSprite() const { return UIHelper::GetEmoticonSprite(_emoticonId); }
  void OnSelectItemButton() { onSelected(_emoticonId); }
  void OnItemEquip() { onEquip(_emoticonId); }
  void OnItemDetailShow() { Lobby().ShowEmoticonDetail(_emoticonId); }
  void SetActiveSelectFrame(bool on);

 private:
  int _emoticonId = 0;
  bool _isSelected = false;
};

class EmoticonItemView : public ViewOf<EmoticonItemUI> {
 public:
  Ref<Image> emoticonImage;
  Ref<ClickButton> selectButton, equipButton, infoButton;
  Ref<Node> selectFrame, equippedObject, equipAnchor;
  FIELDS(View, emoticonImage, selectButton, equipButton, infoButton, selectFrame, equippedObject, equipAnchor)

  void Initialized() override {
    Click(selectButton, &EmoticonItemUI::OnSelectItemButton);
    Click(equipButton, &EmoticonItemUI::OnItemEquip);
    Click(infoButton, &EmoticonItemUI::OnItemDetailShow);
  }
  void UpdateUI() override {
    const bool own = _presenter->HasEmoticon();
    emoticonImage->SetSprite(_presenter->EmoticonSprite());
    emoticonImage->material = own ? engine::ImageMaterial::None : engine::ImageMaterial::Grey;
    equipAnchor->SetActive(own);
    equippedObject->SetActive(_presenter->IsEquip());
  }
};

// All emoticons, and the moments of a race at which the player's runner shows one by himself.
class EmoticonUI : public ListedPresenter {
 public:
  Ref<EmoticonItemUI> itemTemplate;
  Ref<Node> contentRect;
  Ref<engine::ScrollView> scrollView;
  Ref<engine::Grid> grid;
  Ref<engine::SizeFitter> fitter;
  FIELDS(Presenter, itemTemplate, contentRect, scrollView, grid, fitter)

  void UpdateUI() override;
  void OnSelectedEmoticon(int id) {
    _selectedEmoticonId = id == _selectedEmoticonId ? 0 : id;
    UpdateUI();
  }
  void OnUnselectedEmoticon() { OnSelectedEmoticon(0); }
  void OnSelectedSlot(int slot);
  bool HasSelectedEmoticon() const { return Data().user()->HasEmoji(_selectedEmoticonId); }

 protected:
  void Activated() override;
  void Deactivated() override { SetLayout(true); }
  void Release() override {
    _selectedEmoticonId = 0;
    _order.clear();
  }

 private:
  engine::Routine CalculateContent();
  void SetLayout(bool on) {
    grid->SetEnabled(on);
    fitter->SetEnabled(on);
  }

  std::vector<int> _order;  // as it was on opening
  int _selectedEmoticonId = 0;
  RowSet<int, EmoticonItemUI> _uiDic;
};

class EmoticonView : public ViewOf<EmoticonUI> {
 public:
  enum ESlot {  // moments of a race
    GameStart,
    AttackSuccess,
    AttackFail,
    TakeAttack,
    DefenseSucess,
    TakingLead,
    OvertakingSucess,
    Overtaking,
    Dead
  };
  Ref<TabHandler> slotButtons;
  std::vector<Ref<Image>> slotImages;
  std::vector<Ref<Node>> arrowObjects;
  Sprite emptySprite = nullptr;
  Ref<ClickButton> frameButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, slotButtons, slotImages, arrowObjects, emptySprite, frameButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(frameButton, &EmoticonUI::OnUnselectedEmoticon);
    On(slotButtons->onNotify, [this](int slot) {
      if (_presenter->CanInput()) _presenter->OnSelectedSlot(slot);
    });
  }
  void UpdateUI() override {
    for (const auto& arrow : arrowObjects) arrow->SetActive(_presenter->HasSelectedEmoticon());
    for (size_t slot = 0; slot < slotImages.size(); ++slot) {
      const int id = Data().EmojiList()[slot].emojiId;
      slotImages[slot]->SetSprite(Data().user()->HasEmoji(id) ? UIHelper::GetEmoticonSprite(id)
                                                              : emptySprite);
    }
  }
};

COMPONENT(EmoticonItemUI)
COMPONENT(EmoticonItemView)
COMPONENT(EmoticonUI)
COMPONENT(EmoticonView)

void EmoticonItemUI::SetActiveSelectFrame(bool on) {
  if (std::exchange(_isSelected, on) == on) return;
  engine::StopTweens(&node());
  if (on) {
    engine::ScaleTo(node(), Vec2(1.3f, 1.3f), tweenDuration).SetEase(engine::Ease::Linear);
  } else {
    node().SetLocalScale(1);
  }
  static_cast<EmoticonItemView&>(*_view).selectFrame->SetActive(on);
}

void EmoticonUI::UpdateUI() {
  const User& user = *Data().user();
  if (_order.empty()) {
    _order = DbEmoji::instance().GetKeys();
    std::stable_partition(_order.begin(), _order.end(), [&](int id) { return user.HasEmoji(id); });
  }
  _uiDic.Set(itemTemplate, contentRect, _order, [this](EmoticonItemUI& row, int id) {
    row.onSelected.Set(this, [this](int chosen) { OnSelectedEmoticon(chosen); });
    row.onEquip.Set(this, [this](int chosen) {
      _selectedEmoticonId = chosen;
      UpdateUI();
    });
    row.Enter(id, false);
    row.SetActiveSelectFrame(id == _selectedEmoticonId);
  });
  _uiDic[_selectedEmoticonId]->node().SetLast();  // above its neighbours
  Presenter::UpdateUI();
}

void EmoticonUI::Activated() {
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::emojiNewCount, DbEmoji::instance().SoldCount());
  StartRoutine(CalculateContent());
}

// Once laid out the rows keep their places, whichever is drawn last.
engine::Routine EmoticonUI::CalculateContent() {
  co_await engine::EndOfFrame{};
  co_await engine::EndOfFrame{};
  SetLayout(false);
  scrollView->SetVertical(1);
}

// An emoticon has one place at most; what lay in the slot goes.
void EmoticonUI::OnSelectedSlot(int slot) {
  if (!HasSelectedEmoticon()) return;
  std::vector<EmojiSlotData>& slots = Data().EmojiList();
  const auto before = std::ranges::find(slots, _selectedEmoticonId, &EmojiSlotData::emojiId);
  const bool moved = before != slots.end();
  slots[slot].emojiId = _selectedEmoticonId;
  if (moved) before->emojiId = 0;  // also when it is the same slot: a tap takes it out again
  LocalPrefsHelper::instance().SetString(LocalPrefsKey::userEmojiKey,
                                         engine::ToJson(JsonHelper::ListWrapper<EmojiSlotData>{slots}));
  OnUnselectedEmoticon();
}

void OutgameController::ShowEmoticonInventory() {
  Show<EmoticonUI>([this] { UpdateLobby(); });
}
void OutgameController::HideEmoticonInventory() { Hide<EmoticonUI>(); }
void OutgameController::UpdateEmoticonInventory() { Update<EmoticonUI>(); }

}  // namespace Veltharn::Outgame
