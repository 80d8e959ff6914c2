/*
 * Answers questions about the race by combining the scene's settings with the request it was
 * loaded for. The request is copied on first use, and the speed battle getters depend on it. The
 * set-up calls then mark the items, replace the waves with those of the map type, and register the
 * templates that these settings refer to.
 */
#include "race/setup/IngameSetting.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

COMPONENT(IngameSetting)

std::function<const RaceRequest*()> IngameSetting::currentRequest;

void IngameSetting::InitStageData() {
  if (_initStageData) return;
  // Set even when no request is found: the defaults then stand for good, and a request that
  // appears later is not picked up.
  _initStageData = true;
  if (const RaceRequest* request = currentRequest ? currentRequest() : nullptr) _stage = *request;
}

void IngameSetting::InitStageDataToHelpMode(int mapType) {
  // Marks the data as taken, so currentRequest is no longer consulted. Everything not set here
  // goes back to its default, including an onFinished taken earlier.
  _initStageData = true;
  _stage = {};
  _stage.practice = true;
  _stage.mapType = mapType;
}

bool IngameSetting::IsSpeedBattle() {
  // A help map counts as a speed battle whatever its stage type. That flag comes from
  // ReadWaveData, so the answer can change from false to true there.
  return _speedBattleHelp || Stage().stageType == 1 || Stage().stageType == 2;
}

float IngameSetting::HowTimesFast(bool ignoreSpeedBattle) {
  const SpeedBattleData* battle = ignoreSpeedBattle ? nullptr : ActiveSpeedBattle();
  // A factor of 1 leaves the speed unchanged, while the getters below fall back to 0 because their
  // values are increases.
  return battle ? battle->timeScaleRatio : 1;
}

float IngameSetting::GetDamagePerSecondUp() {
  const SpeedBattleData* battle = ActiveSpeedBattle();
  return battle ? battle->damagePerSecondUp : 0;
}

int IngameSetting::GetObstacleDamageUp() {
  const SpeedBattleData* battle = ActiveSpeedBattle();
  return battle ? battle->obstacleDamageUp : 0;
}

int IngameSetting::GetScreenOutDamageUp() {
  const SpeedBattleData* battle = ActiveSpeedBattle();
  return battle ? battle->screenOutDamageUp : 0;
}

int IngameSetting::GetDistanceScore(const IngameSetting* setting, float dist) {
  // Works without settings, giving 0. With scorePerX at 2, a distance of 50 scores 100.
  return setting ? engine::ToInt(setting->scorePerX * dist) : 0;
}

int IngameSetting::ConvertDistForUi(const IngameSetting* setting, float dist) {
  return setting ? engine::ToInt(setting->distancePerX * dist) : 0;
}

bool IngameSetting::TryGetJumpAcc_y(float& acc_y, float& upTime) const {
  // Both outputs are zeroed first, so they are defined even without moveData.
  acc_y = upTime = 0;
  return moveData && moveData->TryGetJumpAcc_y(moveSpeed, acc_y, upTime);
}

OutgameBuffData& IngameSetting::MakeOutgameBuffData() {
  if (!_outgameBuffData) _outgameBuffData = std::make_unique<OutgameBuffData>();
  return *_outgameBuffData;
}

void IngameSetting::InitItemDataTypes() {
  if (itemDataSet) itemDataSet->InitItemDataTypes(equippedItemData.get());
}

void IngameSetting::ReadWaveData(TutoData* tutoData) {
  const WaveDataSet::Data* data = waveDataSet ? waveDataSet->GetData(GetMapType()) : nullptr;
  // Without data for this map type, the scene's own waves and the tutorial data stay untouched.
  if (!data) return;
  waves = data->waves;
  waveLoop = data->waveLoop;
  waveLoopDist_x = data->waveLoopDist_x;
  _speedBattleHelp = data->speedBattleHelp;
  // The waves above are needed in every race; the rest matters only when a tutorial takes part.
  if (!tutoData) return;
  if (data->itemHelp)
    tutoData->SetRandomBoxItemType(data->itemHelpType);
  else
    tutoData->ClearRandomBoxItemType();
  tutoData->ignoreSpawnEnemy = data->ignoreTutoSpawnEnemy;
  tutoData->enemyDist_x = data->tutoEnemyDist_x;
  tutoData->enemyPos_y = data->tutoEnemyPos_y;
  tutoData->ignoreEnemyUseItem = data->ignoreTutoEnemyUseItem;
}

void IngameSetting::ReadTemplates() {
  if (heroTemplate) TemplateRegister::instance().RegisterHeroView(heroTemplate.get());
  // Reads the waves as they are now, so ReadWaveData has to come first or the replaced ones would
  // be registered.
  for (const WaveDataOffset& wave : waves)
    if (wave.data) wave.data->data.ReadTemplates();
  if (itemDataSet)
    for (const auto& item : itemDataSet->items)
      if (item) item->ReadTemplates();
  if (pocketData) pocketData->ReadTemplates();
  if (speedBattleData) speedBattleData->ReadTemplate();
}

}  // namespace Veltharn::Run::Setting
