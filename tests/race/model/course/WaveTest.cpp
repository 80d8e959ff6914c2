/*
 * Checks how WaveMngr lays out mobs as the field moves on. The spawn handler of Course is replaced
 * by one that writes down each request, so Reach can place the field's right edge, update once and
 * return the x of the mobs asked for in that call. The fixture also plays the pocket manager,
 * granting whatever grade a test sets.
 */
#include "race/model/course/CourseFixture.h"
#include "race/model/course/WaveMngr.h"

using namespace Veltharn::Run;
using namespace Veltharn::Run::Model;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class WaveTest : public Course, public Setting::IPocketMngr {
 protected:
  WaveMngr waves{&setting};
  std::vector<std::pair<float, int>> asked;  // x and pocket of each mob asked for
  Node* coin = &Node::Make("coin");
  int grantedGrade = 0;

  void SetUp() override {
    Course::SetUp();
    GlobalHandler::instance().SetPocketMngr(this);
    ModelArgs::instance().spawnMob.SetHandler(
        [this](SpawnMobArgs* args) {
          asked.emplace_back(args->pos.x, args->pocketIndex);
          // mobs.Spawn no longer receives the args, so this handler has to give them back itself.
          ModelArgs::instance().spawnMob.DestroyArgs(args);
        },
        this);
  }
  void TearDown() override {
    // The interface is named because this object is a mob drop handler as well; Course withdraws
    // that one.
    GlobalHandler::instance().Withdraw<Setting::IPocketMngr>(this);
    Course::TearDown();
  }
  bool TryMakePocket(int& pocketIndex, int& grade) override {
    pocketIndex = 7;
    grade = grantedGrade;
    return grade > 0;
  }
  void SetPocketObtained(int) override {}

  void AddWave(int offset_x, std::vector<std::pair<Node*, float>> notes) {
    auto& wave = Node::Make("wave").Add<Setting::WaveDataContainer>();
    for (const auto& [mob, x] : notes) wave.data.notes.push_back({mob, {x, 0, 0}});
    setting.waves.push_back({offset_x, &wave});
  }
  // The places that are laid out when the right edge comes to x.
  std::vector<float> Reach(float x) {
    Field::instance().SetCenter({x - Field::HalfSize_x, 0});
    asked.clear();
    waves.UpdateWave();
    ModelArgs::instance().HandleQ();
    std::vector<float> places;
    for (const auto& [place, pocket] : asked) places.push_back(place);
    return places;
  }
};

TEST_F(WaveTest, FollowsTheFieldAndRepeatsTheLastWave) {
  AddWave(0, {{coin, 100}, {nullptr, 9e9f}, {coin, 4000}});
  setting.waves.emplace_back();  // a missing one is passed over
  AddWave(5000, {{coin, 100}, {coin, 2000}});
  setting.waveLoop = true;
  setting.waveLoopDist_x = 3000;
  EXPECT_THAT(Reach(99), IsEmpty());
  EXPECT_THAT(Reach(100), ElementsAre(100));
  EXPECT_THAT(Reach(3800), IsEmpty());
  EXPECT_THAT(Reach(7000), ElementsAre(4000, 5100, 7000));
  // Repeats of the last wave start at 8000, 11000 and 14000, 3000 apart: 8000 + 100, 8000 + 2000
  // and so on. The 16000 of the third is beyond the edge.
  EXPECT_THAT(Reach(14200), ElementsAre(8100, 10000, 11100, 13000, 14100));
  waves.ResetMngr();
  EXPECT_THAT(Reach(100), ElementsAre(100));
}

TEST_F(WaveTest, EndsWithoutAnythingToRepeat) {
  EXPECT_THAT(Reach(1e6f), IsEmpty());  // no waves at all
  waves.ResetMngr();
  AddWave(0, {{coin, 100}});
  EXPECT_THAT(Reach(1e6f), ElementsAre(100));  // no loop
  waves.ResetMngr();
  AddWave(1000, {{nullptr, 0}, {nullptr, 1}});
  setting.waveLoop = true;
  setting.waveLoopDist_x = 1000;
  // The looped wave holds nothing to place, so the update has to end without searching on for a
  // mob.
  EXPECT_THAT(Reach(1e6f), ElementsAre(100));  // only empty notes
  EXPECT_THAT(Reach(2e6f), IsEmpty());
}

TEST_F(WaveTest, PocketsOnlyWhenGrantedAndOnlyOnce) {
  Node *pocket = &Node::Make("pocket"), *silver = &Node::Make("silver");
  auto& pockets = setting.node().Add<Setting::PocketData>();
  pockets._pocketC = pocket;
  pockets._pocketB = silver;
  setting.pocketData = &pockets;
  setting.waveLoop = true;
  setting.waveLoopDist_x = 1000;
  AddWave(0, {{pocket, 100}, {coin, 200}, {pocket, 300}, {pocket, 400}});
  EXPECT_THAT(Reach(250), ElementsAre(200));  // refused
  grantedGrade = 2;
  EXPECT_THAT(Reach(350), ElementsAre(300));
  EXPECT_EQ(asked[0].second, 7);
  grantedGrade = 3;  // no template
  EXPECT_THAT(Reach(450), IsEmpty());
  grantedGrade = 1;
  // The repeat starts at 1000, and its pocket notes at 1100, 1300 and 1400 are left out, though
  // TryMakePocket would now agree; the coin comes again.
  EXPECT_THAT(Reach(1900), ElementsAre(1200));
}

}  // namespace
