/*
 * Keeps the player's own account of races in local storage as JSON. A race starts with
 * MakeNewPlayData, collects its runners through AddResult and is filed by SaveResults; reward and
 * start point are added later, found by tag and race kind. The list is read on first use and then
 * lives in memory, so a change lasts only once SavePlayData has run. Kept races that the live
 * user's records do not confirm are dropped by RemoveOldPlayData.
 */
#include "core/user/IngameDataTool.h"

#include <map>

#include "core/JsonHelper.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/user/KeptRecord.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"
#include "engine/Text.h"

namespace Veltharn {

using Kept = JsonHelper::ListWrapper<IngamePlayData>;
using Records = std::vector<std::shared_ptr<StageUserRecord>>;

void IngameDataTool::MakeNewPlayData(std::string tag, int stageType, int mapTier, int mapType, int point,
                                     bool rizUde) {
  // Replaces the race made before. Until this has run, AddResult ignores what it is given.
  _newPlayData.emplace().Set(std::move(tag), stageType, mapTier, mapType, point, rizUde);
}

void IngameDataTool::AddResult(std::string tag, std::string nickName, std::string countryCode, int heroId,
                               int rank, int point, int bonusPoint, int distance, int teamType, bool isWin) {
  if (!_newPlayData) return;
  const IngamePlayData& race = *_newPlayData;
  IngameUserData& result = _results.emplace_back();
  // Values are matched by position, so their order must follow IngameUserData.
  result = {std::move(tag),
            std::move(nickName),
            std::move(countryCode),
            heroId,
            rank,
            point,
            bonusPoint,
            distance,
            0,
            0,
            teamType,
            isWin};
  result.SetTierPoint(race.stageType, race.mapTier, race.rizUde, race.point);
  result.SetBoxKeyCount(race.stageType, race.rizUde);
}

void IngameDataTool::SaveResults() {
  // The lines below read _newPlayData without a test of their own, so this check has to come
  // first.
  if (GetRecordTag().empty()) return;
  // Saving the same race again replaces its entry instead of adding a second one.
  RemovePlayData(_newPlayData->tag, _newPlayData->rizUde);
  List().push_back(*_newPlayData);
  List().back().userList = _results;
  SavePlayData();
}

void IngameDataTool::SetReward(std::string_view tag, const Reward& reward, bool rizUde) {
  IngamePlayData* race = Find(tag, rizUde);
  if (!race) return;
  race->SetReward(reward);
  SavePlayData();
}

void IngameDataTool::UpdateStartPoint(std::string_view tag, bool rizUde) {
  const User* user = LiveUser();
  const auto record =
      user ? FindBy(user->rizude.records, &StageUserRecord::record_tag, std::string(tag)) : nullptr;
  // Without a user, a record or a kept race nothing changes and nothing is written.
  IngamePlayData* race = record ? Find(tag, rizUde) : nullptr;
  if (!race) return;
  race->SetStartPoint(record->start_point);
  SavePlayData();
}

namespace {

// Of two records of one race the later one counts.
std::map<std::string_view, const StageUserRecord*> ByTag(const Records& records, bool onlyRewardable) {
  // Keys and pointers refer into the records, so the list must outlive the map and stay unchanged
  // meanwhile.
  std::map<std::string_view, const StageUserRecord*> byTag;
  for (const auto& record : records) {
    if (record->record_tag.empty() || (onlyRewardable && !record->rewardable)) continue;
    // A new tag starts with a null entry, which its first record fills.
    const StageUserRecord*& found = byTag[record->record_tag];
    if (!found || record->apply_time >= found->apply_time) found = record.get();
  }
  return byTag;
}

bool BearsOut(const StageUserRecord& record, const IngamePlayData& race, std::string_view userTag) {
  const IngameUserData* own = race.GetUserData(userTag);
  // The outcome is read by kind of race: in a team match a nonzero result means a win, otherwise
  // the result must equal the rank, such as 2 for second place.
  return record.stage_type == race.stageType && record.map_type == race.mapType && own &&
         own->heroId == record.hero_id && own->point == record.play_point &&
         (race.IsTeamMatch() ? own->isWin == (record.result != 0) : own->rank == record.result);
}

}  // namespace

void IngameDataTool::RemoveOldPlayData() {
  const User* user = LiveUser();
  // Leaving here keeps _badOldPlayData set, so CheckOldPlayData tries again on its next call.
  if (!user || List().empty()) return;
  // A normal race is kept only while its record is rewardable; league races need just a matching
  // record.
  const auto races = ByTag(user->records, true), leagueRaces = ByTag(user->rizude.records, false);
  const size_t removed = std::erase_if(List(), [&](const IngamePlayData& race) {
    const auto& records = race.rizUde ? leagueRaces : races;
    const auto found = records.find(race.tag);
    return found == records.end() || !BearsOut(*found->second, race, user->tag);
  });
  if (removed) SavePlayData();
  _badOldPlayData = false;
}

void IngameDataTool::CheckOldPlayData() {
  if (_badOldPlayData) RemoveOldPlayData();
}

void IngameDataTool::Forget() {
  // Changes not yet saved are lost. The next access reads the storage again, and the next check
  // compares the races anew.
  _playList.reset();
  _badOldPlayData = true;
}

std::vector<IngamePlayData>& IngameDataTool::List() {
  if (!_playList) {
    Kept kept;
    // A failed read leaves an empty list in place, so reading is not tried again until Forget.
    _playList =
        ReadKept(LocalPrefsKey::ingameDataKey, kept) ? std::move(kept.list) : std::vector<IngamePlayData>();
  }
  return *_playList;
}

IngamePlayData* IngameDataTool::Find(std::string_view record_tag, bool rizUde) {
  auto& races = List();
  // Searches from the newest entry. The pointer returned holds only until the list grows, shrinks
  // or is forgotten.
  const auto found = std::find_if(races.rbegin(), races.rend(), [&](const IngamePlayData& race) {
    return race.rizUde == rizUde && race.tag == record_tag;
  });
  return found == races.rend() ? nullptr : &*found;
}

std::optional<IngamePlayData> IngameDataTool::GetPlayDataClone(const StageUserRecord* record, bool rizUde) {
  const IngamePlayData* race = record ? Find(record->record_tag, rizUde) : nullptr;
  if (!race) return {};
  // Callers get an object of their own, since a pointer from Find would not survive changes to the
  // list.
  IngamePlayData clone;
  race->CopyTo(clone);
  return clone;
}

bool IngameDataTool::SavePlayData() const {
  // A list that was not loaded must not be written, or it would replace the stored races with
  // nothing.
  if (!_playList) return false;
  LocalPrefsHelper::instance().SetString(LocalPrefsKey::ingameDataKey, engine::ToJson(Kept{*_playList}));
  return true;
}

void IngameDataTool::RemovePlayData(std::string_view record_tag, bool rizUde) {
  // Changes only the list in memory; the caller has to save.
  std::erase_if(List(),
                [&](const IngamePlayData& race) { return race.rizUde == rizUde && race.tag == record_tag; });
}

}  // namespace Veltharn
