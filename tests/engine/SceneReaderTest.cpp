#include "engine/App.h"
#include "engine/Machine.h"
#include "engine/SceneReader.h"
#include "engine/ui/Layout.h"

using namespace Veltharn::engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct ZoneData {
  Vec2 offset;
  std::string tag = "none";
  Ref<Node> pivot;
  std::vector<ZoneData> inner;
  FIELDS(NoBase, offset, tag, pivot, inner)
};

class SceneView : public Component {
 public:
  int id = 0;
  Ref<Node> button;
  std::vector<Ref<SceneView>> others;
  std::vector<ZoneData> rects{1};
  ZoneData single;
  std::vector<std::string> lines;
  FIELDS(Component, id, button, others, rects, single, lines)
};
COMPONENT(SceneView)

class Picture : public Component {
 public:
  std::string sprite;
  FIELDS(Component, sprite)
};
COMPONENT(Picture)

class PushButton : public Component {
 public:
  float size = 0;
  Ref<SceneView> view;
  FIELDS(Component, size, view)
  static void Prepare(Node& node) { node.Add<Picture>(); }
};
WIDGET(PushButton)

class Widgets : public Component {
 public:
  Ref<Node> close, cost, hint;
  FIELDS(Component, close, cost, hint)
};
COMPONENT(Widgets)

struct Files : Machine {
  Sprite sprite{"any", nullptr, {}, {80, 40}};
  const Sprite* FindSprite(std::string_view) override { return &sprite; }
  std::map<std::string, std::string> files;
  bool ReadFile(std::string_view path, std::string& bytes) override {
    const auto file = files.find(std::string(path));
    if (file == files.end()) return false;
    bytes = file->second;
    return true;
  }
};

class SceneReaderTest : public testing::Test {
 protected:
  SceneReaderTest() {
    app.machine = &disk;
    app.report = [this](const std::string& fault) { faults.push_back(fault); };
  }
  Node& Load(const std::string& text) {
    disk.files["scenes/main.xml"] = text;
    Scene* scene = app.LoadSceneNow("main");
    return scene ? scene->root() : none;
  }
  Files disk;
  App app;
  std::vector<std::string> faults;
  Node none;
};

TEST_F(SceneReaderTest, ElementsBecomeNodesComponentsAndRecords) {
  Node& root = Load(R"(
    <Rect name="Top" id="top" size="1200 800">
      <SceneView id="7" button="#close" others="#top;;#second">
        <rects offset="0 60" pivot="#close"/>
        <rects tag="b"><inner tag="deep" pivot="#top"/><inner/></rects>
        <single offset="3"/>
        <lines>first, with a comma</lines> <lines>second</lines>
      </SceneView>
      <Node pos="10 -20" active="false" stretch="x" width="-40"> <SceneView id="8"/> </Node>
      <PushButton id="close" view="#second" size="5" width="60" sprite="btn_close" grow="2"/>
    </Rect>
    <Node id="second" pos="1 2 3" scale="2" rot="90"> <SceneView/> </Node>)");
  EXPECT_THAT(faults, ElementsAre());
  ASSERT_EQ(root.children().size(), 2u);
  Node& top = *root.children()[0];
  Node& second = *root.children()[1];
  Node& close = *top.Find("close");
  EXPECT_EQ(top.name, "Top");
  EXPECT_EQ(top.size(), (Vec2{1200, 800}));

  const SceneView& view = *top.Get<SceneView>();
  EXPECT_EQ(view.id, 7);
  EXPECT_EQ(view.button, &close);
  EXPECT_THAT(view.others, ElementsAre(&view, Ref<SceneView>(), second.Get<SceneView>()));
  ASSERT_EQ(view.rects.size(), 2u);
  EXPECT_EQ(view.rects[0].offset, (Vec2{0, 60}));
  EXPECT_EQ(view.rects[0].pivot, &close);
  ASSERT_EQ(view.rects[1].inner.size(), 2u);
  EXPECT_EQ(view.rects[1].inner[0].pivot, &top);
  EXPECT_EQ(view.single.offset, (Vec2{3, 3}));
  EXPECT_THAT(view.lines, ElementsAre("first, with a comma", "second"));

  const Node& page = *top.children()[0];
  EXPECT_FALSE(page.activeSelf());
  EXPECT_EQ(page.anchored(), (Vec2{10, -20}));
  EXPECT_EQ(page.size(), (Vec2{1160, 100}));

  EXPECT_EQ(close.Get<PushButton>()->size, 5);
  EXPECT_EQ(close.Get<PushButton>()->view, second.Get<SceneView>());
  EXPECT_EQ(close.Get<Picture>()->sprite, "btn_close");
  EXPECT_EQ(close.Get<LayoutElement>()->grow, 2);
  EXPECT_EQ(close.size(), (Vec2{60, 100}));

  EXPECT_FALSE(second.hasRect());
  EXPECT_EQ(second.localPosition(), Vec3(1, 2, 3));
  EXPECT_NEAR(second.localRotation().Angle(), 90, 1e-3);
}

