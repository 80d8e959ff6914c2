/*
 * Builds an opponent from the text of a recorded run. Make decodes the run, limits it and only
 * then derives the level and buff data, so both come from the limited values. A bot run is decoded
 * and limited in the same way but adds nothing to that data.
 */
#include "race/record/VillainData.h"

#include <algorithm>

namespace Veltharn::Run::Tool {

static void Limit(PlayData& run, const VillainData::Limits& limits) {
  run.heroLevel = std::clamp(run.heroLevel, 0, limits.heroLevel);
  run.heroSkillLevel = std::clamp(run.heroSkillLevel, 0, limits.skillLevel);

  std::vector<int> items;
  // Items are pairs of id and level; an unknown id goes together with its level. With an itemLevel
  // of 5, {7, 9} becomes {7, 5}.
  for (size_t i = 0; i + 1 < run.itemIdLevels.size(); i += 2) {
    const int id = run.itemIdLevels[i], level = run.itemIdLevels[i + 1];
    if (std::ranges::find(limits.itemIds, id) == limits.itemIds.end()) continue;
    items.insert(items.end(), {id, std::clamp(level, 0, limits.itemLevel)});
  }
  run.itemIdLevels = std::move(items);

  for (float* bonus : {&run.outgameBuff_speed, &run.outgameBuff_damage, &run.outgameBuff_score}) {
    *bonus = std::clamp(*bonus, -1.0f, 10.0f);
  }
  run.outgameBuff_hp = std::clamp(run.outgameBuff_hp, 0, 100'000);
  for (std::vector<int>* scores : {&run.treasureScore, &run.obstacleScore}) {
    // Scores stand at the odd places; the time indexes between them are left alone.
    for (size_t i = 1; i < scores->size(); i += 2) (*scores)[i] = std::max((*scores)[i], 0);
  }
}

std::unique_ptr<VillainData> VillainData::Make(int teamId, int hero_id,
                                               engine::Ref<engine::Node> heroTemplate,
                                               std::string_view playDataStr, std::string_view botDataStr,
                                               int playDataIndex, std::string country, const Limits& limits) {
  constexpr int ItemSlots = 3;
  std::unique_ptr<VillainData> villain(new VillainData);
  villain->_teamId = teamId;
  villain->_template = std::move(heroTemplate);
  villain->_playDataIndex = playDataIndex;
  villain->_playData.SetStr(playDataStr);
  Limit(villain->_playData, limits);
  if (!botDataStr.empty()) {
    // The bot run exists from here on, even if its text proves unreadable and leaves it empty.
    villain->_botData.emplace().SetStr(botDataStr);
    Limit(*villain->_botData, limits);
  }
  villain->_levelData.Set(hero_id, 1, 0, std::move(country));
  villain->_levelData.SetItemCount(ItemSlots);
  villain->_playData.GetLevelData(villain->_levelData);
  villain->_playData.GetBuffData(villain->_buffData);
  return villain;
}

}  // namespace Veltharn::Run::Tool
