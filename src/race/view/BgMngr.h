#pragma once
#include "race/view/BgView.h"
#include "race/view/BgmPlayer.h"
#include "race/view/ObjView.h"

namespace Veltharn::Run::View {

// The backgrounds along the course, one at a time.
class BgMngr : public ObjView {
 public:
  struct Bg {
    int startPos_x = 0;
    Ref<BgView> view;  // missing: an empty entry
    FIELDS(engine::NoBase, startPos_x, view)
  };
  std::vector<Bg> _bgs;  // in order of the course
  Ref<BgBlack> _bgBlack;
  float _toBlackDist = 2000, _toWhiteDist = 2000;  // around the start of the next one
  FIELDS(ObjView, _bgs, _bgBlack, _toBlackDist, _toWhiteDist)

  void ResetMngr(BgmPlayer* bgmPlayer);
  void UpdateView(Vec2 totalDeltaDist, float screenMinPos_x, float smoothTime, BgmPlayer* bgmPlayer);
  bool ToNextBg(BgmPlayer* bgmPlayer);
  void ShowBlack(bool onOff, float alpha);

 private:
  static constexpr int None = -1;
  int FindNonEmptyBgIndex(int from) const;

  int _curBg = None, _nextBg = None;
  bool _isFirstBg = false;
};

}  // namespace Veltharn::Run::View
