// Talks to a game server as the game does, for those who work on either. Signs in as a player of its own,
// sends requests and prints what came of them.
//
//   client                                     the player
//   client HeroLevelUp 1                       one request
//   client StartStage 3 1 2 1 0 0              numbers, 0 or 1, texts and JSON, in the order of DataMngr.h
//   VELTHARN_SERVER=http://127.0.0.1:9000 client
#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "engine/App.h"
#include "engine/Json.h"
#include "net/AdMngr.h"
#include "net/DataMngr.h"
#include "platform/LocalServer.h"
#include "platform/SdlMachine.h"
#include "platform/Services.h"

using namespace Veltharn;

namespace {

// The callbacks set `ended` and Wait clears it. `understood` turns false at the first argument
// that does not fit and stays so.
bool ended = false, understood = true;

// What a request calls back with, as text. The player is left out, since his key is in there.
template <class T>
void Print(const T& value) {
  if constexpr (!std::is_same_v<T, std::shared_ptr<User>>)
    std::printf(" %s", engine::ToJson(value).c_str());
  else if (value)
    std::printf(" %s", value->tag.c_str());
}

// Turns the command line's texts into the parameters of a request, one Take per parameter, chosen
// by its type. Callbacks use up no text.
struct Arguments {
  std::vector<std::string> texts;
  size_t next = 0;
  IngameActionCount actCount;

  template <class T>
  T Take() {
    // A type that can be assigned a lambda of a bool and anything more is the request's callback.
    // It prints the outcome and lets Wait return.
    if constexpr (requires(T f) { f = [](bool, const auto&...) {}; }) {
      return [](bool success, const auto&... more) {
        std::printf("%s", success ? "yes" : "no");
        (Print(more), ...);
        std::printf("\n");
        ended = true;
      };
    } else if constexpr (std::is_pointer_v<T>) {
      // The value is kept in a member, so that the pointer still holds after Take has returned.
      actCount = Take<IngameActionCount>();
      return &actCount;
    } else {
      T value{};
      const std::string text = next < texts.size() ? texts[next] : "";
      // A missing text makes this false. After a first failure `next` no longer moves, since the
      // left side stops the test.
      understood = understood && next++ < texts.size();
      if constexpr (requires { engine::ParseField(text, value); })
        understood = engine::ParseField(text, value) && understood;
      else
        understood = engine::FromJson(text, value) && understood;
      return value;
    }
  }
};

struct Operation {
  std::string_view name;
  std::function<void(DataMngr&, Arguments&)> run;
};

template <class... Args>
Operation Make(std::string_view name, void (DataMngr::*operation)(Args...)) {
  return {name, [operation](DataMngr& data, Arguments& arguments) {
            // The braces matter: they fix the order of the Take calls from left to right, which
            // parentheses would not. For "3 1 2" the first parameter gets 3, the next 1, then 2.
            std::tuple<std::decay_t<Args>...> values{arguments.Take<std::decay_t<Args>>()...};
            // With unfit arguments no request goes out, and main finds the flag and prints the
            // list of requests.
            if (!understood) return;
            std::apply([&](auto&... value) { (data.*operation)(value...); }, values);
          }};
}

// The name typed on the command line is the method's own, as #Name makes the text from it: BuyBox
// becomes Make("BuyBox", &DataMngr::BuyBox).
#define MAKE(Name) Make(#Name, &DataMngr::Name),
const Operation Operations[]{VH_EACH(
    MAKE, GetStageRecords, StartStage, ResultSoloStage, ResultTeamStage, GetStageResultAdReward,
    GetStageReward, GetBestRecordReward, GetRizUdeInfo, GetRizUdeNextInfo, GetRizUdeRecords, StartRizUde,
    ResultRizUde, GetRizUdeResultAdReward, GetRizUdeReward, GetRizUdeRanking, ChangeUserName, SetDeck,
    HeroDraft, RizUdeHeroDraft, RizUdeItemDraft, CompleteTutorial, BuyEmoji, GetTimeReward, GetSeasonReward,
    ShowAd, GetAdReward, OpenBox, BuyBox, HeroLevelUp, HeroSkillLevelUp, MileageToHeroToken, ItemLevelUp,
    MileageToItemToken, SellElement, BuyElement, BuyRoomItem, CompleteRoom, OpenRoom, CompleteQuest,
    GetSeasonPassInfo, GetSeasonPass, Buy, GetCircle, CreateCircle, UpdateCircle, JoinCircle, LeaveCircle,
    SetCircleMemberRank, RemoveCircleMember, AttendCircle, BuyAtCircle, FindCircleWithTag, FindCircleWithName,
    FindCircle, ChatCircle, RequestCircle, DonateCircle, ConnectSocial, DisconnectSocial)};

// Runs frames of 5 ms until a callback sets `ended`, or returns at once if one already has. The
// flag is cleared for the next request, which would otherwise not be waited for.
void Wait(engine::App& app) {
  for (; !ended; std::this_thread::sleep_for(std::chrono::milliseconds(5))) app.Frame(0.005, 0.005);
  ended = false;
}

int Fail(const char* why) {
  std::fprintf(stderr, "%s\nRequests:", why);
  for (const Operation& operation : Operations)
    std::fprintf(stderr, " %.*s", static_cast<int>(operation.name.size()), operation.name.data());
  std::fprintf(stderr, "\n");
  return 1;
}

}  // namespace