TEST_F(SceneReaderTest, PicturesTakeTheSizeOfTheirSprite) {
  const Node& root = *Load(R"(<Rect><Image sprite="a"/><Image sprite="a" width="20"/><Image/>
      <Image sprite="a" size="1 2"/><Image sprite="a" stretch="xy"/></Rect>)")
                          .children()
                          .at(0);
  const Vec2 sizes[] = {{80, 40}, {20, 10}, {100, 100}, {1, 2}, {100, 100}};
  for (size_t i = 0; i < 5; ++i) EXPECT_EQ(root.children()[i]->size(), sizes[i]) << i;
}

TEST_F(SceneReaderTest, OtherFilesAreIncludedOrKeptAsTemplates) {
  // The two files refer to each other.
  disk.files["scenes/race/heroes.xml"] =
      R"(<Scene><Node id="hero07"><SceneView id="7" button="row#row"/></Node><Node id="hero08"/></Scene>)";
  disk.files["scenes/row.xml"] =
      R"(<Node id="row" active="0"><SceneView button="race/heroes#hero08"/></Node>)";
  Node& root = Load(R"(
    <Include file="row" name="renamed" pos="5 0"/>
    <Node><SceneView others="race/heroes#hero07" button="row#row"/></Node>)");
  EXPECT_THAT(faults, ElementsAre());
  ASSERT_EQ(root.children().size(), 2u);
  const SceneView& view = *root.children()[1]->Get<SceneView>();
  EXPECT_EQ(view.button, root.children()[0]);  // the included copy, not the template
  EXPECT_EQ(view.button->name, "renamed");
  const Node* hero = FindTemplate("race/heroes#hero07");
  ASSERT_TRUE(hero);
  EXPECT_EQ(&view.others.at(0)->node(), hero);
  EXPECT_FALSE(hero->active());
  EXPECT_EQ(hero->Get<SceneView>()->button, FindTemplate("row#row"));
  EXPECT_TRUE(hero->Instantiate(&root).active());
}

TEST_F(SceneReaderTest, IncludedFilesLeaveValuesOpen) {
  disk.files["scenes/hero.xml"] = R"(<Scene look="01" part="hat">
    <Node id="hero"><Picture sprite="hero{look}_{part}, {0}"/></Node> </Scene>)";
  Node& root = Load(R"(<Include file="hero" look="07" id="seventh" pos="5 0"/> <Include file="hero"/>)");
  EXPECT_THAT(faults, ElementsAre());
  EXPECT_EQ(root.children().at(0)->Get<Picture>()->sprite, "hero07_hat, {0}");
  EXPECT_EQ(root.children()[0]->localPosition().x, 5);
  EXPECT_EQ(root.children().at(1)->Get<Picture>()->sprite, "hero01_hat, {0}");
}

