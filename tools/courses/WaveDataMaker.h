#pragma once
#include "race/setup/WaveDataSet.h"

namespace Veltharn::Run::Tool {

// Makes up a course by chance, as something to begin with.
class WaveDataMaker : public engine::Component {
 public:
  using Template = Setting::Template;

  Template _groundTemplate, _footholdTemplate;
  std::vector<Template> _obstacleTemplates_1;  // on the lowest level
  std::vector<Template> _obstacleTemplates, _jellyTemplates;
  int _min_x = -1000, _max_x = 100000;
  int _groundStep_x = 200, _groundStep_y = 300, _groundMinPos_y = -400;
  float _ground1_prob = 0.5f, _ground2_prob = 0.5f, _ground3_prob = 0.5f;
  int _minGroundGroupCount = 3, _maxGroundGroupCount = 5;
  int _minEmptyGroundCount = 1, _maxEmptyGroundCount = 3;
  float _jelly_prob = 0.4f, _obstacle_prob = 0.5f;
  FIELDS(Component, _groundTemplate, _footholdTemplate, _obstacleTemplates_1, _obstacleTemplates,
         _jellyTemplates, _min_x, _max_x, _groundStep_x, _groundStep_y, _groundMinPos_y, _ground1_prob,
         _ground2_prob, _ground3_prob, _minGroundGroupCount, _maxGroundGroupCount, _minEmptyGroundCount,
         _maxEmptyGroundCount, _jelly_prob, _obstacle_prob)

  std::vector<Setting::WaveNoteData> MakeRandomNotes() const;

 private:
  int SelectNextLevel(int level) const;
  int SelectDecorationLevel(int level) const;
};

}  // namespace Veltharn::Run::Tool
