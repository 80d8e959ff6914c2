/*
 * Tests the tools that lay out courses: placed objects become notes and come back, palettes settle
 * on an entry, a grid of blocks changes its size, and random courses keep their limits. The
 * fixture gives each test a field, a node for templates and one wave at offset 100. In the first
 * test the order of steps matters, as each works on what the one before left in the field or the
 * wave.
 */
#include "courses/WaveDataMaker.h"
#include "courses/WaveMakerBlock.h"
#include "courses/WaveMakerObj.h"
#include "engine/App.h"
#include "race/view/MobView.h"

namespace Veltharn::Run::Tool {
namespace {

using engine::Vec2;
using testing::ElementsAre;

class WaveMakerTest : public testing::Test {
 protected:
  Node& MakeMob(const char* name, bool ground = false) {
    Node& mob = Node::Make(name, &templates);
    mob.Add<View::MobView>().data.ground = ground;
    return mob;
  }
  // Gives each note as template name and whole x in stored order, so that a comparison covers the
  // sorting too.
  std::vector<std::string> Notes() const {
    std::vector<std::string> notes;
    for (const auto& note : waves[0].data->data.notes)
      notes.push_back(note.mobTemplate->name + ' ' + std::to_string(static_cast<int>(note.pos.x)));
    return notes;
  }

  engine::App app;
  Node &field = Node::Make("field"), &templates = Node::Make("templates");
  std::vector<Setting::WaveDataOffset> waves{{100, Node::Make("wave").Add<Setting::WaveDataContainer>()}};
  // Built from field and waves, so it has to stay declared below them.
  WaveMakerObjMngr maker{field, waves};
};

TEST_F(WaveMakerTest, PlacedObjectsBecomeSortedNotesAndComeBack) {
  Node &spike = MakeMob("spike"), &ground = MakeMob("ground", true);
  Node& pair = Node::Make("pair", &templates);
  for (const float x : {0.0f, 50.0f}) {
    Node& part = spike.Instantiate(&pair);
    part.Add<WaveMakerObj>()._template = &spike;
    part.SetLocalPosition(Vec2{x, 0});
  }
  maker.Place(spike, {300, 20, 0});
  maker.Place(pair, {100, 0, 0});
  maker.MakeGrounds({.groundTemplate = &ground, .posMin_x = 0, .posMax_x = 320});
  maker.WriteWaveData();
  EXPECT_THAT(Notes(),
              ElementsAre("ground 0", "spike 100", "spike 150", "ground 160", "spike 300", "ground 320"));
  const auto groups = waves[0].data->data.groups;
  ASSERT_EQ(groups.size(), 1u);
  EXPECT_EQ(groups[0].mobTemplate, &pair);
  // The parts at 0 and 50 of a pair placed at 100 give notes at 100 and 150, second and third
  // after sorting.
  EXPECT_THAT(groups[0].noteIndices, ElementsAre(1, 2));

  // Another strip takes the place of the ground in its range only.
  maker.MakeGrounds({.posMin_x = 0, .posMax_x = 160});
  // Without a template the range is just cleared: the ground at 0 and 160 goes, the one at 320
  // stays.
  maker.WriteWaveData();
  EXPECT_THAT(Notes(), ElementsAre("spike 100", "spike 150", "spike 300", "ground 320"));
  maker.MakeGrounds({.groundTemplate = &ground, .posStep_x = 0});  // refused

  field.Find("_objs")->Destroy();
  maker.ReadWaveData();  // the group as a whole, everything moved by the wave's offset
  // The pair counts as one child, beside the spike and the last ground.
  EXPECT_EQ(field.Find("_objs")->children().size(), 3u);
  maker.WriteWaveData();
  EXPECT_THAT(Notes(), ElementsAre("spike 200", "spike 250", "spike 400", "ground 420"));
}

TEST_F(WaveMakerTest, PalettesKeepOneEntrySelected) {
  using SizeInfo = WaveMakerBlock::SizeInfo;
  std::vector<SizeInfo> sizes{{true, 50}, {false, 80}, {false, 160}};
  EXPECT_EQ(SizeInfo::UpdateSelected(sizes), 50);
  // Two are on now; the one switched on last wins and the other goes off.
  sizes[2].on = true;
  EXPECT_EQ(SizeInfo::UpdateSelected(sizes), 160);
  EXPECT_FALSE(sizes[0].on);
  sizes[2].on = false;  // the last one cannot be switched off
  EXPECT_EQ(SizeInfo::UpdateSelected(sizes), 160);

  using ObjInfo = WaveMakerObj::ObjInfo;
  std::vector<ObjInfo> objs{{true, "spike", {}}, {true, "coin", {}}};
  EXPECT_EQ(ObjInfo::UpdateSelected(objs), &objs[0]);
  // Nothing is on after this, so the first call had switched coin off. Unlike the sizes, this
  // palette may be left without a selection.
  objs[0].on = false;
  EXPECT_EQ(ObjInfo::UpdateSelected(objs), nullptr);
}

TEST_F(WaveMakerTest, GridUsesItsCellsAgain) {
  WaveMakerBlockMngr grid(field);
  WaveMakerBlock::BlockInfo info{
      .size = 100, .areaMin_x = 0, .areaSize_x = 300, .areaMin_y = 0, .areaSize_y = 200};
  const auto shown = [&] { return field.Collect<WaveMakerBlock>().size(); };
  grid.UpdateBlocks(info);
  EXPECT_EQ(shown(), 6u);
  EXPECT_FALSE(grid.IsBlockInfoDirty(info));
  info.size = 200;
  EXPECT_TRUE(grid.IsBlockInfoDirty(info));
  grid.UpdateBlocks(info);
  // One cell of 200 fits into 300 by 200; the other five stay as children but are not collected.
  EXPECT_EQ(shown(), 1u);
  EXPECT_EQ(field.Find("_blocks")->children().size(), 6u);
  info.size = 0;  // the smallest step serves
  grid.UpdateBlocks(info);
  EXPECT_EQ(shown(), 31u * 21u);
}

TEST_F(WaveMakerTest, CoursesByChanceBeginSafelyAndHaveNoWiderGapsThanAsked) {
  auto& random = Node::Make("random").Add<WaveDataMaker>();
  random._groundTemplate = MakeMob("ground", true);
  random._footholdTemplate = MakeMob("foothold");
  const auto notes = random.MakeRandomNotes();
  ASSERT_GT(notes.size(), 200u);
  EXPECT_EQ(notes[0].pos.x, -1000);
  for (size_t i = 1; i < notes.size(); ++i) {
    const float gap = notes[i].pos.x - notes[i - 1].pos.x;
    // A note at 900 may stand at most 200 after its neighbour, one at 1000 or beyond up to 800.
    EXPECT_LE(gap, notes[i].pos.x < 1000 ? 200 : 800);
    if (gap > 200) {
      EXPECT_EQ(notes[i].mobTemplate, random._groundTemplate) << "after a gap comes level ground";
    }
  }
  random._groundStep_x = 0;
  EXPECT_TRUE(random.MakeRandomNotes().empty());
}

}  // namespace
}  // namespace Veltharn::Run::Tool
