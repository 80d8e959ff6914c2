/*
 * Tells which steps are reached and claimed, and keeps the list of steps between answers. Points
 * and claim flags come with the season itself, while infos may be restored by LoadInfo, which
 * therefore needs season_num set first.
 */
#include "core/user/SeasonPass.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbSeasonPass.h"
#include "core/user/BitSet.h"
#include "core/user/KeptRecord.h"

namespace Veltharn {

int SeasonPass::SeasonEndsTimer() const {
  return std::max(end_time - ServerTimeUtil::instance().GetServerUnixtime(), 0);
}

int SeasonPass::GetMaxPassId() const { return DbSeasonPass::instance().GetMaxPassId(point); }

// The table must know the id, since a bare comparison would let 0 or a negative id pass as
// reached.
bool SeasonPass::IsReached(int pass_id) const {
  return DbSeasonPass::instance().HasData(pass_id) && GetMaxPassId() >= pass_id;
}

bool SeasonPass::IsReceiveReward(int pass_id, bool free) const {
  return HasId(free ? free_flag : pass_flag, pass_id);
}

bool SeasonPass::needToUpdate() const {
  return _needToUpdate || infos.empty() || ServerTimeUtil::instance().GetServerUnixtime() >= end_time;
}

// Only infos is taken from the kept copy; its points, claim flags and has_pass may be older than
// those held here. A copy kept for another season number is not even read.
bool SeasonPass::LoadInfo() {
  const int kept = LocalPrefs().GetInt(LocalPrefsKey::seasonPassNumKey, 0);
  SeasonPass pass;
  const bool ok = kept >= 1 && kept == season_num && ReadKept(LocalPrefsKey::seasonPassInfoKey, pass);
  if (ok) infos = std::move(pass.infos);
  _needToUpdate = !ok;
  _needToLoad = false;
  return ok;
}

bool SeasonPass::SaveInfo() {
  if (season_num <= 0 || infos.empty()) return false;
  LocalPrefsHelper& prefs = LocalPrefsHelper::instance();
  prefs.SetInt(LocalPrefsKey::seasonPassNumKey, season_num);
  prefs.SetString(LocalPrefsKey::seasonPassInfoKey, engine::ToJson(*this));
  _needToLoad = _needToUpdate = false;
  return true;
}

}  // namespace Veltharn
