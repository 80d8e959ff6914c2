/*
 * Holds the results of one runner's race as plain values, so a copy is a complete snapshot. Rank
 * and counts are written by small setters during the race, while the two update methods are the
 * entry points for the scores and take what they need as arguments, keeping no pointer in a field.
 * The flags for rank and final score tell a real value from a default, since both start at 0.
 */
#pragma once
#include "race/record/PlayDataReader.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

class HeroStat;

// What a runner has achieved: rank, final score, counts. An opponent whose race was cut short gets what it
// would still have collected.
class PlaySummary {
 public:
  using BuffSummary = Setting::OutgameBuffData::BuffSummary;

  // The rank is stored even when `isNullRank` is true. As 0 means first place, a caller must ask
  // `HasRank` before it trusts the number.
  void SetRank(int rank, bool isNullRank) {
    _rank = rank;
    _hasRank = !isNullRank;
  }
  int GetRank() const { return _rank; }  // 0: first
  bool HasRank() const { return _hasRank; }

  // `reader`: null for the user's hero.
  void UpdateFinalScore(bool timeOver, float totalDistDelta_x, HeroStat* stat, Tool::PlayDataReader* reader,
                        const BuffSummary* outgameBuff, const Setting::IngameSetting* ingameSetting);
  // Takes stat and reader as const, whereas `UpdateFinalScore` may change both.
  void UpdateAfterRaceScore(bool timeOver, const HeroStat* stat, const Tool::PlayDataReader* reader,
                            const Setting::IngameSetting* ingameSetting);
  bool HasFinalScore() const { return _hasFinalScore; }
  int GetFinalScore() const { return _finalScore; }
  int GetBonusScore() const { return _bonusScore; }
  int GetFinalTotalDistForUi() const { return _finalTotalDistForUi; }
  bool IsAfterRaceEnd() const { return _afterRaceEnd; }
  int GetAfterRaceScore() const { return _afterRaceScore; }
  int GetAfterRaceDistForUi() const { return _afterRaceDistForUi; }

  void IncDefSuccessCount() { ++_defSuccessCount; }
  void IncJumpCount() { ++_jumpCount; }
  void IncDashCount() { ++_dashCount; }
  void IncDestroyCount() { ++_destroyCount; }
  void IncRandomBoxUseCount() { ++_randomBoxUseCount; }
  int GetDefSuccessCount() const { return _defSuccessCount; }
  int GetJumpCount() const { return _jumpCount; }
  int GetDashCount() const { return _dashCount; }
  int GetDestroyCount() const { return _destroyCount; }
  int GetRandomBoxUseCount() const { return _randomBoxUseCount; }

  // Assigns a default object, so a new field is reset here only if it has a default initializer.
  void Clear() { *this = {}; }

 private:
  int _rank = 0;
  bool _hasRank = false, _hasFinalScore = false;
  int _finalScore = 0, _bonusScore = 0, _finalTotalDistForUi = 0;
  bool _afterRaceEnd = false;
  int _afterRaceScore = 0, _afterRaceDistForUi = 0;
  int _defSuccessCount = 0, _jumpCount = 0, _dashCount = 0, _destroyCount = 0, _randomBoxUseCount = 0;
};

}  // namespace Veltharn::Run::Model
