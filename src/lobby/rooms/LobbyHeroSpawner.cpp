/*
 * Walks the player's heroes through the lobby room from both sides. Spanwer runs once a frame with
 * a timer for each side; both sides draw from one shuffled list, which is filled again when it is
 * used up. SpawningHero keeps one node for each hero and gives it a path. The hero then moves by
 * himself and switches his node off at the end, which marks him as free for another round.
 */
#include "core/tables/DbHero.h"
#include "core/ui/TutorialTalkingCloudUI.h"
#include "engine/Tween.h"
#include "engine/ui/Canvas.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// One hero who crosses the room, and says something when he is tapped.
class RoomHero : public engine::Component {
 public:
  Ref<Animator> heroAnimator;
  Ref<TutorialTalkingCloudUI> talkingCloud;
  Ref<Node> cloudTail;
  Ref<ClickButton> clickButton;
  FIELDS(Component, heroAnimator, talkingCloud, cloudTail, clickButton)

  // `right`: he comes from there.
  void Set(int hero_id, const std::vector<Vec2>& points, float tweenDuration, float delay, bool right) {
    // The path needs at least one point, as front() is read at once; the points after it become
    // the legs in Move.
    _heroId = hero_id;
    node().SetAnchored(points.front());
    node().SetIndex(right ? node().parent()->children().size() : 0);  // that path is the nearer one
    node().SetActive(true);
    heroAnimator->node().SetLocalRotation(engine::Quat::AboutY(right ? 180 : 0));
    heroAnimator->SetInteger("HeroId_n", hero_id);
    heroAnimator->SetBool("IsIdle_b", false);
    StartRoutine(Move(points, tweenDuration, delay));
  }
  bool IsOn() const { return node().active(); }
  void ShowRandomScript() {
    const std::vector<int> scripts = DbHero::instance().GetHeroScripts(_heroId);
    if (scripts.empty()) return;
    talkingCloud->Enter(scripts[engine::App::Get().random.Range(0, static_cast<int>(scripts.size()))]);
    // Without this stop, the timer of an earlier tap would close the new line before its 1.5
    // seconds are over.
    _closeTimer.Stop();
    _closeTimer = StartRoutine(CloseCloud());
  }

  void OnCreate() override { clickButton->onClicked.Add(this, &RoomHero::ShowRandomScript); }
  void OnFrame() override {  // near the window's edge the bubble stays behind
    constexpr float Edge = 20, Corner = 50;
    Node& cloud = talkingCloud->node();
    const float half = cloud.size().x / 2, x = node().anchored().x;
    // The farthest that the bubble's centre may be from the middle. On a canvas 1080 wide, a
    // bubble of 300 gives 540 - 150 - 20 = 370. A hero at 450 then has his bubble moved by -80 and
    // its tail by 80, so that the tail still points at him. At 500 the bubble moves by -130, but
    // the tail stops at 100, which is 50 short of the bubble's end.
    const float last = engine::Canvas::Of(node())->node().size().x / 2 - half - Edge;
    const float back = std::clamp(x, -last, last) - x;
    cloud.SetAnchored({back, 0});
    cloudTail->SetAnchored({std::clamp(-back, Corner - half, half - Corner), cloudTail->anchored().y});
  }
  void OnDisable() override {
    // Reached at the end of the walk and also when the spawner hides a hero on his way. A tween
    // left running would go on moving the hidden node, and an open bubble would come back with
    // him.
    engine::StopTweens(&node());
    talkingCloud->node().SetActive(false);
  }

 private:
  // The points are taken by value because the routine outlives the call that started it. The
  // duration holds for each leg: three points at 6 seconds make a walk of 12 seconds after the
  // delay.
  engine::Routine Move(std::vector<Vec2> points, float tweenDuration, float delay) {
    co_await engine::Seconds{delay};
    for (size_t i = 1; i < points.size(); ++i) {
      engine::MoveTo(node(), points[i], tweenDuration).SetEase(engine::Ease::Linear);
      co_await engine::Seconds{tweenDuration};
    }
    node().SetActive(false);
  }
  engine::Routine CloseCloud() {
    co_await engine::Seconds{1.5};
    talkingCloud->Exit();
  }

  int _heroId = 0;
  engine::RoutineHandle _closeTimer;
};

