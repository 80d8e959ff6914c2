#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/Node.h"
#include "race/record/PlayData.h"

namespace Veltharn::Run::Tool {

// One recorded opponent of a race.
class VillainData {
 public:
  // What the game's tables allow. A recording comes from the opponent's own device and may claim anything.
  struct Limits {
    int heroLevel, skillLevel, itemLevel;
    std::span<const int> itemIds;
  };

  // An unreadable run counts as empty; an empty bot text means that there is no bot run.
  static std::unique_ptr<VillainData> Make(int teamId, int hero_id, engine::Ref<engine::Node> heroTemplate,
                                           std::string_view playDataStr, std::string_view botDataStr,
                                           int playDataIndex, std::string country, const Limits& limits);
  VillainData(const VillainData&) = delete;

  int GetTeamId() const { return _teamId; }
  const engine::Ref<engine::Node>& GetTemplate() const { return _template; }
  const Setting::HeroLevelData& GetLevelData() const { return _levelData; }
  const Setting::OutgameBuffData::BuffSummary& GetOutgameBuffData() const { return _buffData; }
  PlayData& GetPlayData() { return _playData; }
  PlayData* GetBotData() { return _botData ? &*_botData : nullptr; }
  int GetPlayDataIndex() const { return _playDataIndex; }

 private:
  VillainData() = default;

  int _teamId = 0;
  engine::Ref<engine::Node> _template;
  Setting::HeroLevelData _levelData;
  Setting::OutgameBuffData::BuffSummary _buffData;
  PlayData _playData;
  std::optional<PlayData> _botData;
  int _playDataIndex = 0;
};

}  // namespace Veltharn::Run::Tool
