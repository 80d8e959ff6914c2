/*
 * Follows a pocket from being granted by a stage's data, over being obtained, to the materials it
 * is worth at the end, with PocketMngr working on stage and element rows filled in here.
 */
#include "core/CoreTest.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbStage.h"
#include "race/model/course/PocketMngr.h"

namespace Veltharn::Run::Model {
namespace {

class PocketTest : public CoreTest {};

TEST_F(PocketTest, ThreePocketsHoldWhatTheStageGives) {
  Fill<DbStage>("tier,map_type,element_json",
                {R"(1,0,1,"[{""grade"":2,""chance"":1,""min"":3,""max"":3}]")",
                 R"(2,0,2,"[{""grade"":4,""chance"":1,""min"":3,""max"":3}]")"});
  Fill<DbElement>("grade", {"7,2"});
  auto& setting = engine::Node::Make("setting").Add<Setting::IngameSetting>();
  PocketMngr pockets(&setting);
  int index = -1, grade = -1;
  setting.InitStageDataToHelpMode(2);  // no element has this grade
  EXPECT_FALSE(pockets.TryMakePocket(index, grade));
  EXPECT_EQ(grade, 0);

  setting.InitStageDataToHelpMode(1);
  for (int i = 0; i < PocketMngr::MaxPocketCount; ++i) {
    EXPECT_TRUE(pockets.TryMakePocket(index, grade));
    EXPECT_EQ(index, i);
    EXPECT_EQ(grade, 2);
  }
  EXPECT_FALSE(pockets.TryMakePocket(index, grade));

  EXPECT_TRUE(pockets.MakeResults().empty());
  // Pockets 0 and 2 count once each, while the repeated 2 and the indices 3 and -1 change nothing:
  // 2 pockets of 3 pieces give 6 of element 7.
  for (const int obtained : {0, 2, 2, 3, -1}) pockets.SetPocketObtained(obtained);
  EXPECT_EQ(pockets.MakeResults(), (std::vector<std::pair<int, int>>{{7, 6}}));
  EXPECT_EQ(pockets.GetObtainedMaterialCount(), 6);

  pockets.ResetMngr();
  // After the reset no pocket has been granted, so this call finds nothing to mark.
  pockets.SetPocketObtained(0);
  EXPECT_TRUE(pockets.MakeResults().empty());
  EXPECT_TRUE(pockets.TryMakePocket(index, grade));
  EXPECT_EQ(index, 0);
}

}  // namespace
}  // namespace Veltharn::Run::Model
