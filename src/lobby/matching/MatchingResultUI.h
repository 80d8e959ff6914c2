#pragma once
#include "lobby/matching/MatchingResultItemUI.h"

namespace Veltharn::Outgame {

// The result of a past race. Its reward is claimed here, doubled after an ad; a league race has none and only
// counts as read. Nothing else leads out.
class MatchingResultUI : public ListedPresenter {
 public:
  Ref<MatchingResultItemUI> itemTemplate;
  Ref<Node> content;
  FIELDS(Presenter, itemTemplate, content)

  explicit MatchingResultUI(bool league = false) : _league(league) {}
  bool Enter(const IngamePlayData& data, bool);
  void UpdateUI() override;
  void OnPressBackButton() override {}

  void OnNormalConfirm();
  void OnAdConfirm() { Claim(true); }

  const IngameUserData* AtRank(int rank) const;  // null: nobody
  std::vector<IngameUserData> Team(int teamType) const;

 private:
  void Claim(bool ad);

  const bool _league;
  IngamePlayData _originPlayData;
  RowSet<int, MatchingResultItemUI> _uiList;
};

}  // namespace Veltharn::Outgame
