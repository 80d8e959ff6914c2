/*
 * Copies the levels and buffs a race is set up with into plain fields of the run and back, and
 * empties or pre-sizes its lists. Items lie in one flat list, id and level by turns, so
 * SetLevelData and GetLevelData must agree on that order. Clear goes through the same setters to
 * put back the starting values.
 */
#include "race/record/PlayData.h"

namespace Veltharn::Run::Tool {

void PlayData::Clear() {
  EachTrack(*this, [](std::vector<int>& track) { track.clear(); });
  for (auto* list : {&treasureScore, &obstacleScore, &emojis}) list->clear();
  pos_y.clear();
  timePos_y.clear();
  accDelta_y = 0;
  ClearLevelData();
  SetBuffData({});
}

void PlayData::Reserve() {
  constexpr int Steps = 12'000;  // 180 s at more than twice the base speed
  pos_y.reserve(Steps);
  EachTrack(*this, [](std::vector<int>& track) { track.reserve(1024); });
  // Scores are pairs, so one event at every step needs two entries a step.
  for (auto* scores : {&treasureScore, &obstacleScore}) scores->reserve(2 * Steps);
}

void PlayData::ClearLevelData() {
  heroLevel = 1;
  heroSkillLevel = 0;
  itemIdLevels.clear();
}

void PlayData::SetLevelData(const Setting::HeroLevelData& data) {
  heroLevel = data.GetLevel();
  heroSkillLevel = data.GetSkillLevel();
  itemIdLevels.clear();
  for (const auto& item : data.GetItems()) {
    // A negative id takes no place, so later items move up: ids 5, -1, 7 come back from
    // GetLevelData in slots 0 and 1.
    if (item.GetItemId() >= 0) itemIdLevels.insert(itemIdLevels.end(), {item.GetItemId(), item.GetLevel()});
  }
}

void PlayData::GetLevelData(Setting::HeroLevelData& data) const {
  data.SetLevel(heroLevel, heroSkillLevel);
  data.ClearItems();
  for (size_t i = 0; i + 1 < itemIdLevels.size(); i += 2) {
    data.SetItem(static_cast<int>(i / 2), itemIdLevels[i], itemIdLevels[i + 1]);
  }
}

void PlayData::SetBuffData(const Setting::OutgameBuffData::BuffSummary& data) {
  outgameBuff_speed = data.GetSpeed();
  outgameBuff_damage = data.GetDamage();
  outgameBuff_score = data.GetScore();
  outgameBuff_hp = data.GetHp();
}

void PlayData::GetBuffData(Setting::OutgameBuffData::BuffSummary& data) const {
  data.Clear();
  data.SetSpeed(outgameBuff_speed);
  data.SetDamage(outgameBuff_damage);
  data.SetScore(outgameBuff_score);
  data.SetHp(outgameBuff_hp);
}

std::vector<int>* PlayData::GetOnOffData(int onOffType) {
  return onOffType >= 0 && onOffType < Size ? &onOffs[onOffType] : nullptr;
}

}  // namespace Veltharn::Run::Tool
