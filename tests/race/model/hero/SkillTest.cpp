/*
 * Drives a skill through cool-down and activity, with its effects on buffs, invincibility and the
 * fake hero, and then the knock-up and emoji logic. The fixture's data is changed before Set;
 * after that StartSkill begins the activity and Count moves it on. Where an animation decides the
 * end, UpdateView carries its state from the view to the model.
 */
#include "engine/App.h"
#include "race/hud/HpBar.h"
#include "race/model/FakeHero.h"
#include "race/model/hero/Airborne.h"
#include "race/model/hero/EmojiCtrl.h"
#include "race/model/hero/Invincibility.h"
#include "race/model/hero/Skill.h"
#include "race/view/HeroView.h"

namespace Veltharn::Run::Model {
namespace {

class SkillTest : public testing::Test {
 protected:
  SkillTest() {
    id.Set(true, 0, 1, nullptr, nullptr, nullptr, nullptr);
    other.Set(false, 0, 2, nullptr, nullptr, nullptr, nullptr);
    data.hasCool = data.hasDuration = true;
    data.cool = 20;
    data.duration = 5;
  }
  void Set(HeroId& owner) { skill.Set(&owner, &data, &invincibility, &buffs, nullptr); }
  void Count(int seconds) {
    while (seconds-- > 0) skill.CountTimer(1, 100, &hero);
  }
  FakeHero hero;
  HeroId id, other;
  Setting::SkillData data;
  Invincibility invincibility;
  BuffCtrl buffs;
  Skill skill;
};

TEST_F(SkillTest, CoolsDownFromTheStartOfTheRace) {
  Set(id);
  EXPECT_EQ(skill.GetCoolRatio(0, 0), 0);
  skill.StartCool();
  for (int round = 0; round < 2; ++round) {
    Count(15);
    // The ratio looks 1 second ahead: (15 + 1) / 20 = 0.8. The second round has no StartCool,
    // since the end of the skill begins the next cool-down.
    EXPECT_FLOAT_EQ(skill.GetCoolRatio(1, 0), 0.8f);
    Count(4);
    EXPECT_FALSE(skill.IsCoolEnd());
    Count(1);
    EXPECT_TRUE(skill.IsCoolEnd());
    skill.StartSkill(&hero);
    Count(4);
    EXPECT_TRUE(skill.IsOnSkill());
    Count(1);
    EXPECT_FALSE(skill.IsOnSkill());
  }
}

TEST_F(SkillTest, RecordingEndsTheSkillsOfOpponentsUnlessTheyWaitForEnemies) {
  Set(other);
  skill.StartSkill(&hero);
  Count(50);
  EXPECT_TRUE(skill.IsOnSkill());

  data.hasTriggerArea = true;
  data.triggerArea.rects = {{{0, 0}, {10, 10}}};
  Set(other);
  skill.StartSkill(&hero);
  Count(5);
  EXPECT_FALSE(skill.IsOnSkill());
  Count(20);
  EXPECT_EQ(skill.GetCoolRatio(0, 0), 1);  // waits for an enemy
}

TEST_F(SkillTest, ProtectsItsOwnerWhileItRunsAndAfter) {
  data.invincible = data.hasPostInvincibleTime = data.change = true;
  data.postInvincibleTime = 2;
  data.hpUpData = {true, 30};
  Set(id);
  skill.StartSkill(&hero);
  EXPECT_EQ(hero.hp, 30);
  EXPECT_TRUE(skill.IsOnChange());
  invincibility.CountTimer(0, 100);
  EXPECT_TRUE(invincibility.IsInvincible());
  // While the skill runs, 100 seconds don't wear the protection down; StopSkill leaves a rest of 2
  // seconds.
  skill.StopSkill();
  EXPECT_FALSE(skill.IsOnChange());
  invincibility.CountTimer(0, 1.9f);
  EXPECT_TRUE(invincibility.IsInvincible());
  invincibility.CountTimer(0, 0.2f);
  EXPECT_FALSE(invincibility.IsInvincible());
}

TEST_F(SkillTest, OvertakingGivesBuffs) {
  const auto speed = [this] {
    buffs.UpdateBuffVal(false);
    return buffs.GetMultiply(Setting::BuffType::Speed);
  };
  data.buffs = {{Setting::BuffType::Speed, 1}};
  data.outpaceBuffs = {{Setting::BuffType::Speed, 0.5f, 0, 10}};
  hero.rank = 2;
  Set(id);
  skill.StartSkill(&hero);
  Count(1);
  EXPECT_EQ(speed(), 2);
  hero.rank = 3;
  Count(1);
  EXPECT_EQ(speed(), 2);
  hero.rank = 2;
  Count(1);
  // Two buffs of one type multiply: (1 + 1) * (1 + 0.5) = 3. Falling from rank 2 to 3 gave none;
  // the way back does.
  EXPECT_EQ(speed(), 3);
  skill.StopSkill();
  // This step drops the stopped skill's own buff and leaves the one from overtaking, so 1.5
  // remains.
  buffs.CountTimer(0, 1);
  EXPECT_EQ(speed(), 1.5f);  // its time runs on
}

class WithView : public SkillTest {
 protected:
  WithView() { view.anim = &view.node().Add<View::HeroAnim>(); }
  // Declared before view, so the app exists when the initializer below makes a node.
  engine::App app;
  View::HeroView& view = Node::Make("runner").Add<View::HeroView>();
};

TEST_F(WithView, UntimedSkillEndsWithItsAnimation) {
  data.hasDuration = false;
  skill.Set(&id, &data, &invincibility, &buffs, &view);
  skill.StartSkill(&hero);
  // onSkill is still false here. The skill must first see the animation on and then off, or it
  // would end before it has begun.
  skill.UpdateView();  // the animation starts in this frame
  Count(100);
  EXPECT_TRUE(skill.IsOnSkill());
  view.anim->onSkill = true;
  skill.UpdateView();
  Count(1);
  EXPECT_TRUE(skill.IsOnSkill());
  view.anim->onSkill = false;
  skill.UpdateView();
  Count(1);
  EXPECT_FALSE(skill.IsOnSkill());
}

TEST_F(WithView, KnockUpAsksForARepositionOnceItsAnimationHasEnded) {
  Airborne airborne;
  airborne.Set(&view);
  airborne.StartAirborne();
  airborne.UpdateView();
  EXPECT_FALSE(airborne.PopNeedReposition());
  view.anim->onAirborne = true;
  airborne.UpdateView();
  EXPECT_FALSE(airborne.PopNeedReposition());
  view.anim->onAirborne = false;
  // The request is handed out once: the second round has the same state and gets false.
  for (const bool asks : {true, false}) {
    airborne.UpdateView();
    EXPECT_EQ(airborne.PopNeedReposition(), asks);
  }
  EXPECT_TRUE(airborne.IsOnAirborne());  // until the runner is back on the course
}

TEST(EmojiCtrl, ShowsWhatThePlayerHasChosen) {
  UI::HpBar hpBar;
  // GameStart finds the 4. The other two find 0 or no entry, and both show nothing, as does a
  // missing list or bar.
  const std::vector<int> chosen{4, 0};
  EmojiCtrl emojis;
  emojis.Set(&chosen, nullptr);
  EXPECT_FALSE(emojis.GameStart());
  emojis.Set(&chosen, &hpBar);
  EXPECT_TRUE(emojis.GameStart());
  EXPECT_FALSE(emojis.AttackSuccess());
  EXPECT_FALSE(emojis.Dead());
  emojis.Set(nullptr, &hpBar);
  EXPECT_FALSE(emojis.GameStart());
}

}  // namespace
}  // namespace Veltharn::Run::Model
