/*
 * Registers the mobs of a wave and finds the course for a map type.
 */
#include "race/setup/WaveDataSet.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

COMPONENT(WaveDataContainer)
COMPONENT(WaveDataSet)

void WaveNoteData::ReadTemplate() const {
  if (mobTemplate) TemplateRegister::instance().RegisterMobView(mobTemplate.get());
}

void WaveData::ReadTemplates() const {
  for (const WaveNoteData& note : notes) note.ReadTemplate();
}

const WaveDataSet::Data* WaveDataSet::GetData(int mapType) const {
  // If a map type is listed twice, the first entry wins. The pointer leads into _dataArr and may
  // dangle once that vector changes.
  for (const Data& data : _dataArr)
    if (data.mapType == mapType) return &data;
  return nullptr;
}

}  // namespace Veltharn::Run::Setting
