// While widgets of the HUD are still to come, races run without them. Real definitions take the place of
// these weak ones as they arrive.
#include "race/view/IngameHud.h"
#include "race/view/IngameStartFx.h"
#include "race/view/IngameUI.h"
#include "race/view/Leaderboard.h"
#include "race/view/ResultLeaderboard.h"
#include "race/view/TutorialHud.h"

// The linker keeps a strong definition over a weak one of the same signature, with no
// duplicate-symbol error. If the signature differs, the body here is not replaced. A linker
// usually does not pull an object out of a static library merely to override a weak body it
// already has.
#define WEAK __attribute__((weak))

namespace Veltharn::Run {

namespace View {

// Leaves _onBoard as it was; SetRealPos_x is inline in the header and still stores its value.
WEAK void StatusBoardObj::SetOnBoard(bool) {}
// The last three flags are knockDown, lockOn and siren in that order; all are bool, so swapped
// ones would still compile.
WEAK void StatusBoardPiece::UpdateView(float, bool, float, bool, bool, bool) {}
WEAK void StatusBoardPiece::ShowHitFx() {}

}  // namespace View

namespace UI {

// IngameUI below hands out no HpBar, so a caller has to test the pointer before it gets to these.
WEAK void HpBar::SetAnchor(Node*) {}
WEAK void HpBar::Show(bool) {}
WEAK void HpBar::Clear() {}
WEAK void HpBar::SetHpRatio(float) {}
WEAK void HpBar::SetSkillRatio(float) {}
WEAK void HpBar::SetSkillCount(int) {}
WEAK void HpBar::SetDashCount(int) {}
WEAK void HpBar::SetCountry(const std::string&) {}
WEAK void HpBar::SetEmoticon(int) {}
WEAK void HpBar::HideEmoticon() {}
// False for any item, so code that acts on true is not run.
WEAK bool HpBar::ShowRandomBoxItem(const Setting::RandomBoxData*, int) { return false; }
WEAK void HpBar::HideRandomBoxItem() {}
WEAK float HpBar::GetItemButtonFxDelay() const { return 0; }

WEAK void EquippedItem::SetCool(float, float) {}
WEAK void EquippedItem::ClearCool() {}
WEAK void EquippedItemSet::SetItemCount(int) {}
WEAK void EquippedItemSet::SetItemIcon(int, int) {}
WEAK void EquippedItemSet::ClearItemIcon(int) {}
// No slot at any index, so SetCool and ClearCool above are not reached through this.
WEAK EquippedItem* EquippedItemSet::GetItem(int) const { return nullptr; }
WEAK void EquippedItemSet::ClearAllCool() {}

WEAK void Ranker::SetHp(float) {}
WEAK void Ranker::SetFinished(bool) {}
WEAK void Leaderboard::HideAllRankers() {}
// What is made and what is looked up later are both null, so callers see the same answer either
// way.
WEAK Ranker* Leaderboard::MakeMyView(engine::SpriteRef, const std::string&) { return nullptr; }
WEAK Ranker* Leaderboard::MakeEnemyView(int, engine::SpriteRef, const std::string&) { return nullptr; }
WEAK Ranker* Leaderboard::MakeTeamView(int, engine::SpriteRef, const std::string&) { return nullptr; }
WEAK Ranker* Leaderboard::GetMyView() const { return nullptr; }
WEAK Ranker* Leaderboard::GetRankerView(int) const { return nullptr; }
WEAK bool Leaderboard::SetRanking(Ranker*, int) { return false; }
WEAK void Leaderboard::ResetLeaderboard() {}

WEAK void ResultLeaderboard::HideAllRankers() {}
// Null needs no definition of ResultRanker; the forward declaration in the header is enough.
WEAK ResultRanker* ResultLeaderboard::MakeMyView(int, const std::string&, bool, const std::string&) {
  return nullptr;
}
WEAK ResultRanker* ResultLeaderboard::MakeTeamView(int, int, const std::string&, const std::string&) {
  return nullptr;
}
WEAK ResultRanker* ResultLeaderboard::MakeEnemyView(int, int, const std::string&, bool, const std::string&) {
  return nullptr;
}
WEAK void ResultLeaderboard::UpdateMyRank(int, int, int, bool) {}
WEAK void ResultLeaderboard::UpdateVillainRank(int, int, int, int, bool) {}
// The callback is neither kept nor called, so nothing that waits for it goes on from here.
WEAK void ResultLeaderboard::Show(int, const std::string&, std::function<void()>, bool) {}
// Hide in the header calls this overload, so a real body here serves both.
WEAK void ResultLeaderboard::Show(bool) {}

WEAK void TutorialHud::ShowTalk(int) {}
WEAK void TutorialHud::HideTalk(bool) {}
WEAK void TutorialHud::UpdateTalkPos(Node*) {}
WEAK void TutorialHud::ShowHighlight(HighlightType, Node*, bool) {}
WEAK void TutorialHud::HideHighlight() {}
WEAK void TutorialHud::UpdateObstacleHighlight(Node*) {}
WEAK void TutorialHud::ResetHud() {}

WEAK void IngameHud::ShowHud(HudType, bool) {}
WEAK void IngameHud::ShowHudsAll(bool) {}
WEAK Node* IngameHud::GetHudTr(HudType) const { return nullptr; }
WEAK void IngameStartFx::Show(int, int, bool, std::function<void()>) {}
WEAK void IngameStartFx::Show(bool) {}

// Null even after SetInstance, which stores nothing. Real bodies for the two belong together: with
// only SetInstance replaced, instance would still give null.
WEAK IngameUI* IngameUI::instance() { return nullptr; }
WEAK void IngameUI::SetInstance(IngameUI*) {}
WEAK void IngameUI::Init(Setting::IngameSetting*, std::function<void()>) {}
WEAK void IngameUI::ResetUI() {}
WEAK void IngameUI::UpdateView() {}
WEAK void IngameUI::ShowPauseButton() {}
WEAK void IngameUI::ShowPausePopup(bool) {}
// False also after ShowPausePopup(true), as no state is kept.
WEAK bool IngameUI::IsPausePopupOn() const { return false; }
WEAK void IngameUI::ShowDeadPopup() {}
WEAK void IngameUI::ShowResult(Setting::IngameSetting*, int, bool, int, int, const IngameActionCount*,
                               const std::string&, bool, float, bool) {}
WEAK void IngameUI::HideStatusBoard() {}
// Each getter answers on its own, so real parts can arrive one at a time while callers test the
// rest for null.
WEAK IngameHud* IngameUI::GetIngameHud() const { return nullptr; }
WEAK IngameResult* IngameUI::GetResult() const { return nullptr; }
WEAK IngameStartFx* IngameUI::GetIngameStartFx() const { return nullptr; }
WEAK Leaderboard* IngameUI::GetLeaderboard() const { return nullptr; }
WEAK ResultLeaderboard* IngameUI::GetResultLeaderboard() const { return nullptr; }
// Null here too, so test it before writing any field.
WEAK Setting::AttackLogData* IngameUI::MakeAttackLogData() { return nullptr; }
WEAK ActionInput* IngameUI::GetActInput() const { return nullptr; }
WEAK DirectionInput* IngameUI::GetDirInput() const { return nullptr; }
WEAK HpBar* IngameUI::MakeMyHpBar() { return nullptr; }
WEAK HpBar* IngameUI::MakeFriendHpBar(int) { return nullptr; }
WEAK HpBar* IngameUI::MakeEnemyHpBar(int) { return nullptr; }
// Matches the Make calls above: they give null, so there is nothing to release.
WEAK void IngameUI::DestroyHpBar(HpBar*) {}
WEAK View::StatusBoardPiece* IngameUI::MakeMyStatusBoardPiece(int) { return nullptr; }
WEAK View::StatusBoardPiece* IngameUI::MakeFriendStatusBoardPiece(int, int) { return nullptr; }
WEAK View::StatusBoardPiece* IngameUI::MakeEnemyStatusBoardPiece(int, int) { return nullptr; }
WEAK View::StatusBoardObj* IngameUI::MakeStatusBoardMissile(View::StatusBoardMissileType) { return nullptr; }
WEAK void IngameUI::SetDash(int, float, bool) {}
WEAK void IngameUI::SetScore(int) {}
WEAK void IngameUI::SetCoin(int) {}
WEAK void IngameUI::SetMaterial(int) {}
WEAK void IngameUI::SetDistance(int) {}
WEAK void IngameUI::SetSpeed(float) {}
WEAK void IngameUI::SetItemIcons(const Setting::RandomBoxData*, int, bool, int, bool) {}
WEAK EquippedItemSet* IngameUI::GetEquippedItems() const { return nullptr; }
WEAK void IngameUI::ShowCannotDashWarning(bool) {}
WEAK void IngameUI::ShowAttackLog(HeroId*, HeroId*, Setting::ItemType) {}

}  // namespace UI
}  // namespace Veltharn::Run
