#pragma once
#include "core/SoundMngr.h"
#include "engine/Curve.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

namespace Veltharn {

// What all buttons do alike: grow while held, click with a sound, and stay shut until the guide has come far
// enough.
class BaseButton : public engine::Component,
                   public engine::IPointerClick,
                   public engine::IPointerDown,
                   public engine::IPointerUp {
 public:
  engine::Ref<engine::Node> _myRtf;  // what grows; its own node, unless set
  int _targetTutorialStep = 0;       // the guide's step that the player must have passed
  bool _useTutorialLock = false;
  SoundType clickSound = SoundType::Button;
  engine::Curve ease = engine::Ease::OutQuad;
  engine::Vec3 targetScale{1.1f, 1.1f, 1};
  float duration = 0.1f;
  bool useScaleAnim = true;
  bool enterKey = false;    // presses it; not for what pays, unless a dialog names the price
  bool tapThrough = false;  // see IPointerClick
  FIELDS(Component, _myRtf, _targetTutorialStep, _useTutorialLock, clickSound, ease, targetScale, duration,
         useScaleAnim, enterKey, tapThrough)
  static void Prepare(engine::Node& node) { node.GetOrAdd<engine::Image>(); }

  bool Interactable() const { return _interactable; }
  void SetInteractable(bool on);

  void OnPointerClick(const engine::PointerEvent&) override;
  bool TapThrough() const override { return tapThrough; }
  void OnPointerDown(const engine::PointerEvent&) override;
  void OnPointerUp(const engine::PointerEvent&) override;
  void OnCreate() override;
  void OnDestroy() override;

 protected:
  virtual void Initialized();  // before anything else that a finger does
  virtual void UpdateInteractable() {}
  virtual void OnButtonClicked() = 0;
  virtual void OnButtonPressed() {}

  bool _interactable = true;
  bool _isInitialized = false;
  engine::Vec3 _originScale{1, 1, 1};

 private:
  bool IsLocked() const;
};

}  // namespace Veltharn
