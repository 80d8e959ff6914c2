/*
 * Compares a best record with its table of steps; a step without a row can't be claimed.
 */
#include "core/user/StageRecord.h"

#include "core/tables/DbBestRecord.h"

namespace Veltharn {

bool StageBestRecord::canRewarded() const {
  const DbBestRecord& steps = DbBestRecord::instance();
  return steps.HasData(step) && play_point >= steps.GetInt(step, DbBestRecord_Int::point);
}

bool StageBestRecord::isMax() const { return !DbBestRecord::instance().HasData(step + 1); }

}  // namespace Veltharn
