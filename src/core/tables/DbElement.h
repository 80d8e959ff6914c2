#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbElement, type, grade, dust, price_dust, price_gem)
STR_COLUMNS(DbElement, icon)
LOCAL_COLUMNS(DbElement, name)
using DbElement_Record = DbRecord<DbElement_Int, DbElement_Str, DbElement_Local>;

class DbElement : public DbTable<DbElement, DbElement_Record> {
 public:
  static constexpr auto File = "element";

  // Each element of the grade is as likely.
  bool TrySelectRandomElement(int grade, int& element_id) const;
};

}  // namespace Veltharn
