#pragma once
#include "race/model/hero/Scaler.h"
#include "race/setup/HeroId.h"
#include "race/setup/HitEnemyData.h"
#include "race/setup/MoveData.h"

namespace Veltharn::Run::Model {

class Invincibility;
class VhRectSet;

// An effect that a runner carries for a while. Durations are real time, however fast the game runs.
class TimedEffect {
 public:
  virtual ~TimedEffect() = default;

  virtual bool Start();  // again from the full duration when it runs already
  virtual void Stop();   // good effects leave some invincibility behind
  virtual void Clear();
  bool IsOn() const { return _on; }
  float GetSpeed() const { return _speed; }

  // Good effects wait while the runner is stuck, and those of a replayed runner end when its recording says
  // so. Bad effects always run out.
  void CountTimer(float elapsedTime, float unscaledElapsedTime, bool isStuck = false,
                  bool hasRecordedData = false);

 protected:
  struct Parameter {
    float duration = 0, speed = 1, invincibleTime = 0;
  };
  void SetParameter(const Parameter& parameter, Invincibility* invincibility = nullptr);

 private:
  float _duration = 0, _restTime = 0, _speed = 1;
  bool _on = false;
  float _invincibleTime = 0;
  Invincibility* _invincibility = nullptr;
};

// --- good effects

class Booster : public TimedEffect {
 public:
  void Set(const Setting::MoveData* moveData, Invincibility* invincibility);
};

class Wing : public TimedEffect {
 public:
  void Set(const Setting::MoveData* moveData, Invincibility* invincibility);
};

// Hurts every runner of another side that it touches, once.
class Siren : public TimedEffect {
 public:
  void Set(HeroId* id, const Setting::MoveData* moveData, Invincibility* invincibility);
  bool Start() override;
  void Clear() override;
  void CheckHitEnemy(VhRectSet* myCollider);

 private:
  HeroId* _id = nullptr;
  Setting::HitEnemyData _hitEnemyData;
  HeroHitHistory _heroHitHistory;
};

class Supersizing : public TimedEffect {
 public:
  void Set(const Setting::MoveData* moveData, Scaler* scaler, Invincibility* invincibility);
  bool Start() override;
  void Stop() override;
  void Clear() override;
  float GetJumpInitSpeedScale_y() const { return _jumpInitSpeedScale_y; }

 private:
  bool _hasParam = false;
  Vec2 _maxSizeScale{1, 1}, _sizeSpeed;
  float _jumpInitSpeedScale_y = 1;
  Scaler* _scaler = nullptr;
};

// --- bad effects

class Shock : public TimedEffect {
 public:
  void UpdateParameter(const Setting::MoveData* moveData);
};

class Freeze : public TimedEffect {
 public:
  void UpdateParameter(const Setting::MoveData* moveData);
};

class Slow : public TimedEffect {
 public:
  void UpdateParameter(const Setting::MoveData* moveData);
};

}  // namespace Veltharn::Run::Model