int main(int count, char** texts) {
  const std::string_view wanted = count > 1 ? texts[1] : "";
  const auto operation = std::find_if(std::begin(Operations), std::end(Operations),
                                      [&](const Operation& o) { return o.name == wanted; });
  if (!wanted.empty() && operation == std::end(Operations)) return Fail("There is no such request.");

  // A file of its own beside the game's default one keeps this player apart from the game's. The
  // claim on it stops a second client.
  const std::filesystem::path kept = platform::Preferences::DefaultFile().replace_filename("client.json");
  if (!platform::Preferences::Claim(kept)) return std::fprintf(stderr, "Another client is running.\n"), 1;
  platform::Settings settings = platform::Settings::FromEnvironment();
  // Filled only when the settings name no server. It is declared out here so that a server started
  // below lives until main ends.
  std::optional<platform::LocalServer> server;
  if (settings.server.empty()) {
    server.emplace(VELTHARN_BINARY_DIR "/server/veltharn-server", kept.parent_path());
    settings.server = server->Address();
    if (settings.server.empty()) return std::fprintf(stderr, "%s\n", server->TakeError().c_str()), 1;
  }
  platform::SdlMachine machine(platform::SdlMachine::Show::Nothing, {}, VELTHARN_SOURCE_DIR "/assets",
                               VELTHARN_BINARY_DIR "/assets");
  engine::App app;
  app.machine = &machine;
  app.System<platform::Services>().UseSystem(settings, kept);
  DataMngr& data = engine::Node::Make("DataMngr").Add<DataMngr>();
  engine::Node::Make("AdMngr").Add<AdMngr>();
  app.Frame(0, 0);
  data.StartLocalDataLoad({});

  // Without a request count is 1, and min makes the range empty; with one, the texts after its
  // name are taken.
  Arguments arguments{{texts + std::min(count, 2), texts + count}};
  const auto onSignedIn = [](bool success) {
    if (!success) std::fprintf(stderr, "The server did not sign the player in.\n");
    ended = true;
  };
  data.IsFirst() ? data.MakeNewUser("Tester", onSignedIn) : data.UserLogin(onSignedIn);
  Wait(app);
  // The callback has told of the failure already; an empty tag means that there is no player to go
  // on with.
  if (data.user()->tag.empty()) return 1;

  if (!wanted.empty()) {
    operation->run(data, arguments);
    if (!understood || arguments.next != arguments.texts.size()) return Fail("The arguments do not fit.");
    Wait(app);
    for (const Reward& reward : data.GetRewards()) std::printf("reward %s\n", engine::ToJson(reward).c_str());
  }
  // A copy, so that clearing the key before printing leaves the player held by DataMngr as it is.
  User player = *data.user();
  player.cert.clear();
  std::printf("%s\n", engine::ToJson(player).c_str());
  app.Quit();
  return 0;
}
