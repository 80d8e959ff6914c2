// The two short forms of a run's heights: flat runs cut out, or key points of the curve.
#include <algorithm>

#include "race/record/PlayData.h"

namespace Veltharn::Run::Tool {

void PlayData::DoMakePosRange_y() {
  constexpr size_t ShortestRun = 4;
  if (pos_y.size() < ShortestRun) return;
  posRange_y.clear();
  size_t kept = 0;
  for (size_t first = 0, end; first < pos_y.size(); first = end) {
    // Neighbours are compared with each other, so a slow drift counts as flat.
    for (end = first + 1; end < pos_y.size(); ++end) {
      const float step = pos_y[end - 1] - pos_y[end];
      // Written as a negation so that a height that is not a number ends the run as well.
      if (!(step > -PosToler && step < PosToler)) break;
    }
    const bool cut = end - first >= ShortestRun;
    // Stored backwards, because the reversal at the end turns the entries as well as the runs: {3,
    // 0, 9, 5} becomes {5, 9, 0, 3}.
    if (cut) posRange_y.insert(posRange_y.end(), {static_cast<int>(end - 1), static_cast<int>(first)});
    // Heights 1, 1, 1, 1, 2 shrink to 1, 2 with the range (0, 3). kept never passes i, so packing
    // in place overwrites nothing that is still needed.
    for (size_t i = first; i < (cut ? first + 1 : end); ++i) pos_y[kept++] = pos_y[i];
  }
  pos_y.resize(kept);
  std::reverse(posRange_y.begin(), posRange_y.end());
}

bool PlayData::ApplyPosRange_y() {
  if (posRange_y.size() < 2) return true;
  std::vector<float> all;
  all.reserve(pos_y.size());
  size_t next = 0;  // first height that is not in `all` yet
  size_t ranges = posRange_y.size() & ~size_t{1};
  for (; ranges > 0; ranges -= 2) {
    const int first = posRange_y[ranges - 2], last = posRange_y[ranges - 1];
    // Ranges must come in rising order without overlap. The bound on last keeps bad data from
    // asking for a huge list in the resize below.
    if (first < static_cast<int>(all.size()) || last <= first || last >= MaxHeights) return false;
    // The height at first is still in pos_y and is counted here; the resize then repeats it up to
    // last.
    const size_t before = first - all.size() + 1;
    if (before > pos_y.size() - next) break;
    all.insert(all.end(), pos_y.begin() + next, pos_y.begin() + next + before);
    next += before;
    all.resize(last + 1, all.back());
  }
  all.insert(all.end(), pos_y.begin() + next, pos_y.end());
  if (all.size() > MaxHeights) return false;
  pos_y = std::move(all);
  // Applied ranges were taken from the back, so this drops just those and keeps the ones that lie
  // past the heights.
  posRange_y.resize(ranges);
  return true;
}

void PlayData::MakePosRange_y() {
  ApplyPosRange_y();
  DoMakePosRange_y();
}

void PlayData::OnOffTime::SetTime(int timeIndex) {
  // Only an exact match toggles, so a skipped index would block that toggle and the ones after it.
  if (_nextDataIndex >= _onOffData.size() || _onOffData[_nextDataIndex] != timeIndex) return;
  on = !on;
  ++_nextDataIndex;
}

float PlayData::GetJumpAccDelta_y(float phyUpdateInterval, float jumpAcc_y) {
  return phyUpdateInterval * jumpAcc_y * phyUpdateInterval;
}

int PlayData::ConvertToTimeIndex(float value) { return engine::ToInt(value + 0.5f); }

void PlayData::AddTimePos_y(int timeIndex, float pos) {
  timePos_y.insert(timePos_y.end(), {static_cast<float>(timeIndex), pos});
}

// A key point is needed wherever ConvertTimePos_y would not draw the recorded height by itself.
void PlayData::MakeTimePos_y(float phyUpdateInterval, float jumpAcc_y) {
  accDelta_y = 0;
  timePos_y.clear();
  if (pos_y.empty()) return;
  AddTimePos_y(0, pos_y[0]);
  const int count = static_cast<int>(pos_y.size());
  if (count == 1) return;
  accDelta_y = GetJumpAccDelta_y(phyUpdateInterval, jumpAcc_y);

  std::array airborne{OnOffTime(onOffs[Jump]), OnOffTime(onOffs[Jump2]), OnOffTime(onOffs[Freefall])};
  OnOffTime reposition(onOffs[Reposition]);
  bool addedBefore = true;
  float delta = 0, prevDelta = 0;  // the last two height changes
  for (int t = 1; t < count; ++t) {
    bool started = false, ended = false, inAir = false;
    for (OnOffTime& state : airborne) {
      const bool was = state.on;
      state.SetTime(t);
      started |= !was && state.on;
      ended |= was && !state.on;
      // The check below is about t - 1, so the state before this step's toggle counts.
      inAir |= was;
    }
    const bool was = reposition.on;
    reposition.SetTime(t);
    started |= was && !reposition.on;
    ended |= !was && reposition.on;

    if (!addedBefore) {
      // In the air each step should differ from the one before by accDelta_y: with -0.02, a rise
      // of 0.10 and then 0.08 needs no key point. On the ground a rise of 0.08 needs one.
      const float off = inAir ? delta - (accDelta_y + prevDelta) : delta;
      if (ended || off < -TightPosToler || off > TightPosToler) AddTimePos_y(t - 1, pos_y[t - 1]);
    }
    if (started) AddTimePos_y(t, pos_y[t]);
    // A key point just added at t must not be added again when the next pass checks that step.
    addedBefore = started;
    prevDelta = delta;
    delta = pos_y[t] - pos_y[t - 1];
  }
  AddTimePos_y(count - 1, pos_y[count - 1]);
}

bool PlayData::ConvertTimePos_y(std::vector<float>& converted) const {
  const size_t keyEnd = timePos_y.size() & ~size_t{1};
  if (keyEnd == 0) return true;
  converted.clear();
  const int last = ConvertToTimeIndex(timePos_y[keyEnd - 2]);
  if (last < 0) return true;
  if (last >= MaxHeights) return false;
  converted.reserve(last + 1);

  std::array airborne{OnOffTime(onOffs[Jump]), OnOffTime(onOffs[Jump2]), OnOffTime(onOffs[Freefall])};
  size_t key = 0;
  float height = timePos_y[1], speed = 0;
  for (int t = 0; t <= last; ++t) {
    bool inAir = false;
    for (OnOffTime& state : airborne) {
      state.SetTime(t);
      inAir |= state.on;
    }
    if (key < keyEnd && ConvertToTimeIndex(timePos_y[key]) == t) {
      // A key point sets the speed too: going from 1.00 to 1.10 gives 0.10, and with accDelta_y
      // -0.02 the next heights in the air are 1.18 and 1.24.
      speed = timePos_y[key + 1] - height;
      height = timePos_y[key + 1];
      key += 2;
    } else if (inAir) {
      speed = accDelta_y + speed;
      height = height + speed;
    } else {
      speed = 0;
    }
    converted.push_back(height);
  }
  return true;
}

}  // namespace Veltharn::Run::Tool
