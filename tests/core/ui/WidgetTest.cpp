#include "core/CoreTest.h"
#include "core/ui/ClickButton.h"
#include "core/ui/FxScrolling.h"
#include "core/ui/HeroTransformAsset.h"
#include "core/ui/IOutgameMessages.h"
#include "core/ui/ImageBlink.h"
#include "core/ui/TutorialTalkingCloudUI.h"
#include "core/ui/UiLocalLabel.h"
#include "core/ui/UiTweenAlpha.h"

namespace Veltharn {
namespace {

using engine::Node;

class WidgetTest : public CoreTest {
 protected:
  template <class T>
  static T& Make() {
    Node& node = Node::Make("");
    node.SetRect({});
    if constexpr (requires { T::Prepare(node); }) T::Prepare(node);
    return node.Add<T>();
  }
  void Frames(float seconds) {
    for (; seconds > 0.001f; seconds -= 0.05f) app.Frame(0.05f, 0.05f);
  }
};

TEST_F(WidgetTest, ButtonsClickOnlyWhileTheyMay) {
  struct Lobby : engine::Object, IOutgameMessages {
    std::string shown;
    Lobby() { SetInstance(this); }
    void ShowMsg(const std::string& message, bool) override { shown += message; }
    void ShowWarningMessage(int) override {}
  } lobby;
  Fill<DbLocal>("english", {"3347,After {0}"});
  auto& button = Make<ClickButton>();
  std::string log;
  button.onClicked.Add(&button, [&] { log += "clicked "; });
  button.onPressed.Add(&button, [&] { log += "pressed "; });
  button.onInteractableFail.Add(&button, [&] { log += "failed "; });
  const auto click = [&] {
    button.OnPointerDown({});
    Frames(0.2f);
    EXPECT_FLOAT_EQ(button.node().localScale().x, 1.1f);
    button.OnPointerUp({});
    button.OnPointerClick({});
    Frames(0.2f);
    EXPECT_FLOAT_EQ(button.node().localScale().x, 1);
    return std::exchange(log, {});
  };
  EXPECT_EQ(click(), "pressed clicked ");
  button.SetInteractable(false);
  EXPECT_EQ(click(), "failed ");
  EXPECT_EQ(button._targetImage->material, engine::ImageMaterial::Grey);
  button.SetInteractable(true);
  button._useTutorialLock = true;
  button._targetTutorialStep = user->tutorial = 5;
  EXPECT_EQ(click() + lobby.shown, "pressed After 5");
  user->tutorial = 6;
  EXPECT_EQ(click(), "pressed clicked ");
}

TEST_F(WidgetTest, LabelsFillThemselves) {
  Fill<DbLocal>("english,korean", {"7,Level {0},K {0}", "8,{0} {1},{0} {1}"});
  auto& label = Make<UiLabel>();
  auto& local = label.node().Add<UiLocalLabel>();
  local.localId = 7;
  local.Localize(Localization::english, {}, {5});
  EXPECT_EQ(label.text, "Level 5");
  auto& languages = Node::Make("").Add<LocalMngr>();
  label.node().SetActive(false);
  label.node().SetActive(true);
  languages.SetLocalType(Localization::korean, true);
  languages.Localize();
  EXPECT_EQ(label.text, "K 5");
  local.SetColor("green?");
  local.SetColor("#66ff00");
  EXPECT_EQ(label.text, "<color=#66ff00>K 5</color>");
  local.localId = 8;  // lacks an argument
  languages.Localize();
  EXPECT_EQ(label.text, "<color=#66ff00>K 5</color>");
}

TEST_F(WidgetTest, ImagesFlashInRealTime) {
  auto& blink = Make<ImageBlink>();
  blink._image = blink.node().Add<engine::Image>();
  blink._duration = 1;
  blink.StartBlink();
  std::string phases;
  for (int i = 0; i < 11; ++i) {
    app.Frame(0, 0.125);
    phases += blink._image->color.a > 0 ? '#' : '.';
  }
  EXPECT_EQ(phases, "##..##.....");
}

TEST_F(WidgetTest, EffectsScrollAndBeginAnew) {
  const engine::Sprite cloud;
  Node& node = Node::Make("");
  node.SetActive(false);
  auto& surface = node.Add<engine::MeshQuad>();
  surface.materials = {{.sprite = &cloud, .shader = "VFX/FX_Mask"}};
  auto& scrolling = node.Add<FxScrolling>();
  scrolling.mainOffset = {0.5f, 0};
  scrolling.mainScrollSpeed = {1, 2};
  scrolling.maskScrollSpeed = {0, -1};
  node.SetActive(true);
  Frames(0.1f);
  const engine::Material& material = surface.materials[0];
  EXPECT_NEAR(material.main.offset.x, 0.4f, 1e-5f);
  EXPECT_NEAR(material.main.offset.y, 0.2f, 1e-5f);
  EXPECT_NEAR(material.mask.offset.y, -0.1f, 1e-5f);
  node.SetActive(false);
  EXPECT_EQ(material.main.offset.y, 0);
  EXPECT_EQ(scrolling.mainOffset.x, 0.5f);
}

TEST_F(WidgetTest, FadesReachWhatTheNodeShows) {
  auto& label = Make<UiLabel>();
  UiTweenAlpha& tween = UiTweenAlpha::Begin(label.node(), 1, 0);
  Frames(0.5f);
  EXPECT_NEAR(label.color.a, 0.5f, 0.01f);
  UiTweenAlpha::Begin(label.node(), 0, 0.8f);
  EXPECT_FLOAT_EQ(label.color.a, 0.8f);
  EXPECT_FALSE(tween.enabled());
  auto& lamp = Node::Make("").Add<engine::Light>();
  lamp.intensity = 4;
  EXPECT_EQ(UiTweenAlpha::Begin(lamp.node(), 0, 0.5f).Value(), 1);
  EXPECT_FLOAT_EQ(lamp.intensity, 2);
}

TEST_F(WidgetTest, SpeechBubbleTypesItsText) {
  auto& bubble = Make<TutorialTalkingCloudUI>();
  bubble.node().SetActive(false);
  bubble.myRtf = bubble.node();
  bubble.descLabel = bubble.node().Add<UiLabel>();
  bubble.Enter("Hello there");
  Frames(0.7f);
  EXPECT_FLOAT_EQ(bubble.node().localScale().x, 1);
  EXPECT_TRUE(bubble.descLabel->shown > 0 && bubble.descLabel->shown < 11);
  Frames(1);
  EXPECT_TRUE(bubble.descLabel->text == "Hello there" && bubble.descLabel->shown < 0);
  bubble.Enter("HELLO there");
  Frames(1.4f);
  EXPECT_EQ(bubble.descLabel->text, "Hello there");
  bubble.Exit();
  Frames(0.3f);
  EXPECT_FALSE(bubble.node().active());
  EXPECT_EQ(bubble.descLabel->text, "");
}

}  // namespace
}  // namespace Veltharn
