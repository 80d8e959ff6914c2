// The game's program: opens the window, loads the first scene and runs frame after frame.
#include <chrono>
#include <cstdio>
#include <optional>
#include <random>
#include <thread>

#include "Options.h"
#include "engine/App.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "lobby/framework/OutgameController.h"
#include "platform/LocalServer.h"
#include "platform/SdlMachine.h"
#include "platform/Services.h"

using namespace Veltharn;
using engine::App;
using platform::SdlMachine;

namespace {

using Clock = std::chrono::steady_clock;

void Feed(const std::vector<Options::Press>& presses, int frame) {
  using engine::Input;
  using engine::InputEvent;
  constexpr int Held = 5;
  for (const Options::Press& press : presses) {
    const bool down = frame == press.frame;
    if (!down && frame != press.frame + Held) continue;
    if (press.key != engine::Key::None)
      Input::Feed({.kind = down ? InputEvent::KeyDown : InputEvent::KeyUp, .key = press.key});
    else
      Input::Feed({.kind = down ? InputEvent::Press : InputEvent::Release, .position = press.position});
  }
}

// Runs that are watched by nobody take every frame as exactly 1/60 s, so that they repeat.
void RunAtOnce(App& app, SdlMachine& machine, const Options& options) {
  constexpr double Step = 1.0 / 60;
  for (int i = 0; i < options.frames && !app.quitting(); ++i) {
    Feed(options.presses, i);
    app.System<platform::Services>().http->Wait();
    machine.BeginPicture();
    app.Frame(app.Scale(Step), Step);
  }
  machine.EndPicture();
}

void RunInRealTime(App& app, SdlMachine& machine, const Options& options,
                   std::optional<platform::LocalServer>& server) {
  auto last = Clock::now(), due = last;
  for (int i = 0; !app.quitting() && (options.frames == 0 || i < options.frames); ++i) {
    Feed(options.presses, i);
    machine.ReadEvents();
    if (server) {
      if (server->Revive()) app.System<platform::Services>().settings.server = server->Address();
      if (const std::string why = server->TakeError(); !why.empty()) ShowServerError(why);
    }
    const auto now = Clock::now();
    const double passed = std::chrono::duration<double>(now - last).count();
    last = now;
    machine.BeginPicture();
    app.Frame(app.Scale(passed), passed);
    machine.EndPicture();
    const int rate = machine.hidden() ? 10 : app.frameRate > 0 ? app.frameRate : 60;
    // Counted from the time at which the frame was due, so that small delays don't add up.
    due = std::max(due + std::chrono::nanoseconds(1000000000 / rate), now);
    std::this_thread::sleep_until(due);
  }
}

int Fail(const std::string& why) {
  std::fprintf(stderr, "%s\n", why.c_str());
  return 1;
}

}  // namespace

int main(int count, char** arguments) {
  const Options options = Options::Read(count, arguments);
  if (!options.error.empty()) return Fail(options.error + "\n" + Options::Help());
  if (options.help) return std::printf("%s", Options::Help()) < 0;

  if (options.screen && !engine::ClassInfo::Find(options.screen->name))
    return Fail("There is no screen \"" + options.screen->name + "\".");

  using Show = SdlMachine::Show;
  const Show show = !options.shot.empty() ? Show::Picture : options.headless ? Show::Nothing : Show::Window;
  // Runs that are watched by nobody leave the player's own settings and accounts alone.
  const bool own = show == Show::Window && !options.rich;
  const std::filesystem::path kept = own ? platform::Preferences::DefaultFile() : "";
  if (!platform::Preferences::Claim(kept)) return Fail("The game is running already.");
  platform::Settings settings = platform::Settings::FromEnvironment();
  std::optional<platform::LocalServer> server;  // starts while the window opens
  if (settings.server.empty())
    server.emplace(VELTHARN_BINARY_DIR "/server/veltharn-server", kept.parent_path(), options.rich);
  SdlMachine machine(show, options.size, VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets");
  if (!machine.error().empty())
    return Fail("No window can be opened (" + machine.error() +
                "). Run with --headless to play without one.");

  if (server) settings.server = server->Address();
  const std::string serverError = server ? server->TakeError() : "";
  if (!serverError.empty() && show != Show::Window)
    return Fail("The game server does not start. " + serverError);

  App app;
  app.machine = &machine;
  if (show == Show::Window) app.random.Seed(std::random_device{}());
  app.language = options.language;
  machine.SetLanguage(options.language.empty() ? "english" : options.language);
  app.System<engine::Input>();
  app.System<engine::Screen>();
  app.System<platform::Services>().UseSystem(settings, kept);
  if (options.rich)
    SignInAtOnce([&options] {
      if (options.race) return StartRace(*options.race);
      Outgame::Lobby().ShowLobby();
      if (options.screen) ShowScreen(*options.screen);
    });
  if (!serverError.empty())
    Outgame::OutgameController::begin = [&serverError] { ShowServerError(serverError); };
  if (!app.LoadSceneNow(options.scene)) return Fail("There is no scene \"" + options.scene + "\".");

  if (show == Show::Window || !options.frames)
    RunInRealTime(app, machine, options, server);
  else
    RunAtOnce(app, machine, options);
  if (!options.shot.empty() && !machine.SavePicture(options.shot))
    return Fail("Cannot write " + options.shot);
  app.Quit();
  return 0;
}
