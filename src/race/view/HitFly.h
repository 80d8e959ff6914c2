/*
 * Declares the flight of a knocked-away mob, behind an interface that lets others start it without
 * knowing the body.
 */
#pragma once
#include "race/view/MobBody.h"

namespace Veltharn::Run::View {

class IHitFlyStarter {
 public:
  virtual ~IHitFlyStarter() = default;
  virtual void StartHitFly() = 0;
};

// The flight of a mob that was knocked away.
class HitFly : public IHitFlyStarter {
 public:
  HitFly(const Setting::MobData& data, Node* rootTr) : _data(data), _body(data, rootTr) {}

  void StartHitFly() override;
  void UpdateView(float elapsedTime);
  void Clear();
  bool IsOn() const { return _onFly; }

 private:
  // Held by reference, so the data must outlive this object. Speed and acceleration are read from
  // it anew at each start.
  const Setting::MobData& _data;
  MobBody _body;
  bool _onFly = false, _needInitSpeed = false;
  Vec2 _speed, _acc;
};

}  // namespace Veltharn::Run::View
