/*
 * Shows one background at a time and moves on as the left edge of the screen reaches the next
 * start. ToNextBg skips entries without a view, swaps the visible one and asks for its music.
 * UpdateView then sets the darkness around the change and scrolls the current background.
 * ResetMngr must run first, as it chooses the starting background.
 */
#include "race/view/BgMngr.h"

namespace Veltharn::Run::View {

COMPONENT(BgMngr)
COMPONENT(BgView)
COMPONENT(BgBlack)

void BgBlack::SetAlpha(float alpha) {
  if (!_renderer) _renderer = Get<engine::Renderer>();
  if (_renderer) _renderer->SetAlpha(0, alpha);
}

int BgMngr::FindNonEmptyBgIndex(int from) const {
  for (int i = from; i < static_cast<int>(_bgs.size()); ++i)
    if (_bgs[i].view) return i;
  return None;
}

void BgMngr::ResetMngr(BgmPlayer* bgmPlayer) {
  _curBg = _nextBg = None;
  _isFirstBg = true;
  for (size_t i = _bgs.size(); i-- > 0;)
    if (BgView* view = _bgs[i].view.get()) {
      view->Show(false);
      view->ResetView();
    }
  ToNextBg(bgmPlayer);
  SetPos_x(0);
  ShowBlack(false, 0);
}

bool BgMngr::ToNextBg(BgmPlayer* bgmPlayer) {
  _nextBg = None;
  // None is -1, so the first search starts at index 0. When nothing follows, the current
  // background stays visible.
  const int found = FindNonEmptyBgIndex(_curBg + 1);
  if (found == None) return false;
  _isFirstBg = _curBg == None;
  if (!_isFirstBg) _bgs[_curBg].view->Show(false);
  _curBg = found;
  _bgs[_curBg].view->Show(true);
  if (bgmPlayer) bgmPlayer->PlayBgm(_curBg);
  _nextBg = FindNonEmptyBgIndex(_curBg + 1);
  return true;
}

void BgMngr::ShowBlack(bool onOff, float alpha) {
  if (!_bgBlack) return;
  _bgBlack->Show(onOff);
  if (onOff) _bgBlack->SetAlpha(alpha);
}

void BgMngr::UpdateView(Vec2 totalDeltaDist, float screenMinPos_x, float smoothTime, BgmPlayer* bgmPlayer) {
  if (_nextBg != None && _bgs[_nextBg].startPos_x <= screenMinPos_x) ToNextBg(bgmPlayer);

  // Dark towards the next start, and bright again after the last one.
  bool black = false;
  float alpha = 0;
  const auto darken = [&](float fadeDist, float distToStart) {
    if (black || fadeDist <= engine::Tolerance || distToStart > fadeDist) return;
    black = true;
    // With a fade distance of 2000 and 500 left to the start, alpha is 1500 / 2000 = 0.75. The
    // first darken call that applies wins.
    alpha = (fadeDist - distToStart) / fadeDist;
  };
  if (_nextBg != None) darken(_toBlackDist, _bgs[_nextBg].startPos_x - screenMinPos_x);
  float scrollDist = totalDeltaDist.x;
  if (!_isFirstBg && _curBg != None) {
    darken(_toWhiteDist, screenMinPos_x - _bgs[_curBg].startPos_x);
    // Later backgrounds scroll from their own start, the first from the total distance.
    scrollDist -= _bgs[_curBg].startPos_x;
  }
  ShowBlack(black, alpha);

  SetPos_x(totalDeltaDist.x);  // stays in front of the camera
  if (_curBg != None) _bgs[_curBg].view->UpdateView({scrollDist, totalDeltaDist.y}, smoothTime);
}

}  // namespace Veltharn::Run::View
