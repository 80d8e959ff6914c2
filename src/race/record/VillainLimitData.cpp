/*
 * Turns the user's tier and points into ratios for the opponents' hp and score. Both point setters
 * end in SetRow, which resets the object, finds the tier's row and interpolates between its ends.
 * If no row matches, tier 0 and ratios of 1 remain.
 */
#include "race/record/VillainLimitData.h"

#include "core/tables/DbStage.h"
#include "net/DataMngr.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Tool {

namespace {

struct Row {
  int tier, pointMin, pointMax;
  float hpRatioMin, hpRatioMax, scoreRatioMin, scoreRatioMax;
};
constexpr Row Rows[] = {
    {1, 0, 200, 0.75f, 0.85f, 0.75f, 0.85f},
    {2, 200, 1000, 0.85f, 0.95f, 0.85f, 0.95f},
    {3, 1000, 2000, 0.95f, 1, 0.95f, 1},
    {DbStage::RIZUDE_MAP_TIER, 0, 2000, 0.9f, 1, 0.85f, 1},
};

}  // namespace

VillainLimitData VillainLimitData::instance;

void VillainLimitData::Init(Setting::IngameSetting* ingameSetting) {
  Clear();
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr || !ingameSetting) return;
  if (!ingameSetting->IsRizUdeLeague()) return SetTierPoint(dataMngr->user()->tier, dataMngr->user()->point);
  if (const IngameDataTool* races = dataMngr->Races()) SetRizUdePoint(races->RizUdeRealPoint());
}

void VillainLimitData::SetTierPoint(int tier, int point) {
  // The league's row shares the table, so a tier that reaches its number becomes 0 and can't pick
  // it.
  SetRow(tier < DbStage::RIZUDE_MAP_TIER ? tier : 0, point);
}

void VillainLimitData::SetRizUdePoint(int point) { SetRow(DbStage::RIZUDE_MAP_TIER, point); }

void VillainLimitData::SetRow(int tier, int point) {
  Clear();
  for (const Row& row : Rows) {
    if (row.tier != tier) continue;
    _tier = tier;
    // Points outside the range give opponents full strength.
    if (point < row.pointMin || point > row.pointMax) return;
    // Tier 2 with 600 points gives (600 - 200) / 800 = 0.5, and so 0.9 for both ratios.
    const float ratio =
        static_cast<float>(point - row.pointMin) / static_cast<float>(row.pointMax - row.pointMin);
    _hpRatio = engine::Lerp(row.hpRatioMin, row.hpRatioMax, ratio);
    _scoreRatio = engine::Lerp(row.scoreRatioMin, row.scoreRatioMax, ratio);
  }
}

}  // namespace Veltharn::Run::Tool