// Sends the player's heroes through the room, in another order each time round.
class LobbyHeroSpawner : public Presenter {
 public:
  Ref<RoomHero> itemTemplate;
  Ref<Node> content;
  int _leftOnceSpawnCount = 1, _rightOnceSpawnCount = 1;  // heroes sent together
  float _leftSpawnDelay = 1, _rightSpawnDelay = 1;        // seconds from one of them to the next
  float _leftSpawnTime = 10, _rightSpawnTime = 10;        // seconds from one group to the next
  float _minMoveSpeed = 5, _maxMoveSpeed = 8;             // seconds for each leg of the way
  std::vector<Vec2> leftPinPoint, rightPinPoint;
  FIELDS(Presenter, itemTemplate, content, _leftOnceSpawnCount, _rightOnceSpawnCount, _leftSpawnDelay,
         _rightSpawnDelay, _leftSpawnTime, _rightSpawnTime, _minMoveSpeed, _maxMoveSpeed, leftPinPoint,
         rightPinPoint)

  LobbyHeroSpawner() { _hasView = false; }
  void UpdateUI() override {}

 protected:
  void Activated() override { StartRoutine(Spanwer()); }
  void Deactivated() override {
    for (const auto& [id, hero] : _heroDic) hero->node().SetActive(false);
  }

 private:
  engine::Routine Spanwer();
  const std::vector<int>& HeroList();
  void SpawningHero(int hero_id, float delay, bool right);

  std::map<int, Ref<RoomHero>> _heroDic;  // by hero
  std::vector<int> _heroList;             // this time round
};

COMPONENT(RoomHero)
COMPONENT(LobbyHeroSpawner)

engine::Routine LobbyHeroSpawner::Spanwer() {
  float leftTime = 0, rightTime = 0;
  size_t next = 0;
  // Both timers start at 0, so each side sends its first group at once. With a count of 2 and a
  // delay of 1, the heroes set out after 0 and 1 seconds, and the interval runs from the sending
  // of the group, not from its last hero. A hero whom SpawningHero turns down still uses up his
  // turn.
  const auto send = [&](float& time, bool right, int count, float delay, float interval) {
    if ((time -= engine::App::Get().time.delta) > 0) return;
    for (int i = 0; i < count && next < _heroList.size(); ++i)
      SpawningHero(_heroList[next++], delay * static_cast<float>(i), right);
    time = interval;
  };
  // The wait sits in the loop's step, so each `continue` below still lets a frame pass.
  for (;; co_await engine::NextFrame{}) {
    if (HeroList().empty()) continue;
    send(leftTime, false, _leftOnceSpawnCount, _leftSpawnDelay, _leftSpawnTime);
    send(rightTime, true, _rightOnceSpawnCount, _rightSpawnDelay, _rightSpawnTime);
    if (next < _heroList.size()) continue;
    // An empty list makes HeroList read and shuffle the heroes anew, so one gained during a round
    // joins in the next.
    _heroList.clear();
    next = 0;
  }
}

const std::vector<int>& LobbyHeroSpawner::HeroList() {
  if (!_heroList.empty()) return _heroList;
  for (const auto& hero : Data().user()->heros) _heroList.push_back(hero->hero_id);
  // Shuffles from the back: each place swaps with a random one at or before it. The upper end of
  // Range has to be exclusive, since n itself may lie past the last index.
  for (int n = static_cast<int>(_heroList.size()); n > 1; --n)
    std::swap(_heroList[n - 1], _heroList[engine::App::Get().random.Range(0, n)]);
  return _heroList;
}

// Nobody is seen twice: the runner of the next race stands in the middle.
void LobbyHeroSpawner::SpawningHero(int hero_id, float delay, bool right) {
  Ref<RoomHero>& hero = _heroDic[hero_id];
  // The node is made before the checks below, so that no empty entry stays in the map for
  // Deactivated to run into.
  if (!hero) hero = itemTemplate->node().Instantiate<RoomHero>(content.get());
  if (hero->IsOn() || hero_id == Data().GetUserDeckHeroId(0)) return;
  hero->Set(hero_id, right ? rightPinPoint : leftPinPoint,
            engine::App::Get().random.Range(_minMoveSpeed, _maxMoveSpeed), delay, right);
}

void OutgameController::ShowLobbyHero() { Open<LobbyHeroSpawner>({}); }
void OutgameController::HideLobbyHero() { Hide<LobbyHeroSpawner>(); }

}  // namespace Veltharn::Outgame
