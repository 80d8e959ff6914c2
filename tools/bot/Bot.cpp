/*
 * Steers a hero by simulation. On each call Play takes a fresh picture of the hero and the mobs
 * around it with Look, lets Choose run a fixed grid of jump and dash timings through Try, and
 * presses what the best plan has due at step 0. The rest of that plan is dropped and worked out
 * anew on the next call. The simulation counts in steps of Dt, so Play has to be called once per
 * frame of that length.
 */
#include "bot/Bot.h"

#include "engine/App.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {

using Model::Mob;
using Treasure = Setting::MobData::TreasureType;

namespace {

constexpr float Dt = 1.0f / 30;
constexpr float HalfWidth = 40, Height = 120;
constexpr int DashSteps = 30;

float WorthOf(const Setting::MobData& data) {
  switch (data.treasureType) {
    case Treasure::None:
      return 1 + static_cast<float>(data.score) / 20;
    case Treasure::HpPortion:
      return 30;
    default:
      return 20;
  }
}

}  // namespace

Bot::Bot(Model::IngameMngr& match, const Setting::IngameSetting& setting, bool dashes, int sight)
    : _match(match), _dashes(dashes), _sight(sight), _step(setting.moveSpeed * Dt) {
  float upTime = 0;
  setting.TryGetJumpAcc_y(_gravity, upTime);
  // Gravity is negative here, so this is the speed it uses up within upTime: -3000 and 0.4 s give
  // 1200.
  _jumpSpeed = -_gravity * upTime;
}

void Bot::Look(Model::Hero& hero) {
  _onAir = hero.IsOnAir();
  // Taken from the distance since the last look, so this has to run before _pos is overwritten.
  _speed_y = _onAir ? (hero.GetPos().y - _pos.y) / Dt : 0;
  _jumps = hero.IsOnJump2() ? 2 : hero.IsOnJump() ? 1 : 0;
  _pos = hero.GetPos();
  _grounds.clear();
  _things.clear();
  const float from = _pos.x - 200, to = _pos.x + static_cast<float>(_sight) * _step + 200;
  const Model::MobMngr& mobs = _match.GetMobMngr();
  for (size_t i = 0; i < mobs.GetMobCount(); ++i) {
    const Mob& mob = *mobs.GetMob(i);
    const Setting::MobData* data = mob.GetData();
    if (!data || data->rectColliders.rects.empty() || mob.IsDead() || mob.IsOnImmortal()) continue;
    const Setting::RectData& rect = data->rectColliders.rects[0];
    const Vec2 middle = mob.GetPos() + rect.offset, half = rect.size * 0.5f;
    // Widened by half the hero's width on both sides, which lets Try test the hero as a single x:
    // a rect 100 wide around 500 becomes 410 to 590.
    Thing thing{middle.x - half.x - HalfWidth,
                middle.x + half.x + HalfWidth,
                middle.y - half.y,
                middle.y + half.y,
                0,
                0};
    if (thing.right < from || thing.left > to) continue;
    if (mob.IsType(Mob::MobTypeFlag_Ground | Mob::MobTypeFlag_Foothold)) {
      _grounds.push_back(thing);
    } else if (mob.IsType(Mob::MobTypeFlag_Obstacle | Mob::MobTypeFlag_Treasure)) {
      if (data->treasure) thing.worth = WorthOf(*data);
      if (mob.CanMove() && mob.IsSummoned()) thing.speed = data->moveSpeed.x * Dt;
      _things.push_back(thing);
    }
  }
}

// Worth of what it brings in, less the pain.
float Bot::Try(const Plan& plan) const {
  float x = _pos.x, y = _pos.y, speed_y = _speed_y, result = 0;
  bool onAir = _onAir;
  int jumps = _jumps, dashEnd = -1;
  uint64_t met[4] = {};
  for (int t = 0; t < _sight; ++t) {
    if ((t == plan.jump || t == plan.jump2) && jumps < 2) {
      ++jumps;
      // With a gravity of -3000 and a jump speed of 1200 this sets 1250, and the pull below makes
      // it 1150, the mean speed over the first step.
      speed_y = _jumpSpeed - _gravity * Dt / 2;  // half a step's pull in the first one
      onAir = true;
      result -= 0.5f;
    }
    if (t == plan.dash) {
      dashEnd = t + DashSteps;
      result -= 8;
    }
    const bool dashing = t < dashEnd;
    x += _step;
    if (dashing) speed_y = 0;
    if (onAir && !dashing) speed_y += _gravity * Dt;
    const float next_y = y + speed_y * Dt;
    bool grounded = false;
    // Ground catches a hero that is level or falling and starts the step no more than 1 below its
    // top, so a jump passes up through a foothold.
    for (const Thing& ground : _grounds)
      if (x > ground.left && x < ground.right && speed_y <= 0 && y >= ground.top - 1 &&
          next_y <= ground.top + 0.5f) {
        y = ground.top;
        grounded = true;
      }
    if (grounded) {
      onAir = false;
      jumps = 0;
      speed_y = 0;
    } else {
      y = next_y;
      onAir = true;
    }
    // What is far can still be put right.
    const float weight = 1 - static_cast<float>(t) / static_cast<float>(_sight);
    // A fall ends the plan: at step 30 of 60 it costs 200, and what was met before still counts.
    if (y < -540) return result - 400 * weight;

    for (size_t i = 0; i < _things.size(); ++i) {
      const Thing& thing = _things[i];
      const float shift = thing.speed * static_cast<float>(t);
      if (x < thing.left + shift || x > thing.right + shift || y > thing.top || y + Height < thing.bottom)
        continue;
      uint64_t &bits = met[i / 64 % 4], bit = uint64_t{1} << i % 64;
      if (bits & bit) continue;
      bits |= bit;
      result += weight * (thing.worth > 0 ? thing.worth : dashing ? 4 : -100);
    }
  }
  return result;
}

// Doing nothing is tried first and wins ties. From the ground come 12 first jumps, each alone and
// with 5 second ones, then 4 dashes if allowed: 77 runs of Try at most.
Bot::Plan Bot::Choose(bool canDash) const {
  Plan best;
  float most = Try(best);
  const auto offer = [&](const Plan& plan) {
    const float result = Try(plan);
    if (result <= most) return;
    most = result;
    best = plan;
  };
  for (int jump = 0; jump < 24 && _jumps < 2; jump += 2) {
    offer({jump});
    for (int jump2 = jump + 5; jump2 < jump + 22 && _jumps == 0; jump2 += 4) offer({jump, jump2});
  }
  if (canDash)
    for (int dash = 0; dash < 12; dash += 3) offer({-1, -1, dash});
  return best;
}

void Bot::Push(int button) {
  presses.push_back({engine::App::Get().time.frame, button});
  _match.AddButtonInput(button);
}

void Bot::Play() {
  Model::Hero* hero = _match.GetHero();
  if (!hero || hero->IsDead() || hero->IsOnRepositioning()) return;
  Look(*hero);
  const double now = engine::App::Get().time.unscaled;
  const Plan plan = Choose(_dashes && now >= _nextDash && !hero->IsOnDash());
  if (plan.jump == 0) Push(IngameBtnType::Jump);
  if (plan.dash == 0) {
    Push(IngameBtnType::Dash);
    _nextDash = now + 10;  // a charge takes as long
  }
  if (now >= _nextItem) {
    Push(IngameBtnType::Inven1);
    _nextItem = now + 3;
  }
}

}  // namespace Veltharn::Run
