#include "lobby/framework/SpriteParticleSystem.h"

#include "engine/Tween.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/MoneyUI.h"

namespace Veltharn::Outgame {

COMPONENT(SpriteParticle)
COMPONENT(SpriteParticleSystem)

void SpriteParticle::Fly(Vec2 spreadTo, float spreadTime, Vec2 target, float absorbTime) {
  engine::MoveTo(node(), spreadTo, spreadTime).OnComplete(engine::Guard(this, [=, this] {
    engine::MoveTo(node(), target, absorbTime)
        .SetEase(engine::Ease::InQuad)
        .OnComplete(engine::Guard(this, [this] { node().SetActive(false); }));
  }));
}

void SpriteParticle::OnDisable() {
  engine::StopTweens(&node());
  for (const auto& action : std::exchange(onFinished, {})) action();
}

// How many pictures stand for an amount; 0 for what doesn't fly.
static int ParticleCount(RewardType type, int amount) {
  using enum RewardType;
  int each = 1;
  switch (type) {
    case Exp:
      each = 100;
      break;
    case Gold:
      each = 10;
      break;
    case Point:
      each = 3;
      break;
    case HeroTokenGold:
    case ItemTokenGold:
      each = amount < 100000 ? 100 : amount < 1000000 ? 1000 : 10000;
      break;
    default:
      break;
  }
  return amount < 1 ? 0 : std::clamp(amount / each, 1, SpriteParticleSystem::MAX_PARTICLE_COUNT);
}

Ref<Node> SpriteParticleSystem::Target(RewardType type) const {
  using enum RewardType;
  Ref<Node> place;
  switch (type) {
    case Exp:
      place = outgameAccountParam;
      break;
    case Gold:
    case HeroTokenGold:
    case ItemTokenGold:
      place = outgameGoldAbsoberParam;
      break;
    case Gem:
      place = outgameGemAbsoberParam;
      break;
    case BoxKey:
      place = outgameBoxKeyParam;
      break;
    case Dust:
    case Element:
      place = outgameInventoryParam;
      break;
    case Point:
      place = outgamePointParam;
      break;
    case HeroToken:
    case ItemToken:
      place = outgameHeroParam;
      break;
    case CirclePoint:
      place = outgameCirclePointParam;
      break;
    default:
      return {};
  }
  engine::App::Get().ForEachRoot([&](Node& root) {
    for (const MoneyUI* bar : root.Collect<MoneyUI>())
      if (Node* counter = bar->node().Find(place->name)) place = counter;
  });
  return place;
}

void SpriteParticleSystem::SpreadParticles(RewardType rewardType, const Ref<Node>& from, int count,
                                           const std::function<void()>& onAbsorbStarted,
                                           const std::function<void()>& onAbsorbFinished) {
  const Ref<Node> place = Target(rewardType);
  const Sprite sprite = UIHelper::GetSprite(rewardType, 0, 0);
  if (!place || !sprite || !itemTemplate) return;
  const Vec2 start = Middle(from), target = Middle(place);
  const MoveParam& move = outgameMoveParam;
  engine::Random& random = engine::App::Get().random;

  Ref<SpriteParticle> first, last;
  float soonest = 0, latest = 0;
  for (int i = ParticleCount(rewardType, count); i > 0; --i) {
    SpriteParticle& particle = *Take();
    particle.Get<Image>()->SetSprite(sprite);
    particle.node().SetAnchored(start);
    const float time = random.Range(move.absorbTimeMin, move.absorbTimeMax);
    const Vec2 spread{random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f)};
    particle.Fly(start + spread * move.spreadRange, move.spreadTime, target, time);
    if (!first || time < soonest) first = particle, soonest = time;
    if (!last || time > latest) last = particle, latest = time;
  }
  if (!first) return;
  SoundMngr::instance()->PlaySound(SoundType::GoodsMove);
  const auto arrives = [](const std::function<void()>& action) {
    SoundMngr::instance()->PlaySound(SoundType::GoodsArrived);
    if (action) action();
  };
  first->onFinished.push_back([=] { arrives(onAbsorbStarted); });
  if (onAbsorbFinished) last->onFinished.push_back([=] { arrives(onAbsorbFinished); });
}

SpriteParticle* SpriteParticleSystem::Take() {
  for (Node* child : node().children())
    if (!child->activeSelf() && &itemTemplate->node() != child)
      if (auto* particle = child->Get<SpriteParticle>()) {
        child->SetActive(true);
        return particle;
      }
  auto* particle = itemTemplate->node().Instantiate<SpriteParticle>(&node());
  particle->node().SetActive(true);
  return particle;
}

Vec2 SpriteParticleSystem::Middle(const Ref<Node>& place) const {
  return place ? node().ToLocal(place->ToWorld(engine::Vec3(place->box().center()))).xy() : Vec2();
}

void OutgameController::SpreadParticles(RewardType rewardType, const Ref<Node>& from, int count,
                                        const Action& onAbsorbStarted, const Action& onAbsorbFinished) {
  if (!IsRacing())
    spriteParticleSystem->SpreadParticles(rewardType, from, count, onAbsorbStarted, onAbsorbFinished);
}

}  // namespace Veltharn::Outgame
