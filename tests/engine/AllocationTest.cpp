// A frame in which nothing changes asks for no memory.
#include "Allocations.h"
#ifdef COUNTS_ALLOCATIONS
#include "engine/App.h"
#include "engine/Machine.h"

using namespace Veltharn::engine;

namespace {

struct Files : Machine {
  bool ReadFile(std::string_view path, std::string& bytes) override {
    bytes = path.starts_with("anims/") ? R"(
      <Controller><State name="Run" length="0.1" loop="true"><Pose node="body" rot="0 0; 0.1 90"/></State></Controller>)"
                                       : R"(<Scene>
      <Node><Animator controller="run"/><Node name="body"/></Node>
      <Canvas><Column><SizeFitter/>
        <Row><Label text="A text that is long enough for the heap" grow="1"/><Image size="40 40"/></Row>
        <Grid columns="2"><Button/><Button/><Button/></Grid>
      </Column></Canvas></Scene>)";
    return true;
  }
};

TEST(Frame, AllocatesNothingWhileNothingChanges) {
  Files files;
  App app;
  app.machine = &files;
  ASSERT_TRUE(app.LoadSceneNow("scene"));
  for (int i = 0; i < 10; ++i) app.Frame(0.03, 0.03);
  const size_t before = allocations;
  ASSERT_GT(before, 0u);
  for (int i = 0; i < 10; ++i) app.Frame(0.03, 0.03);
  EXPECT_EQ(allocations, before);
}

}  // namespace

#endif
