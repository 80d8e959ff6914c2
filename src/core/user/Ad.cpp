/*
 * Decides from the last viewing, the count and the ad table whether a place may reward another ad,
 * and how long the wait is. A place can have a period with a maximum of viewings, a cooldown, or
 * both.
 */
#include "core/user/Ad.h"

#include "core/ServerTimeUtil.h"
#include "core/tables/DbAd.h"
#include "core/user/LiveUser.h"

namespace Veltharn {

bool Ad::HasAd() const { return !DbAd::instance().GetStr(ad_id, DbAd_Str::ad_unit_id).empty(); }
int Ad::period() const { return DbAd::instance().GetInt(ad_id, DbAd_Int::period); }
int Ad::cooltime() const { return DbAd::instance().GetInt(ad_id, DbAd_Int::cooltime); }
int Ad::max() const { return std::max(DbAd::instance().GetInt(ad_id, DbAd_Int::max), 1); }
bool Ad::IsOnPeriod() const { return ServerTimeUtil::instance().IsOnPeriod(timer, period()); }
bool Ad::isLoaded() const { return IsAdLoaded(); }

int Ad::coolRestTime() const {
  return std::max(cooltime() - ServerTimeUtil::instance().GetElapsedTime(timer), 0);
}

bool Ad::canRewarded() const {
  if (period() > 0) {
    // A new period opens the place even while the cooldown still runs.
    if (!IsOnPeriod()) return true;
    if (count >= max()) return false;
  }
  return coolRestTime() < 1;
}

int Ad::canRestCount() const { return IsOnPeriod() ? std::max(max() - count, 0) : max(); }

int Ad::restTime() const {
  if (!IsOnPeriod()) return coolRestTime();
  const int rest = std::max(ServerTimeUtil::instance().GetPeriodRestTime(period()), 0);
  // With 300 seconds of cooldown but 100 of the period left, the wait is 100.
  return cooltime() < 1 ? rest : std::min(coolRestTime(), rest);
}

}  // namespace Veltharn
