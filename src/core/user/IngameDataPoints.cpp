/*
 * Works out from the live user's race records which results still wait for a reward and how many
 * points the player has, separately for league races. GetSummary and MaxRizUdeApplyTime reuse
 * their result within one server second. A locally stored time marks what the player has read;
 * together with the claimed records it decides which forced quits are settled. Points come from
 * the latest settled record, adjusted when the season has changed since.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbTier.h"
#include "core/user/HalfMonth.h"
#include "core/user/IngameDataTool.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"
#include "engine/Text.h"

namespace Veltharn {

namespace {

using RecordPtr = std::shared_ptr<StageUserRecord>;
using Records = std::vector<RecordPtr>;

const Records& UserRecords() {
  // Callers get a reference, so the empty list has to outlive the call.
  static const Records none;
  const User* user = LiveUser();
  return user ? user->records : none;
}
const Records& LeagueRecords() {
  static const Records none;
  const User* user = LiveUser();
  return user ? user->rizude.records : none;
}

// Of equal times the later one in the list.
RecordPtr FindLatest(const Records& records, auto counts) {
  RecordPtr latest;
  for (const RecordPtr& record : records)
    if (counts(*record) && (!latest || record->apply_time >= latest->apply_time)) latest = record;
  return latest;
}

bool IsPrevSeasonRecord(int applyTime) { return !IsInThisHalfMonth(applyTime); }

// The season has changed since this race, the last one that counted.
bool IsRecentlyRecordInPrevSeason(const StageUserRecord& record) {
  const Records& records = UserRecords();
  // Later practice races and races of the present season do not matter here; a later counted race
  // from a past season does.
  return IsPrevSeasonRecord(record.apply_time) &&
         std::none_of(records.begin(), records.end(), [&](const RecordPtr& other) {
           return !other->IsPractice() && other->apply_time > record.apply_time &&
                  IsPrevSeasonRecord(other->apply_time);
         });
}

int GetTierStartPoint(int resultPoint) {
  const DbTier& tiers = DbTier::instance();
  const User* user = LiveUser();
  // The reached tier is capped by max_tier: points worth tier 6 with a max_tier of 4 give the
  // start of tier 4.
  return user ? tiers.GetInt(std::min(tiers.GetTier(resultPoint), user->max_tier), DbTier_Int::point) : 0;
}

int LeaguePointAfter(const RecordPtr& record) {
  // League points do not carry over, so a record from a past season is worth 0.
  return record && !IsPrevSeasonRecord(record->apply_time) ? record->result_point : 0;
}

int GetLastReadRecord() { return LocalPrefs().GetInt(LocalPrefsKey::lastReadRecordKey); }
void SetLastReadRecord(int time) {
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::lastReadRecordKey, time);
}

}  // namespace

const IngameDataTool::Summary& IngameDataTool::GetSummary() {
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  const Records& records = UserRecords();
  // A record that changes within the same second shows up only in the next one. An emptied list is
  // summed anew at once, so old sums do not linger.
  if (_lastSummaryUpdateTime == now && !records.empty()) return _summary;
  _lastSummaryUpdateTime = now;
  Summary& s = _summary = {};
  for (const RecordPtr& record : records) {
    s.maxApplyTime = std::max(s.maxApplyTime, record->apply_time);
    if (record->IsClaimed()) s.maxRewardedApplyTime = std::max(s.maxRewardedApplyTime, record->apply_time);
  }
  // Needs the latest claimed time of the whole list, hence the separate pass before this one.
  const int lastRead = std::max(GetLastReadRecord(), s.maxRewardedApplyTime);
  std::optional<int> oldestOwed;
  for (const RecordPtr& record : records) {
    const int time = record->apply_time;
    // Passes unclaimed results, and forced quits that the player has not read yet.
    if (!record->IsUnclaimed() && !(record->IsForceQuit() && time > lastRead)) continue;
    s.maxRewardableApplyTime = std::max(s.maxRewardableApplyTime, time);
    // A result stamped with the current second is owed but not yet receivable. With now at 100,
    // unclaimed results at 90 and 100 give one receivable and two unrewarded.
    if (time < now) {
      ++s.receivableCount;
      s.prevSeasonReceivableCount += IsPrevSeasonRecord(time);
    }
    ++s.unrewardedCount;
    oldestOwed = std::min(oldestOwed.value_or(time), time);
  }
  // Practice races count from the oldest owed result on, so that time must be final first. With
  // results owed at 50 and 80, a practice race at 60 counts and one at 40 does not.
  for (const RecordPtr& record : records)
    s.unrewardedCount += oldestOwed && record->IsPractice() && record->apply_time >= *oldestOwed;
  return s;
}

int IngameDataTool::MaxRizUdeApplyTime() {
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  if (_lastRizUdeSummaryUpdateTime != now) {
    const auto latest = FindLatest(LeagueRecords(), [](auto&) { return true; });
    _maxRizUdeApplyTime = latest ? std::max(latest->apply_time, 0) : 0;
    // Without records the time is not noted, so a list that arrives within this second is still
    // seen.
    if (latest) _lastRizUdeSummaryUpdateTime = now;
  }
  return _maxRizUdeApplyTime;
}

int IngameDataTool::GetLastReadApplyTime() {
  const int stored = GetLastReadRecord(), rewarded = MaxRewardedApplyTime();
  if (stored >= rewarded) return stored;
  // Claiming implies reading, so the mark catches up: stored 50 and claimed 80 saves and returns
  // 80.
  SetLastReadRecord(rewarded);
  return rewarded;
}

void IngameDataTool::SaveLastReadRecordApplyTime(std::string_view record_tag) {
  for (const RecordPtr& record : UserRecords())
    if (engine::EqualsIgnoreCase(record->record_tag, record_tag))
      return SetLastReadRecord(record->apply_time);
}

RecordPtr IngameDataTool::GetOldestReceivableRecord() {
  const int lastRead = GetLastReadApplyTime();
  RecordPtr oldest;
  // A result that is not marked rewardable still qualifies while it is newer than the mark. Of
  // equal times the first in the list stays.
  for (const RecordPtr& record : UserRecords())
    if (!record->rewarded && (record->rewardable || record->apply_time > lastRead) &&
        (!oldest || record->apply_time < oldest->apply_time))
      oldest = record;
  return oldest;
}

RecordPtr IngameDataTool::GetLastRizUdeRecord() const {
  const Records& records = LeagueRecords();
  // A single league record yields null too. Of equal times max_element picks the first, unlike
  // FindLatest.
  if (records.size() < 2) return nullptr;
  const auto latest = std::max_element(records.begin(), records.end(), [](const auto& a, const auto& b) {
    return a->apply_time < b->apply_time;
  });
  return IsPrevSeasonRecord((*latest)->apply_time) ? nullptr : *latest;
}

int IngameDataTool::ResultPoint() {
  const int lastRead = GetLastReadApplyTime();
  // A result settles when its reward is claimed, a forced quit when it has been read. The mark is
  // fetched first because that call may move it forward.
  const auto settled = FindLatest(UserRecords(), [&](const StageUserRecord& record) {
    return record.IsClaimed() || (record.IsForceQuit() && record.apply_time <= lastRead);
  });
  if (!settled) return GetOldestRecordPoint();
  // In a new season the player starts where the reached tier starts.
  return IsRecentlyRecordInPrevSeason(*settled) ? GetTierStartPoint(settled->result_point)
                                                : settled->result_point;
}

int IngameDataTool::GetOldestRecordPoint() const {
  RecordPtr oldest;
  for (const RecordPtr& record : UserRecords())
    if (!oldest || record->apply_time <= oldest->apply_time) oldest = record;
  if (!oldest) return 0;
  if (IsRecentlyRecordInPrevSeason(*oldest)) return GetTierStartPoint(oldest->result_point);
  // With nothing settled yet, a counted race with result 120 and start_point 30 gives 90, a
  // practice race the full 120.
  return oldest->result_point - (oldest->IsPractice() ? 0 : oldest->start_point);
}

int IngameDataTool::RizUdeResultPoint() const {
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  // Races stamped with the current second are left out here, while RizUdeRealPoint includes them.
  return LeaguePointAfter(
      FindLatest(LeagueRecords(), [&](const StageUserRecord& record) { return record.apply_time < now; }));
}

int IngameDataTool::RizUdeRealPoint() const {
  return LeaguePointAfter(FindLatest(LeagueRecords(), [](auto&) { return true; }));
}

}  // namespace Veltharn
