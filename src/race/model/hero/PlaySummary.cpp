/*
 * Settles a runner's result at the end of the race. UpdateFinalScore fixes the final values; for a
 * recorded runner who could still go on, it adds what the recording is expected to bring.
 * UpdateAfterRaceScore then lets the shown values climb towards them until the reader, the
 * recording or the time has ended.
 */
#include "race/model/hero/PlaySummary.h"

#include "race/model/IngameUpdater.h"
#include "race/model/hero/HeroStat.h"
#include "race/record/VillainLimitData.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using Setting::IngameSetting;

void PlaySummary::UpdateFinalScore(bool timeOver, float totalDistDelta_x, HeroStat* stat,
                                   Tool::PlayDataReader* reader, const BuffSummary* outgameBuff,
                                   const IngameSetting* ingameSetting) {
  // Taken as finished at first; just a recording with at least one more step reopens it below.
  _hasFinalScore = _afterRaceEnd = true;
  double score = stat ? stat->GetScore() : 0;
  float dist = totalDistDelta_x;
  const int now = reader ? reader->GetPosTimeIndex() : 0;
  int end = now;

  const Setting::MoveData* moveData = ingameSetting ? ingameSetting->moveData.get() : nullptr;
  if (reader && stat && !stat->IsDead() && !timeOver && moveData &&
      moveData->speedScaleMin > engine::Tolerance) {
    const float step = IngameUpdater::PhyUpdateInterval / moveData->speedScaleMin;
    const auto restTime = static_cast<float>(Setting::GlobalHandler::instance().GetPlayRestTime());
    end = reader->ExpectEndTimeIndex(stat->GetRestHp(), restTime, stat->GetDamagePerSecond(),
                                     static_cast<float>(stat->GetObstacleDamage()),
                                     static_cast<float>(stat->GetScreenOutDamage()), step);
    if (end - now < 1) {
      end = now;
    } else {
      _afterRaceEnd = false;
      // Starts at now + 1 because the present index is already in the score. A negative sum counts
      // as 0.
      const int64_t gain = std::max<int64_t>(reader->GetTreasureScoreSum(now + 1, end), 0) +
                           std::max<int64_t>(reader->GetObstacleScoreSum(now + 1, end), 0);
      if (gain >= 1) {
        const auto plain = static_cast<float>(gain);
        // The recording holds gains without bonuses, so the outgame bonus and the score ratio are
        // applied here.
        const float buffed = outgameBuff ? outgameBuff->GetBuffedScore(plain) : plain;
        score += engine::ToInt(buffed * Tool::VillainLimitData::instance.GetScoreRatio() + 0.5f);
      }
      // Assumes the base speed for the rest: 50 steps of 0.04 seconds at speed 5 add 10.
      if (ingameSetting->moveSpeed > 0)
        dist += step * static_cast<float>(end - now) * ingameSetting->moveSpeed;
    }
  }
  if (reader) reader->SetAfterRaceData(now, end, totalDistDelta_x, dist);
  // The limit leaves out the distance score, which is added separately below.
  if (stat) stat->SetAfterRaceScore(engine::ToInt(score));

  _bonusScore = IngameSetting::GetDistanceScore(ingameSetting, dist);
  _finalScore = engine::ToInt(score + _bonusScore);
  _finalTotalDistForUi = IngameSetting::ConvertDistForUi(ingameSetting, dist);
  if (_afterRaceEnd) {
    _afterRaceScore = _finalScore;
    _afterRaceDistForUi = _finalTotalDistForUi;
  }
}

void PlaySummary::UpdateAfterRaceScore(bool timeOver, const HeroStat* stat,
                                       const Tool::PlayDataReader* reader,
                                       const IngameSetting* ingameSetting) {
  // Once ended, the values stay fixed and later calls change nothing.
  if (_afterRaceEnd) return;
  if (!reader || timeOver || !reader->HasAfterRaceData() || reader->IsAfterRaceEnd()) {
    _afterRaceEnd = true;
    _afterRaceScore = _finalScore;
    _afterRaceDistForUi = _finalTotalDistForUi;
    return;
  }
  const float dist = reader->GetAfterRaceDist();
  const double score =
      double(IngameSetting::GetDistanceScore(ingameSetting, dist)) + (stat ? stat->GetScore() : 0);
  // The running score may not pass the final one: 1210 against a final 1200 shows 1200.
  _afterRaceScore = std::min(_finalScore, engine::ToInt(score));
  _afterRaceDistForUi = std::min(_finalTotalDistForUi, IngameSetting::ConvertDistForUi(ingameSetting, dist));
}

}  // namespace Veltharn::Run::Model
