// The game's program: opens the window, loads the first scene and runs frame after frame.
#include <chrono>
#include <cstdio>
#include <thread>

#include "Options.h"
#include "engine/App.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "platform/SdlMachine.h"
#include "platform/Services.h"

using namespace Veltharn;
using engine::App;
using platform::SdlMachine;

namespace {

using Clock = std::chrono::steady_clock;

// Runs that are watched by nobody take every frame as exactly 1/60 s, so that they repeat.
void RunAtOnce(App& app, SdlMachine& machine, int frames) {
  constexpr double Step = 1.0 / 60;
  for (int i = 0; i < frames && !app.quitting(); ++i) {
    machine.BeginPicture();
    app.Frame(app.Scale(Step), Step);
  }
  machine.EndPicture();
}

void RunInRealTime(App& app, SdlMachine& machine, int frames) {
  auto last = Clock::now();
  for (int i = 0; !app.quitting() && (frames == 0 || i < frames); ++i) {
    machine.ReadEvents();
    const auto now = Clock::now();
    const double passed = std::chrono::duration<double>(now - last).count();
    last = now;
    machine.BeginPicture();
    app.Frame(app.Scale(passed), passed);
    machine.EndPicture();
    const int rate = machine.minimised() ? 10 : app.frameRate > 0 ? app.frameRate : 60;
    std::this_thread::sleep_until(now + std::chrono::nanoseconds(1000000000 / rate));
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

  using Show = SdlMachine::Show;
  const Show show = !options.shot.empty() ? Show::Picture : options.headless ? Show::Nothing : Show::Window;
  SdlMachine machine(show, options.size, VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets");
  if (!machine.error().empty())
    return Fail("No window can be opened (" + machine.error() +
                "). Run with --headless to play without one.");

  machine.AddScenes(VELTHARN_SOURCE_DIR "/tests/gallery");

  App app;
  app.machine = &machine;
  app.language = options.language;
  machine.SetLanguage(options.language.empty() ? "english" : options.language);
  app.System<engine::Input>();
  app.System<engine::Screen>();
  // Runs that are watched by nobody leave the player's own settings alone.
  auto& services = app.System<platform::Services>();
  services.UseSystem(platform::Settings::FromEnvironment(),
                     show == Show::Window ? platform::Preferences::DefaultFile() : "");
  if (!app.LoadSceneNow(options.scene)) return Fail("There is no scene \"" + options.scene + "\".");

  if (show == Show::Window || !options.frames)
    RunInRealTime(app, machine, options.frames);
  else
    RunAtOnce(app, machine, options.frames);
  if (!options.shot.empty() && !machine.SavePicture(options.shot))
    return Fail("Cannot write " + options.shot);
  app.Quit();
  return 0;
}
