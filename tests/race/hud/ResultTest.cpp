/*
 * Checks the result screen of a race: what it sends, when it lets the user leave, how it counts up
 * the score and how an ad raises the reward. The fixture builds the screen and its ranking panel
 * on hidden nodes, hands them a fake match and a race request, and Show starts one result as a
 * race's end would. Tests then click buttons, run frames and read the request bodies, the label
 * texts and the counters quits and left. A test that shows a second result calls Hide before it or
 * just shows again, and request is changed before the Show that is to see it.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbAd.h"
#include "core/ui/IOutgameMessages.h"
#include "net/NetTest.h"
#include "race/hud/IngameResult.h"
#include "race/model/FakeIngameMngr.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run::UI {
namespace {

// Being busy is measured by who still holds a key: ShowRequesting hands out a copy of busy, so its
// use count is above 1 until the last such copy is dropped.
struct Match : Model::FakeIngameMngr {
  int quits = 0;
  std::shared_ptr<int> busy = std::make_shared<int>();
  bool IsBusy() const { return busy.use_count() > 1; }
  void ForceQuit() override { ++quits; }
  RequestingKey ShowRequesting(bool) override { return busy; }
};

// The constructor puts this object in as the message instance, and last keeps the id of the latest
// warning, 0 while there was none.
struct Warnings : engine::Object, IOutgameMessages {
  int last = 0;
  Warnings() { SetInstance(this); }
  void ShowMsg(const std::string&, bool) override {}
  void ShowWarningMessage(int messageLocalId) override { last = messageLocalId; }
};

class ResultTest : public NetTest {
 protected:
  ResultTest() {
    for (auto* button : {&result._okButton, &result._adButton, &result._leaderboardButton})
      *button = Make<ClickButton>();
    for (auto* counter : {&result._score, &result._dist}) *counter = MakeCounter();
    for (auto* node : {&result._worldBestFx, &result._heroBestFx, &result._adButtonObj})
      *node = Node::Make("", &result.node());
    // The panel's button hangs below the panel's own node, unlike the other widgets, which go
    // below the result by default.
    panel._okButton = Make<ClickButton>(&panel.node());
    result._rewardSet = Make<IngameResultRewardSet>();
    for (int i = 0; i < 3; ++i) {
      rows[i] = &Make<IngameResultReward>();
      rows[i]->_count = MakeCounter(&rows[i]->node());
      rows[i]->_adRewardObj = Node::Make("", &rows[i]->node());
      result._rewardSet->_rewards.emplace_back(rows[i]);
    }
    // The lambda hands out the fixture's own request, so the destructor has to take it away again
    // before the fixture is gone.
    Setting::IngameSetting::currentRequest = [this] { return &request; };
    request.onFinished = [this] { ++left; };
    count.gold = 120;
    count.playPoint = 1500;
    // The entry with count 0 must not take up a row: the reward test expects 120 gold and then
    // just 2 and 1.
    count.elementIdCount = {{7, 2}, {3, 0}, {5, 1}};
  }
  ~ResultTest() override { Setting::IngameSetting::currentRequest = nullptr; }

  template <class T>
  T& Make(Node* parent = nullptr) {
    return Node::Make("", parent ? parent : &result.node()).template Add<T>();
  }
  // The node is switched off before the component is added, so the component starts out on an
  // inactive node. It is static and takes no parent because result itself is made with it.
  template <class T>
  static T& MakeHidden() {
    Node& node = Node::Make("");
    node.SetActive(false);
    return node.Add<T>();
  }
  ScoreLabel& MakeCounter(Node* parent = nullptr) {
    ScoreLabel& counter = Make<ScoreLabel>(parent);
    counter._label = counter.node().Add<UiLabel>();
    return counter;
  }
  // The fixed 820 is the distance and 300 the points it is worth. They are part of
  // count.playPoint, so the score starts at 1500 - 300 = 1200 and ends at 1500.
  void Show(int rank = 3, bool win = false, const std::string& playData = "run", bool hasRest = true,
            float rest = 0, bool tutorial = false) {
    result.Show(&MakeSetting(), rank, win, 820, 300, &count, playData, hasRest, rest, tutorial, &panel);
  }
  // A race takes its request once.
  Setting::IngameSetting& MakeSetting() {
    auto& setting = Node::Make("setting").Add<Setting::IngameSetting>();
    // Hero 1 at level 1 without a skill level; the hero id matters for the best records further
    // down.
    setting.levelData.Set(1, 1, 0, {});
    return setting;
  }
  void Frames(float seconds) {
    // The small tolerance swallows the rounding left by repeated subtraction, so 0.1 seconds make
    // three frames and not a fourth for a tiny remainder.
    while (seconds > 0.001f) {
      app.Frame(1.0f / 30, 1.0f / 30);
      seconds -= 1.0f / 30;
    }
  }
  // Cuts the latest request down to its path, the delay and what follows the tier. The 8 skips
  // "tier": and a value of one digit, so a longer tier or another order of the fields breaks the
  // cut. Without a request it returns an empty text.
  std::string Sent() const {
    if (http->requests.empty()) return "";
    const auto& [path, body] = http->requests.back();
    const auto from = [&body = body](const char* key) { return body.find(key); };
    return path + body.substr(from("\"apply_delay\""), from(",\"attack\"") - from("\"apply_delay\"")) +
           body.substr(from("\"tier\"") + 8);
  }
  static std::string Text(const ScoreLabel& counter) { return counter._label->text; }

  Match match;
  Warnings warnings;
  Setting::RaceRequest request{.practice = true, .stageType = 1, .mapTier = 1, .mapType = 1};
  IngameActionCount count;
  IngameResult& result = MakeHidden<IngameResult>();
  ResultLeaderboard& panel = MakeHidden<ResultLeaderboard>();
  IngameResultReward* rows[3] = {};
  int left = 0;
};

TEST_F(ResultTest, SendsEachKindOfRace) {
  SignIn();
  match.practice = true;
  Show();
  EXPECT_EQ(Sent(), R"(/stage/result/"apply_delay":2,"rank":3})");
  // A team battle reports win in place of the rank.
  request.teamBattle = true;
  Show(3, true);
  EXPECT_EQ(Sent(), R"(/stage/result/"apply_delay":2,"win":true})");

  request.rizUde = true;
  request.stageType = 2;
  // Sent looks at the latest request, so the earlier ones have to go before an empty result can
  // prove that nothing was sent.
  http->requests.clear();
  Show(1, true);
  EXPECT_EQ(Sent(), "");  // no season is known
  EXPECT_FALSE(result._leaderboardButton->node().active());
  data->user()->rizude.season_num = 1;
  data->user()->rizude.end_time = Now() + 1000;
  data->user()->rizude.SaveInfo();
  Show(1, true);
  // In a team battle the rank goes out as 0 although Show was given 1; the single race below sends
  // its real rank.
  EXPECT_EQ(Sent(), R"(/rizude/result/"apply_delay":2,"rank":0,"win":true})");
  request.teamBattle = false;
  request.stageType = 3;
  Show(4);
  EXPECT_EQ(Sent(), R"(/rizude/result/"apply_delay":2,"rank":4,"win":false})");
}

TEST_F(ResultTest, WaitsForTheOpponents) {
  SignIn();
  const auto delay = [&](int elapsed, bool hasRest, float rest) {
    data->StartPlayTime = Now() - elapsed;
    Show(3, false, "run", hasRest, rest);
    const std::string sent = Sent();
    // The first colon in the text is the one behind apply_delay, and stoi stops at the comma after
    // the number.
    return std::stoi(sent.substr(sent.find(':') + 1));
  };
  // 20 is half of the 40 seconds played. With a rest of 9 that product would be 360, and the
  // expected 145 is 185 - 40, the same as without a rest.
  EXPECT_EQ(delay(40, true, 0.5f), 20);
  EXPECT_EQ(delay(40, true, 9), 145);
  EXPECT_EQ(delay(40, false, 0), 145);
  // A rest of 0 still leaves a delay of 2 seconds.
  EXPECT_EQ(delay(181, true, 0), 2);
  auto earlier = std::make_shared<StageUserRecord>();
  earlier->apply_time = Now() + 30;
  data->user()->records = {earlier};
  lobby.races.ResvUpdateSummary();
  // An earlier record that applies in 30 seconds pushes this one behind it: 30 + 2 = 32.
  EXPECT_EQ(delay(181, true, 0), 32);
  data->SetDataMngrUI(nullptr);
  EXPECT_EQ(delay(181, true, 0), 185);
}

TEST_F(ResultTest, OkLeavesOnceTheAnswerIsThere) {
  SignIn();
  Show();
  result._okButton->onClicked();
  EXPECT_TRUE(left == 0 && match.IsBusy() && !result._okButton->Interactable());
  // A failed and then a good answer must let the user leave once, not twice, and must give the
  // busy key back.
  result.RecvResultResponse(false);
  result.RecvResultResponse(true);
  EXPECT_TRUE(left == 1 && !match.IsBusy());

  // The ranking's own way out doesn't wait.
  result.Hide();
  Show();
  Frames(0.1f);
  result._leaderboardButton->onClicked();
  EXPECT_TRUE(panel.node().active());
  panel._okButton->onClicked();
  EXPECT_EQ(left, 2);
}

TEST_F(ResultTest, EndsTheMatchWhenNothingCanBeSent) {
  SignIn(R"("tutorial":5)");
  Show(3, false, "");
  EXPECT_TRUE(match.quits == 1 && Sent().empty());
  // The default of 9 shows that the 0 was really written and isn't just a missing key.
  EXPECT_EQ(LocalPrefs().GetInt(LocalPrefsKey::userRandomBoxUseKey, 9), 0);
  result.Hide();
  Show(3, false, "run", true, 0, true);
  EXPECT_EQ(LocalPrefs().GetInt(LocalPrefsKey::userTutorialRecordKey, 0), 1);
  // A tutorial sends nothing either, but it doesn't quit the match, so the count stays at 1. With
  // no answer to wait for, the click on OK leaves at once.
  EXPECT_TRUE(match.quits == 1 && Sent().empty());
  result._okButton->onClicked();
  EXPECT_EQ(left, 1);

  // A match scene started alone begins anew.
  result.Hide();
  data->node().Destroy();
  Show();
  EXPECT_EQ(match.quits, 2);
  EXPECT_TRUE(result._leaderboardButton->node().active());
  result._okButton->onClicked();
  // Without the data node OK asks the match for a restart instead of calling the request's
  // onFinished.
  EXPECT_EQ(match.buttons, std::vector<int>{IngameBtnType::Restart});
}

TEST_F(ResultTest, DistanceTurnsIntoScore) {
  // The record belongs to hero 2 while hero 1 races. 1500 beats its 1400, which makes a best of
  // all heroes; against 1600 it is merely the best of hero 1, who has no record yet.
  SignIn(R"("best_records":[{"tier":1,"stage_type":1,"map_type":1,"hero_id":2,"play_point":1400}])");
  Show();
  Frames(0.9f);
  // After 0.9 seconds the distance hasn't begun to turn into points.
  EXPECT_EQ(Text(*result._score) + " " + Text(*result._dist), "1,200 820");
  Frames(0.9f);
  EXPECT_FALSE(result._worldBestFx->active());
  Frames(2);
  EXPECT_EQ(Text(*result._score) + " " + Text(*result._dist), "1,500 0");
  EXPECT_TRUE(result._worldBestFx->active() && !result._heroBestFx->active());
  result.Hide();
  data->user()->best_records[0]->play_point = 1600;
  Show();
  Frames(3);
  EXPECT_TRUE(!result._worldBestFx->active() && result._heroBestFx->active());
}

TEST_F(ResultTest, AnAdDoublesTheReward) {
  SignIn(R"("records":[{"record_tag":""}])");
  Show();
  Frames(2);
  // Joins the counts of the visible rows and marks those with the ad's extra by a plus.
  const auto shown = [&] {
    std::string text;
    for (const auto* row : rows)
      if (row->node().active()) text += Text(*row->_count) + (row->_adRewardObj->active() ? "+ " : " ");
    return text;
  };
  EXPECT_EQ(shown(), "120 2 1 ");
  result._adButton->onClicked();
  EXPECT_TRUE(warnings.last == 3508 && result._adButton->Interactable());

  data->user()->ad_free = true;
  // A failed request must give back both the button and the busy key and leave the rewards as they
  // were.
  http->Fail(platform::HttpAnswer::NetworkError);
  result._adButton->onClicked();
  EXPECT_TRUE(result._adButton->Interactable() && !match.IsBusy());
  EXPECT_EQ(shown(), "120 2 1 ");

  http->Answer(Player(R"("ad_free":true,"records":[{"record_tag":""}])"));
  result._adButton->onClicked();
  Frames(3);
  EXPECT_EQ(shown(), "240+ 4+ 2+ ");
  EXPECT_FALSE(result._adButtonObj->active());
  http->requests.clear();
  result._adButton->onClicked();
  EXPECT_EQ(Sent(), "");

  result.Hide();
  Show();
  // Show sends the result itself, so the list is emptied to count nothing but the ad's requests.
  http->requests.clear();
  result._adButton->onClicked();
  result._adButton->onClicked();  // waits already
  EXPECT_TRUE(http->requests.size() == 1 && match.IsBusy());
}

// The first result is hidden before a frame has run. An answer meant for it must not release the
// second one, so OK still waits and left stays 0.
TEST_F(ResultTest, AnswersBelongToTheirRace) {
  SignIn();
  http->Answer("");
  Show();
  result.Hide();
  Show();
  result._okButton->onClicked();
  Frames(0.5f);
  EXPECT_EQ(left, 0);
}

}  // namespace
}  // namespace Veltharn::Run::UI
