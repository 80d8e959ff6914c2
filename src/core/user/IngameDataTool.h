// The player's recent races on this device, and what follows from the server's records of them: results to be
// claimed, the ranking point, the league point.
#pragma once
#include <optional>

#include "core/user/IngamePlayData.h"
#include "core/user/StageRecord.h"

namespace Veltharn {

class IngameDataTool {
 public:
  // --- the race being played: its tag when it starts, at its end the results by rank
  void MakeNewPlayData(std::string tag, int stageType, int mapTier, int mapType, int point, bool rizUde);
  std::string GetRecordTag() const { return _newPlayData ? _newPlayData->tag : std::string(); }
  void ClearResults() { _results.clear(); }
  void AddResult(std::string tag, std::string nickName, std::string countryCode, int heroId, int rank,
                 int point, int bonusPoint, int distance, int teamType, bool isWin);
  void SaveResults();

  // --- when the server answers
  void SetReward(std::string_view tag, const Reward& reward, bool rizUde);
  void UpdateStartPoint(std::string_view tag, bool rizUde);
  // Drops the races that the server's records do not bear out.
  void RemoveOldPlayData();
  void CheckOldPlayData();  // until that was done once
  // The preferences were cleared for another account.
  void Forget();

  // --- past races, newest last. Races of the league and others may share a tag.
  const std::vector<IngamePlayData>& PlayList() { return List(); }
  const IngamePlayData* GetPlayData(std::string_view record_tag, bool rizUde) {
    return Find(record_tag, rizUde);
  }
  std::optional<IngamePlayData> GetPlayDataClone(const StageUserRecord* record, bool rizUde);
  bool SavePlayData() const;
  void RemovePlayData(std::string_view record_tag, bool rizUde);

  // --- what the server's records come to; worked out once per second, and when marked as stale
  int MaxApplyTime() { return std::max(GetSummary().maxApplyTime, MaxRizUdeApplyTime()); }
  int MaxRizUdeApplyTime();
  int MaxRewardableApplyTime() { return GetSummary().maxRewardableApplyTime; }
  int MaxRewardedApplyTime() { return GetSummary().maxRewardedApplyTime; }
  int ReceivableCount() { return GetSummary().receivableCount; }
  int PrevSeasonReceivableCount() { return GetSummary().prevSeasonReceivableCount; }
  int UnrewardedCount() { return GetSummary().unrewardedCount; }
  bool CanReceiveData() { return ReceivableCount() > 0; }
  void ResvUpdateSummary() { _lastSummaryUpdateTime = -1; }
  void ResvUpdateRizUdeSummary() { _lastRizUdeSummaryUpdateTime = -1; }

  // Races left before their end count as read up to this time.
  int GetLastReadApplyTime();
  void SaveLastReadRecordApplyTime(std::string_view record_tag);
  std::shared_ptr<StageUserRecord> GetOldestReceivableRecord();
  std::shared_ptr<StageUserRecord> GetLastRizUdeRecord() const;

  int ResultPoint();
  int RizUdeResultPoint() const;  // after the races whose results have come out
  int RizUdeRealPoint() const;    // after all races

 private:
  // A race is owed while its result waits to be claimed, or to be read when the race was left.
  struct Summary {
    int maxApplyTime = 0, maxRewardableApplyTime = 0, maxRewardedApplyTime = 0;
    int prevSeasonReceivableCount = 0, receivableCount = 0;
    int unrewardedCount = 0;  // with the practice races since the oldest owed one
  };
  std::vector<IngamePlayData>& List();
  IngamePlayData* Find(std::string_view record_tag, bool rizUde);
  const Summary& GetSummary();
  int GetOldestRecordPoint() const;

  std::vector<IngameUserData> _results;
  std::optional<IngamePlayData> _newPlayData;
  std::optional<std::vector<IngamePlayData>> _playList;  // read on first use
  bool _badOldPlayData = true;

  Summary _summary;
  int _maxRizUdeApplyTime = 0;
  int _lastSummaryUpdateTime = -1, _lastRizUdeSummaryUpdateTime = -1;
};

}  // namespace Veltharn
