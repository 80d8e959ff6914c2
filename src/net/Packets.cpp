/*
 * Builds the common part of a race result from the action counts, with the collected elements
 * turned from a map of id and count into a list. Fields not set here keep their defaults until the
 * caller fills them.
 */
#include "net/Packets.h"

namespace Veltharn {

std::vector<ResultElement> GetResultElements(const IngameActionCount& actCount) {
  std::vector<ResultElement> elements;
  for (const auto& [id, count] : actCount.elementIdCount) elements.push_back({id, count});
  return elements;
}

StageResultPacket MakeResult(const std::string& record_tag, int stageType, int mapType, int hero_id,
                             const std::string& play_data, const IngameActionCount* actCount,
                             int apply_delay) {
  // A null actCount becomes a default one, so the lines below need no checks of their own.
  const IngameActionCount count = actCount ? *actCount : IngameActionCount();
  StageResultPacket result;
  result.record_tag = record_tag;
  result.stage_type = stageType;
  result.map_type = mapType;
  result.hero_id = hero_id;
  result.play_point = count.playPoint;
  result.play_data = play_data;
  result.gold = count.gold;
  result.elements = GetResultElements(count);
  result.apply_delay = apply_delay;
  result.attack = count.attack;
  result.defense = count.defense;
  result.jump = count.jump;
  result.dash = count.dash;
  result.destroy = count.destroy;
  return result;
}

}  // namespace Veltharn
