#pragma once
#include "core/ui/Motions.h"
#include "core/ui/UiTweenAlpha.h"
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// A screen whose parts slide in and out. Its node stays active, so that the way out is seen.
class SlideUI : public Presenter {
 public:
  struct SlideObject {
    Ref<Node> targetObject, from, to;               // the last two mark where it lies while hidden and shown
    engine::Curve openMethodType, closeMethodType;  // the first serves both ways
    float duration = 0.25f, delay = 0, reverseDelay = 0;
    bool isFixPositionY = false;  // moves sideways only
    FIELDS(engine::NoBase, targetObject, from, to, openMethodType, closeMethodType, duration, delay,
           reverseDelay, isFixPositionY)

    void Slide(bool in);

   private:
    void Prepare();
    Ref<UiTweenPosition> cachedTweenPosition;
    Ref<UiTweenAlpha> cachedTweenAlpha;
    bool isCached = false;
  };

  bool Enter(bool) override { return Open(); }
  void Exit(bool) override;
  void UpdateUI() override {}
  void OnPressBackButton() override {}
};

class SlideView : public ViewOf<SlideUI> {
 public:
  engine::Curve openMethodType, closeMethodType;  // each part has its own
  std::vector<SlideUI::SlideObject> slideObjects;
  Ref<ClickButton> closeButton;
  FIELDS(View, openMethodType, closeMethodType, slideObjects, closeButton)
  engine::Signal<> onFinished;  // every part has arrived

  void Hide() override;
  void Notify();  // one part has

 protected:
  void Initialized() override;

 private:
  int _finishedCount = 0;
};

}  // namespace Veltharn::Outgame
