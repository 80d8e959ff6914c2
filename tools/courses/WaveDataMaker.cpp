#include "courses/WaveDataMaker.h"

#include "engine/App.h"

namespace Veltharn::Run::Tool {

COMPONENT(WaveDataMaker)

using Setting::WaveNoteData;

namespace {

bool Chance(float prob) { return engine::App::Get().random.Unit() < prob; }
int Count(int min, int max) { return engine::App::Get().random.Range(min, std::max(min, max) + 1); }

}  // namespace

// 0 is a gap.
int WaveDataMaker::SelectNextLevel(int level) const {
  if (level == 0 || Chance(_ground1_prob)) return 1;
  if (Chance(_ground2_prob)) return 2;
  return level > 1 && Chance(_ground3_prob) ? 3 : 0;
}

int WaveDataMaker::SelectDecorationLevel(int level) const {
  if (level > 0) return level;
  if (Chance(_ground1_prob)) level = 1;
  if (Chance(_ground2_prob)) level = 2;
  if (Chance(_ground3_prob)) level = 3;
  return level;
}

std::vector<WaveNoteData> WaveDataMaker::MakeRandomNotes() const {
  std::vector<WaveNoteData> notes;
  if (_min_x > _max_x || _groundStep_x < 1) return notes;
  const auto place = [&](const Template& mobTemplate, float x, float y) {
    if (!mobTemplate) return;
    notes.emplace_back();
    notes.back().mobTemplate = mobTemplate;
    notes.back().pos = {x, y, 0};
  };
  const auto placeOneOf = [&](const std::vector<Template>& templates, float x, float y) {
    if (templates.empty()) return;
    const int index = engine::App::Get().random.Range(0, static_cast<int>(templates.size()));
    place(templates[index], x, y);
  };

  const auto step_x = static_cast<float>(_groundStep_x), step_y = static_cast<float>(_groundStep_y),
             min_y = static_cast<float>(_groundMinPos_y);
  int level = 1, rest = (1000 - std::min(_min_x, 0)) / _groundStep_x;
  for (int64_t column = _min_x; column <= _max_x; column += _groundStep_x) {
    if (rest <= 0) {
      level = SelectNextLevel(level);
      rest = level ? Count(_minGroundGroupCount, _maxGroundGroupCount)
                   : Count(_minEmptyGroundCount, _maxEmptyGroundCount);
    }
    --rest;
    const auto x = static_cast<float>(column);
    if (level)
      place(level == 1 ? _groundTemplate : _footholdTemplate, x,
            min_y + static_cast<float>(level - 1) * step_y);

    const int decoration = SelectDecorationLevel(level);
    if (!decoration) continue;
    const float y = min_y + step_y * (static_cast<float>(decoration) - 0.5f);
    if (Chance(_jelly_prob))
      placeOneOf(_jellyTemplates, x + step_x * 0.5f, y);
    else if (Chance(_obstacle_prob))
      placeOneOf(level == 1 ? _obstacleTemplates_1 : _obstacleTemplates, x + step_x * 0.5f, y);
  }
  return notes;
}

}  // namespace Veltharn::Run::Tool
