/*
 * Finds where a hero of a given grade stops levelling.
 */
#include "core/tables/DbHeroLv.h"

namespace Veltharn {

int DbHeroLv::GetMaxLevel(int grade) const {
  const auto& keys = GetKeys();
  if (grade < 1 || grade > 5 || keys.empty()) return 0;
  // Grade 5 has no gold column and would read 0 at once, so it skips the test and gets the last
  // key.
  for (const int level : keys)
    if (grade < 5 && GetGold(level, grade) == 0) return level;
  return keys.back();
}

}  // namespace Veltharn
