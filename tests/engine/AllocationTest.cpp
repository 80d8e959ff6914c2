// A frame in which nothing changes asks for no memory.
#ifndef __SANITIZE_ADDRESS__  // which has its own operators
#include <cstdlib>
#include <new>

#include "engine/App.h"
#include "engine/Machine.h"

static size_t allocations;

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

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
