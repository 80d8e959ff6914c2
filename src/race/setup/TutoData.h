/*
 * Describes a tutorial: switches and values for the whole run, plus a list of events tied to
 * positions of the hero. Apart from this scene data, code can force the item of random boxes with
 * SetRandomBoxItemType, ask for it with TryGetRandomBoxItemType and end it with
 * ClearRandomBoxItemType. ReadTemplates registers the enemy as a villain view.
 */
#pragma once
#include "race/setup/HudType.h"
#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::Setting {

// A tutorial's script and rules.
class TutoData : public engine::Component {
 public:
  enum class OpCode {
    Text,
    TextOff,
    StartCheckHit,
    HitText,
    NonHitText,
    StartCheckRankUp,
    RankUpText,
    UiOn,
    UiOff,
    UiHighlight,
    UiHighlightOff,
    ObstacleHighlight,
    ObstacleHighlightOff,
    TimeScale,
    TimeScaleOff,
    TimeScaleOffByClick,
    StopCameraFollow,
    StartBooster,
    SpawnEnemy,
    End,
    UseInven1,
    UseInven2,
    HighlightOffByClick,
    MyHeroUseItem,
    EnemyUseItem,
    CannotUseInven,
    CanUseInven
  };
  // Has the same names in the same order as OpCode, so a new operation has to be added in both.
  // The pieces join into one string, so each but the last has to end in a comma.
  friend constexpr std::string_view EnumNames(OpCode) {
    return "Text,TextOff,StartCheckHit,HitText,NonHitText,StartCheckRankUp,RankUpText,UiOn,UiOff,UiHighlight,"
           "UiHighlightOff,ObstacleHighlight,ObstacleHighlightOff,TimeScale,TimeScaleOff,TimeScaleOffByClick,"
           "StopCameraFollow,StartBooster,SpawnEnemy,End,UseInven1,UseInven2,HighlightOffByClick,"
           "MyHeroUseItem,"
           "EnemyUseItem,CannotUseInven,CanUseInven";
  }
  // One flat layout for all operations: an event stores the same set of arguments whatever its
  // opCode.
  struct TutoEvent {
    float pos_x = 0;  // of the hero, at which it runs
    OpCode opCode = OpCode::Text;
    HudType ui = HudType::StatusBoard;
    int intVal = 0;
    float floatVal = 0, floatVal2 = 0;
    ItemType randomBoxItem = ItemType::None;
    FIELDS(engine::NoBase, pos_x, opCode, ui, intVal, floatVal, floatVal2, randomBoxItem)
  };

  bool tutorialOn = false, ignoreUserInput = false;
  int maxHp = 0;
  bool undead = false, ignoreTimeOver = false;
  int myHeroId = 0;
  bool ignoreSpawnEnemy = false;
  int enemyHeroId = 0;
  Template enemyTemplate;
  float enemyDist_x = 0, enemyPos_y = 0;
  bool ignoreEnemyUseItem = false;
  bool headHpBarOff = false;
  std::vector<HudType> onUis;
  std::vector<TutoEvent> events;
  FIELDS(Component, tutorialOn, ignoreUserInput, maxHp, undead, ignoreTimeOver, myHeroId, ignoreSpawnEnemy,
         enemyHeroId, enemyTemplate, enemyDist_x, enemyPos_y, ignoreEnemyUseItem, headHpBarOff, onUis, events)

  bool TryGetRandomBoxItemType(ItemType& type) const;
  void SetRandomBoxItemType(ItemType type) {
    // The flag alone forces nothing: if type is None or Size, TryGetRandomBoxItemType still
    // returns false.
    _hasRandomBoxItemType = true;
    _randomBoxItemType = type;
  }
  void ClearRandomBoxItemType() {
    _hasRandomBoxItemType = false;
    _randomBoxItemType = ItemType::None;
  }
  void ReadTemplates() const;

 private:
  // Both are left out of FIELDS: code sets them, and they start with nothing forced.
  bool _hasRandomBoxItemType = false;
  ItemType _randomBoxItemType = ItemType::None;
};

}  // namespace Veltharn::Run::Setting
