#pragma once
#include "race/view/MobAnim.h"

namespace Veltharn::Run::View {

// Draws a mob towards the runner that eats it.
class Absorb {
 public:
  Absorb(const Setting::MobData& data, Node* rootTr, MobAnim* anim) : _body(data, rootTr), _anim(anim) {}

  void Start(Node* absorberTr, Node* absorberRootTr);
  void UpdateView(float elapsedTime, float speedScale);
  void Clear();
  bool IsOn() const { return _onAbsorb; }

 private:
  MobBody _body;
  Ref<MobAnim> _anim;
  bool _onAbsorb = false;
  Ref<Node> _absorberTr, _absorberRootTr;
};

}  // namespace Veltharn::Run::View
