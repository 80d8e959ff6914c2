/*
 * Hands out pockets by index and adds up what the obtained ones hold. TryMakePocket fills the next
 * free slot, SetPocketObtained marks it by the index given out, and both totals count marked slots
 * only. ResetMngr makes old indices invalid until they are given out again.
 */
#include "race/model/course/PocketMngr.h"

#include "core/tables/DbElement.h"
#include "core/tables/DbStage.h"
#include "race/hud/IngameUI.h"

namespace Veltharn::Run::Model {

void PocketMngr::ResetMngr() {
  _pockets = {};
  _nextPocketIndex = 0;
}

bool PocketMngr::TryMakePocket(int& pocketIndex, int& grade) {
  pocketIndex = grade = 0;
  if (_nextPocketIndex >= MaxPocketCount || !_ingameSetting) return false;
  Pocket pocket{true};
  if (!DbStage::instance().TryGetElement(_ingameSetting->GetMapTier(), _ingameSetting->GetMapType(),
                                         pocket.grade, pocket.count) ||
      pocket.count <= 0 || !DbElement::instance().TrySelectRandomElement(pocket.grade, pocket.element_id))
    return false;
  grade = pocket.grade;
  // The index is used up only after both lookups have succeeded, so a failed try leaves the slot
  // free.
  pocketIndex = _nextPocketIndex++;
  _pockets[pocketIndex] = pocket;
  return true;
}

void PocketMngr::SetPocketObtained(int pocketIndex) {
  if (pocketIndex < 0 || pocketIndex >= MaxPocketCount) return;
  Pocket& pocket = _pockets[pocketIndex];
  // A second report for the same pocket ends here and does not reach the UI again.
  if (!pocket.valid || pocket.obtained) return;
  pocket.obtained = true;
  UI::IngameUI::instance()->SetMaterial(GetObtainedMaterialCount());
}

int PocketMngr::GetObtainedMaterialCount() const {
  int count = 0;
  for (const Pocket& pocket : _pockets)
    if (pocket.obtained) count += pocket.count;
  return count;
}

std::vector<std::pair<int, int>> PocketMngr::MakeResults() const {
  std::vector<std::pair<int, int>> results;
  for (const Pocket& pocket : _pockets) {
    if (!pocket.obtained) continue;
    // Pockets of one element are merged: obtained pairs (7, 3), (4, 1) and (7, 2) give (7, 5) and
    // (4, 1).
    const auto same = std::ranges::find(results, pocket.element_id, &std::pair<int, int>::first);
    if (same == results.end())
      results.emplace_back(pocket.element_id, pocket.count);
    else
      same->second += pocket.count;
  }
  return results;
}

}  // namespace Veltharn::Run::Model
