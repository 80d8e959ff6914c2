/*
 * Shows the tier of the past season with its gems and claims them when the player confirms.
 * ShowSeasonReward opens the screen only while a reward is due, and OnRewardReceive checks this
 * again before it asks the server. Both a successful claim and one that is no longer due end in
 * closing the screen, while a refusal goes to LeaveIfRefused.
 */
#include "core/tables/DbTier.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// Gems for the tier of the last season. Whoever goes back finds them in the hub.
class SeasonRewardUI : public ListedPresenter {
 public:
  void Exit(bool) override { Close(); }
  void OnRewardReceive() {
    if (!Data().user()->CanGetSeasonReward()) return Exit(false);
    Request([](auto answer) { Data().GetSeasonReward(answer); },
            [this] {
              // The particles start from this screen's node, so they are set off before Exit. With
              // no rewards to show, it just closes.
              if (!Data().GetRewards().empty())
                OutgameHelper::ShowRecieveParticle(node(), [] { Lobby().UpdateLobby(); });
              Exit(false);
            },
            [this] { LeaveIfRefused(); });
  }
};

class SeasonRewardView : public ViewOf<SeasonRewardUI> {
 public:
  Ref<Image> tierImage;
  Ref<UiLabel> descLabel;
  Ref<ClickButton> confirmButton;
  FIELDS(View, tierImage, descLabel, confirmButton)

  void Initialized() override { Click(confirmButton, &SeasonRewardUI::OnRewardReceive); }
  void UpdateUI() override {
    const int tier = Data().user()->past_tier;
    tierImage->SetSprite(UIHelper::GetTierSprite(tier));
    descLabel->SetText(UIHelper::GetLocalText(3153, UIHelper::GetTierName(tier),
                                              DbTier::instance().GetInt(tier, DbTier_Int::reward_gem)));
  }
};

COMPONENT(SeasonRewardUI)
COMPONENT(SeasonRewardView)

void OutgameController::ShowSeasonReward() {
  HideMsg();
  if (Data().user()->CanGetSeasonReward()) Open<SeasonRewardUI>({});
}

}  // namespace Veltharn::Outgame
