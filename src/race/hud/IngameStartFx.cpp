/*
 * Names the track and hands the start callback to the animation's receiver, or runs it at once
 * without one.
 */
#include "race/hud/IngameStartFx.h"

#include "core/ui/UIHelper.h"

namespace Veltharn::Run::UI {

COMPONENT(IngameStartEventRecvr)
OPERATION(IngameStartEventRecvr, StartIngame)
COMPONENT(IngameStartFx)

void IngameStartEventRecvr::StartIngame() {
  // The copy keeps the callback alive if it sets another handler while running.
  if (const auto handler = _handler) handler();
}

void IngameStartFx::Show(int mapTier, int mapType, bool rizUde, std::function<void()> startMove) {
  _stageName->SetText(UIHelper::GetStageName(mapTier, mapType, rizUde));
  if (_eventRecvr)
    _eventRecvr->SetHandler(std::move(startMove));
  else if (startMove)
    startMove();
  Show(true);
}

}  // namespace Veltharn::Run::UI
