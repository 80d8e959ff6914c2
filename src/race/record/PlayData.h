#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "race/record/FromToByte.h"
#include "race/setup/HeroLevelData.h"
#include "race/setup/OutgameBuffData.h"

namespace Veltharn::Run::Tool {

// One recorded run: what a runner did at every time index, the count of fixed steps since the recording
// began. Its text is shared with every other device and with stored records.
class PlayData {
 public:
  // States that are recorded as toggle times: on, off, on, ... Every state starts off.
  enum OnOffType { Jump, Jump2, Freefall, Dash, Booster, Supersizing, Wing, Siren, Skill, Reposition, Size };

  static constexpr float PosToler = 0.01f;        // neighbours in a flat run
  static constexpr float TightPosToler = 0.001f;  // samples on the rebuilt curve
  static constexpr int MaxHeights = 200'000;      // more than any race lasts

  // Walks one toggle list; SetTime is called for every time index in turn.
  class OnOffTime {
   public:
    explicit OnOffTime(std::span<const int> onOffData) : _onOffData(onOffData) { SetTime(0); }
    void SetTime(int timeIndex);
    bool on = false;

   private:
    std::span<const int> _onOffData;
    size_t _nextDataIndex = 0;
  };

  // Pairs (time index, score) as they are stored: few distinct scores, and the place of each entry's score.
  struct EncodedScore {
    std::vector<int> scoreSet, timeIndex, scoreIndex;
  };

  std::vector<float> pos_y;     // height at each time index
  std::vector<int> posRange_y;  // pairs (first, last) of flat runs cut out of pos_y, the last run first
  std::vector<int> hit, shield;
  std::array<std::vector<int>, Size> onOffs;
  std::vector<int> items;  // pairs (time index, item index)
  std::vector<int> treasureScore, obstacleScore;
  int heroLevel = 1, heroSkillLevel = 0;
  std::vector<int> itemIdLevels;  // pairs (item id, level)
  float outgameBuff_speed = 0, outgameBuff_damage = 0, outgameBuff_score = 0;
  int outgameBuff_hp = 0;
  std::vector<int> emojis;
  // Heights of league runs: key points (time index, height), and the change of the step height in the air.
  float accDelta_y = 0;
  std::vector<float> timePos_y;

  void Clear();
  void Reserve();  // room for a whole race, so that recording does not allocate
  void ClearLevelData();
  void SetLevelData(const Setting::HeroLevelData& data);
  void GetLevelData(Setting::HeroLevelData& data) const;
  void SetBuffData(const Setting::OutgameBuffData::BuffSummary& data);
  void GetBuffData(Setting::OutgameBuffData::BuffSummary& data) const;
  std::vector<int>* GetOnOffData(int onOffType);

  void DoMakePosRange_y();
  bool ApplyPosRange_y();  // false, and no change, for ranges that no recording makes
  void MakePosRange_y();

  static float GetJumpAccDelta_y(float phyUpdateInterval, float jumpAcc_y);
  static int ConvertToTimeIndex(float value);
  void AddTimePos_y(int timeIndex, float pos);
  void MakeTimePos_y(float phyUpdateInterval, float jumpAcc_y);
  bool ConvertTimePos_y(std::vector<float>& converted) const;  // false: too long for a run

  static EncodedScore EncodeScore(std::span<const int> src);
  static bool DecodeScore(std::vector<int>& decoded, const EncodedScore& score);

  // With useTimePos_y the heights are stored as key points, otherwise all of them in tenths.
  FromToByte Encode(bool useTimePos_y, float phyUpdateInterval = 0, float jumpAcc_y = 0);
  std::string GetStr(bool useTimePos_y, float phyUpdateInterval = 0, float jumpAcc_y = 0);

  // Malformed data leaves an empty run and gives false.
  bool Decode(FromToByte& bytes);
  bool SetStr(std::string_view text);

 private:
  // The lists that lead the byte layout, in its order.
  template <class Run, class Visit>
  static void EachTrack(Run& run, Visit visit) {
    visit(run.posRange_y);
    visit(run.hit);
    visit(run.shield);
    for (auto& toggles : run.onOffs) visit(toggles);
    visit(run.items);
  }
  FromToByte MakeEncodedBytes(bool useTimePos_y, const EncodedScore& treasure,
                              const EncodedScore& obstacle) const;
  bool DecodeFields(FromToByte& bytes);
};

}  // namespace Veltharn::Run::Tool
