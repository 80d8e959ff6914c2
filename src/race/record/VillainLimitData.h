#pragma once

namespace Veltharn::Run::Setting {
class IngameSetting;
}

namespace Veltharn::Run::Tool {

// Opponents of a low-ranked user are weaker: their hp and score are scaled by the user's tier and points.
class VillainLimitData {
 public:
  static VillainLimitData instance;

  void Init(Setting::IngameSetting* ingameSetting);  // for the live user
  void SetTierPoint(int tier, int point);
  void SetRizUdePoint(int point);  // league races
  void Clear() { *this = {}; }

  int GetTier() const { return _tier; }
  float GetHpRatio() const { return _hpRatio; }
  float GetScoreRatio() const { return _scoreRatio; }

 private:
  void SetRow(int tier, int point);

  int _tier = 0;
  float _hpRatio = 1, _scoreRatio = 1;
};

}  // namespace Veltharn::Run::Tool
