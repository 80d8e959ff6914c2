// Rewards on their way: a burst of small pictures springs out where the player got them, then each flies to
// the counter or button that stands for its kind.
#pragma once
#include "core/user/Reward.h"
#include "engine/ui/Image.h"

namespace Veltharn::Outgame {

using engine::Node;
using engine::Ref;

struct MoveParam {
  float spreadRange = 250;  // side of the square in which they spread
  float spreadTime = 0.5f, absorbTimeMin = 0.5f, absorbTimeMax = 1;
  FIELDS(engine::NoBase, spreadRange, spreadTime, absorbTimeMin, absorbTimeMax)
};

// One of the pictures. Its actions run when it arrives, or when it is cut short.
class SpriteParticle : public engine::Component {
 public:
  std::vector<std::function<void()>> onFinished;
  void Fly(engine::Vec2 spreadTo, float spreadTime, engine::Vec2 target, float absorbTime);
  void OnDisable() override;
};

class SpriteParticleSystem : public engine::Component {
 public:
  static constexpr int MAX_PARTICLE_COUNT = 50;  // of one burst
  Ref<SpriteParticle> itemTemplate;
  MoveParam outgameMoveParam;
  // Where things fly. While a currency bar is shown, its counter of the same name takes the place's part.
  Ref<Node> outgameGoldAbsoberParam, outgameGemAbsoberParam, outgameHeroParam, outgameInventoryParam,
      outgameAccountParam, outgamePointParam, outgameCirclePointParam, outgameBoxKeyParam;
  FIELDS(Component, itemTemplate, outgameMoveParam, outgameGoldAbsoberParam, outgameGemAbsoberParam,
         outgameHeroParam, outgameInventoryParam, outgameAccountParam, outgamePointParam,
         outgameCirclePointParam, outgameBoxKeyParam)

  // The first to arrive runs `onAbsorbStarted`, the last one `onAbsorbFinished`. Some kinds don't fly at all
  // and run neither.
  void SpreadParticles(RewardType rewardType, const Ref<Node>& from, int count,
                       const std::function<void()>& onAbsorbStarted,
                       const std::function<void()>& onAbsorbFinished);

 private:
  Ref<Node> Target(RewardType type) const;
  SpriteParticle* Take();
  engine::Vec2 Middle(const Ref<Node>& place) const;  // in this node's frame
};

}  // namespace Veltharn::Outgame
