/*
 * Finds the row of a track by map tier and type, reads its name and icon, and draws the elements
 * that it yields. The table's `TryGetElement` looks up the row and leaves the draw to the record,
 * which uses the app's shared random source.
 */
#include "core/tables/DbStage.h"

#include "core/tables/JsonCell.h"
#include "engine/App.h"

namespace Veltharn {

bool DbStage_Record::TryGetElement(int& grade, int& count) const {
  grade = count = 0;
  const auto entries = ReadListCell<ElementFromJson>(GetStr(DbStage_Str::element_json));
  engine::Random& random = engine::App::Get().random;
  float rest = random.Unit();
  const ElementFromJson* drawn = nullptr;
  // With chances 0.5 and 0.3 in the list, a roll of 0.2 falls below 0 at the 0.3 entry and takes
  // it. A roll of 0.9 leaves 0.6, then 0.1, and ends on the 0.5 entry.
  for (auto entry = entries.rbegin(); entry != entries.rend() && rest >= 0; ++entry) {
    // Entries without a chance are passed over, or one at the front could take the leftover.
    if (entry->chance < engine::Tolerance) continue;
    rest -= entry->chance;
    drawn = &*entry;  // the last one takes what the chances leave over
  }
  if (!drawn) return false;
  grade = drawn->grade;
  // The upper bound of `Range` is left out, hence the 1: from 2 to 4 can give 4.
  count = drawn->max > drawn->min ? random.Range(drawn->min, drawn->max + 1) : drawn->min;
  return true;
}

// Map types count by their low 8 bits; of two rows for one track the later one holds.
const DbStage_Record* DbStage::Find(int mapTier, int mapType) const {
  // The shift keeps the tier clear of the type's bits; type 257 matches type 1.
  const auto combined = [](int tier, int type) { return (tier << 8) | (type & 255); };
  const auto& rows = GetRecords();
  for (auto row = rows.rbegin(); row != rows.rend(); ++row)
    if (combined((*row)->GetInt(DbStage_Int::tier), (*row)->GetInt(DbStage_Int::map_type)) ==
        combined(mapTier, mapType))
      return row->get();
  return nullptr;
}

bool DbStage::TryGetElement(int mapTier, int mapType, int& grade, int& count) const {
  grade = count = 0;
  const DbStage_Record* stage = Find(mapTier, mapType);
  // Without a row both outputs keep the zeros set above.
  return stage && stage->TryGetElement(grade, count);
}
bool DbStage::TryGetMapNameLocalStr(int mapTier, int mapType, std::string& text) const {
  return TryGetLocalStr(Find(mapTier, mapType), DbStage_Local::name, text);
}
bool DbStage::TryGetMapIconStr(int mapTier, int mapType, std::string& icon) const {
  return TryGetStr(Find(mapTier, mapType), DbStage_Str::icon, icon);
}

}  // namespace Veltharn
