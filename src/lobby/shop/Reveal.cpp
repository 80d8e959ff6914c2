/*
 * Scales cards up from nothing on a staggered clock and can bring them to their final size at
 * once. Play() and Finish() share the card list, which is empty when nothing is left to finish.
 */
#include "lobby/shop/Reveal.h"

#include "core/SoundMngr.h"
#include "engine/Tween.h"

namespace Veltharn::Outgame {

using engine::Ease;
using engine::ScaleTo;
using engine::Vec2;

COMPONENT(Reveal)

constexpr float Large = 1.08f;

void Reveal::Play(std::vector<Card> cards) {
  // Settles an earlier run first, so its cards don't stop half grown when the list is replaced.
  Finish();
  _cards = std::move(cards);
  constexpr float Step = 0.16f, Breath = 0.6f, Jump = 0.28f;
  float at = 0.1f;
  for (const Card& card : _cards) {
    // The order is the caller's; nothing is sorted here. Two plain cards and a best one start at
    // 0.1, 0.26 and 1.02 seconds.
    if (card.best) at += Breath;
    const float scale = card.best ? Large : 1;
    ScaleTo(card.node, Vec2{scale, scale}, card.best ? 2 * Jump : Jump)
        .From({0, 0, 1})
        .SetDelay(at)
        .SetEase(Ease::OutBack)
        .OnStart([best = card.best] {
          SoundMngr::instance()->PlaySound(best ? SoundType::Celebrate : SoundType::GoodsMove);
        });
    at += Step;
  }
}

void Reveal::Finish() {
  // The list is emptied first, so a tap followed by OnDisable() does the work once.
  for (const Card& card : std::exchange(_cards, {})) {
    engine::StopTweens(card.node.get());
    card.node->SetLocalScale(card.best ? Large : 1);
  }
}

}  // namespace Veltharn::Outgame
