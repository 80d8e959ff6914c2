/*
 * Sets up a race in one process and lets the caller drive it frame by frame. The constructor
 * prepares the resources, services, request and player's data, after which AddOpponent may add
 * runners, Load opens the race scene, and Start steps on until the match says that moving has
 * begun. From then on each call of Frame is one step.
 */
#include "bot/WholeRace.h"

#include "core/DbEncoder.h"
#include "platform/Services.h"

namespace Veltharn::Run {

namespace {

// Lets every race begin.
struct AgreeingServer : platform::Http {
  std::shared_ptr<const platform::HttpAnswer> Post(const std::string&, std::string) override {
    auto answer = std::make_shared<platform::HttpAnswer>();
    answer->body = DbEncoder::Encode(R"({"record":{"tag":"race"}})");
    answer->result = platform::HttpAnswer::Success;
    return answer;
  }
};

}  // namespace

WholeRace::WholeRace(const std::string& scene, const Racer& racer, Setting::RaceRequest request,
                     uint64_t seed, engine::Machine* machine)
    : _scene(scene), _request(std::move(request)), _data(engine::Node::Make("data").Add<DataMngr>()) {
  app.machine = machine ? machine : &_files;
  app.random.Seed(seed);
  ResLoader::instance().LoadAll(nullptr, {}, {});
  platform::Services::Get().http = std::make_unique<AgreeingServer>();
  platform::Services::Get().settings.server = "http://localhost";
  if (!_request.onFinished) _request.onFinished = [] {};
  // A static hook that holds this object, so a second WholeRace would take it over. The destructor
  // clears it, since _request goes away with the object.
  Setting::IngameSetting::currentRequest = [this] { return &_request; };

  std::string heros = "[{\"hero_id\":" + std::to_string(racer.hero_id) +
                      ",\"level\":" + std::to_string(racer.level) +
                      ",\"skill_level\":" + std::to_string(racer.skillLevel) + ",\"token\":1}]";
  std::string items, slots;
  for (const int item : racer.items) {
    items +=
        (items.empty() ? "" : ",") + ("{\"item_id\":" + std::to_string(item)) + ",\"level\":1,\"token\":1}";
    slots += (slots.empty() ? "" : ",") + std::to_string(item);
  }
  // Racer items 5 and 7 become two owned items of level 1 and the deck slots "5,7".
  engine::FromJson("{\"heros\":" + heros + ",\"items\":[" + items + "],\"deck\":{\"heros\":[" +
                       std::to_string(racer.hero_id) + "],\"items\":[" + slots + "]}}",
                   *_data.user());
  app.LoadSceneNow("race/hero_store");
  _data.heroTemplateStore = app.Find<View::HeroTemplateStore>();
}

WholeRace::~WholeRace() { Setting::IngameSetting::currentRequest = nullptr; }

void WholeRace::AddOpponent(int hero_id, const std::string& play_data) {
  auto record = std::make_shared<StagePlayerRecord>();
  record->hero_id = hero_id;
  record->play_data = play_data;
  _data.user()->record.players.push_back(std::move(record));
}

void WholeRace::Load() {
  app.LoadSceneNow(_scene);
  _maker = app.Find<Control::IngameMaker>();
}

void WholeRace::Start() {
  if (!_maker) Load();
  app.Frame(0, 0);
  setting().StartIngame();
  while (!match().IsMoveStarted()) Frame();
}

// The second length is divided by the time scale: at scale 2 it is 1/60 for a step of 1/30. A
// scale of 0 would divide by zero, so the plain step is used.
void WholeRace::Frame() { app.Frame(StepTime, app.time.scale > 0 ? StepTime / app.time.scale : StepTime); }

}  // namespace Veltharn::Run
