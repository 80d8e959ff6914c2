#include "core/tables/DbTier.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// One tier: where it begins and what reaching it brings.
class RankInfoItemUI : public Presenter {
 public:
  bool Enter(int rankId, bool) override {
    _rankId = rankId;
    return Open();
  }
  int RankId() const { return _rankId; }

 private:
  int _rankId = 0;
};

class RankInfoItemView : public ViewOf<RankInfoItemUI> {
 public:
  Ref<UiLabel> rankNameLabel, rankScoreLabel, gemRewardLabel;
  Ref<Image> rankImage;
  Ref<Node> lockObject;
  FIELDS(View, rankNameLabel, rankScoreLabel, gemRewardLabel, rankImage, lockObject)

  void UpdateUI() override {
    const int tier = _presenter->RankId();
    const auto& table = DbTier::instance();
    rankNameLabel->SetText(UIHelper::GetTierName(tier));
    rankScoreLabel->SetText(Format("{0:#,0}+", table.GetInt(tier, DbTier_Int::point)));
    gemRewardLabel->SetText(Format("{0:#,0}", table.GetInt(tier, DbTier_Int::reward_gem)));
    rankImage->SetSprite(UIHelper::GetTierSprite(tier));
    lockObject->SetActive(Data().user()->tier < tier);
  }
};

// The ladder of all tiers.
class RankInfoUI : public ListedPresenter {
 public:
  Ref<RankInfoItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  void UpdateUI() override { _uiDic.Set(itemTemplate, contentRect, DbTier::instance().GetKeys()); }

 private:
  RowSet<int, RankInfoItemUI> _uiDic;
};

class RankInfoView : public ViewOf<RankInfoUI> {
 public:
  Ref<ExitButton> cancelButton, backgroundButton;
  FIELDS(View, cancelButton, backgroundButton)

  void Initialized() override { ExitBy(cancelButton, backgroundButton); }
};

COMPONENT(RankInfoItemUI)
COMPONENT(RankInfoItemView)
COMPONENT(RankInfoUI)
COMPONENT(RankInfoView)

void OutgameController::ShowRankDetail() { Show<RankInfoUI>({}); }

}  // namespace Veltharn::Outgame