TEST_F(SceneReaderTest, IncludedFilesHoldNodesAndNameTheirParts) {
  disk.files["scenes/button.xml"] = R"(<Rect id="button"><Picture id="price" sprite="coin"/></Rect>)";
  disk.files["scenes/frame.xml"] =
      R"(<Node id="frame"> <Node id="slot"/> <Include file="button" id="ok"/> </Node>)";
  Node& root = Load(R"(
    <Include file="frame" id="one"> <Picture/> <Node id="inside"/> </Include>
    <Include file="frame" id="two"> <SceneView button="#two#ok#price" others="#two"/> </Include>)");
  EXPECT_THAT(faults, ElementsAre());
  Node& two = *root.children().at(1);
  ASSERT_TRUE(root.Find("inside"));
  EXPECT_EQ(root.Find("inside")->parent(), root.Find("slot"));
  EXPECT_TRUE(root.children()[0]->Get<Picture>());
  ASSERT_TRUE(two.Get<SceneView>());
  EXPECT_EQ(two.Get<SceneView>()->button, two.Find("ok"));

  Load(R"(<Node><SceneView button="#gone#ok"/></Node>)");
  EXPECT_THAT(faults, ElementsAre(HasSubstr("main.xml:1: button: nothing is included")));
}

TEST_F(SceneReaderTest, ReferencesAreBoundByTheirNames) {
  disk.files["scenes/frame.xml"] = R"(<Node id="frame"> <Node id="close"/> <Node id="cost"/> </Node>)";
  Node& root = Load(R"(<Node id="cost"/> <Include file="frame" id="popup"/>
    <Node id="all"> <Widgets ids="#popup" hint=""/> </Node>
    <Node> <Widgets ids=""/> </Node>)");
  const Widgets& all = *root.Find("all")->Get<Widgets>();
  EXPECT_EQ(all.close, root.Find("close"));
  EXPECT_EQ(all.cost, root.children()[0]);
  EXPECT_THAT(faults, ElementsAre(HasSubstr("main.xml:3: close: there is no '#close'"),
                                  HasSubstr("main.xml:3: hint: there is no '#hint'")));
}

TEST_F(SceneReaderTest, FaultsNameFileLineAndCauseAndTheRestIsBuilt) {
  disk.files["scenes/loop.xml"] = R"(<Node><Include file="loop"/></Node>)";
  disk.files["scenes/wide.xml"] = R"(<Scene size="5"><Node/></Scene>)";
  Node& root = Load(R"(<Node id="a">
    <Slidder/>
    <SceneView colour="1" id="x"
       button="#b"/>
    <SceneView others="#c"><rects offset="1 2 3"/></SceneView>
    <SceneView button="gone#a"/>
    <PushButton id="a" sprit="x"/>
    <Node size="wide" stretch="z"/>
    <Include file="loop"/> <Include file="wide"/>
    <Node id="c" pos="4 5"/>
    <SceneView><rects offset="1 2" offset="3 4"/></SceneView>
  </Node>)");
  EXPECT_THAT(
      faults,
      testing::UnorderedElementsAre(
          HasSubstr("scenes/main.xml:2: unknown element 'Slidder'"),
          HasSubstr("main.xml:3: SceneView has no field 'colour'"),
          HasSubstr("main.xml:3: id: malformed or unknown value 'x'"),
          HasSubstr("main.xml:3: button: there is no"),
          HasSubstr("main.xml:5: others: wrong type of target '#c'"),
          HasSubstr("main.xml:5: offset: malformed or unknown value"),
          HasSubstr("scenes/gone.xml: no such file"), HasSubstr("main.xml:6: button: there is no 'gone#a'"),
          HasSubstr("main.xml:7: id 'a' is used twice"),
          HasSubstr("main.xml:7: PushButton has no field 'sprit'"), HasSubstr("main.xml:8: malformed size"),
          HasSubstr("main.xml:8: stretch is"), HasSubstr("main.xml:11: 'offset' is given twice"),
          HasSubstr("loop.xml:1: 'loop' includes itself"),
          HasSubstr("wide.xml:1: a value cannot be called 'size'")));
  EXPECT_EQ(root.Find("c")->localPosition(), Vec3(4, 5));

  faults.clear();
  const size_t scenes = app.scenes().size();
  Load("<Node>\n<Node>\n</Rect></Node>");
  EXPECT_THAT(faults, ElementsAre(HasSubstr("main.xml:3: ")));
  EXPECT_EQ(app.scenes().size(), scenes);
}

}  // namespace
