#include "core/ui/UIHelper.h"

#include "core/ResLoader.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbStage.h"
#include "engine/Text.h"

namespace Veltharn {

using Sprite = UIHelper::Sprite;

static Sprite Find(std::string_view name) { return ResLoader::instance().GetSprite(name); }

// The four grades are called alike wherever they have frames of their own.
static Sprite FindForGrade(const std::string& name, int grade) {
  return Find(name + (grade == 2 ? "Rare" : grade == 3 ? "Epic" : grade == 4 ? "Legend" : "Normal"));
}

Sprite UIHelper::GetHeroSprite(int heroTableId) {
  return Find(DbHero::instance().GetStr(heroTableId, DbHero_Str::icon));
}
Sprite UIHelper::GetItemSprite(int itemId) {
  return Find(DbItem::instance().GetStr(itemId, DbItem_Str::icon));
}
Sprite UIHelper::GetElementIcon(int elementTableId) {
  return elementTableId < 1 ? nullptr
                            : Find(DbElement::instance().GetStr(elementTableId, DbElement_Str::icon));
}
Sprite UIHelper::GetElementBaseFrame(int grade) { return FindForGrade("Frame_Element_", grade); }
Sprite UIHelper::GetElementBannerFrame(int grade) { return FindForGrade("Frame_Banner_Element_", grade); }
Sprite UIHelper::GetMatchRankIcon(int rank) {
  return Find("Ico_Rank_" + std::to_string(rank >= 1 && rank <= 5 ? rank : 6));
}
Sprite UIHelper::GetCountryIcon(const std::string& code) { return Find(engine::ToUpperAscii(code)); }

std::string UIHelper::GetHeroName(int heroTableId) {
  return heroTableId > 0 ? GetLocalText(DbHero::instance().GetLocalId(heroTableId, DbHero_Local::name)) : "";
}
std::string UIHelper::GetElementGradeName(int grade) {
  return grade == 2 ? "B" : grade == 3 ? "A" : grade == 4 ? "S" : "C";
}

std::string UIHelper::GetStageName(int mapTier) {
  std::string name;
  DbStage::instance().TryGetMapNameLocalStr(mapTier, 1, name);
  return name;
}
std::string UIHelper::GetStageName(int mapTier, int mapType) {
  return GetStageName(mapTier) + " - " + std::to_string(mapType);
}
std::string UIHelper::GetStageName(int mapTier, int mapType, bool rizUde) {
  return rizUde ? GetRizUdeLeagueStageName(mapType) : GetStageName(mapTier, mapType);
}
std::string UIHelper::GetRizUdeLeagueStageName(int mapType) {
  std::string name;
  DbStage::instance().TryGetMapNameLocalStr(DbStage::RIZUDE_MAP_TIER, mapType, name);
  return name;
}
std::string UIHelper::GetTutorialStageName(int tutorialNumber) {
  constexpr int TutorialText = 3512;
  return GetLocalText(TutorialText) + " - " + std::to_string(tutorialNumber);
}

}  // namespace Veltharn
