#include "DirectStart.h"

#include "engine/Log.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn {

using Outgame::Data;
using Outgame::Lobby;

void SignInAtOnce(std::function<void()> then) {
  Outgame::OutgameController::begin = [then] {
    Data().StartLocalDataLoad([then](float progress) {
      if (progress < 1) return;
      const auto done = [then](bool success) {
        if (success) then();
      };
      const int number = engine::App::Get().random.Range(100, 1000);
      Data().IsFirst() ? Data().MakeNewUser(UIHelper::GetHeroName(1) + std::to_string(number), done)
                       : Data().UserLogin(done);
    });
  };
}

void ShowServerError(const std::string& why) {
  engine::Log("The game server does not start. " + why);
  ResLoader::instance().LoadLocalDb([why] {
    Lobby().ShowMsgDialog(
        UIHelper::GetNotice(), UIHelper::GetLocalText(31501) + "\n" + why, [] { engine::App::Get().Quit(); },
        true);
  });
}

void StartRace(ChosenRace race) {
  if (race.hero && race.hero != Data().GetUserDeckHeroId(0))
    return Data().HeroDraft(race.hero, 0, [race](bool) mutable {
      race.hero = 0;
      StartRace(race);
    });
  if (!race.tier) race.tier = Data().MapTier();
  if (!race.type) race.type = Data().UserSelectedStage();
  if (!race.map) race.map = engine::App::Get().random.Range(1, 4);
  Data().GetStageRecords(race.type, race.tier, race.map, [race](bool) {
    const bool practice = race.tier < Data().user()->tier;
    Lobby().SetMatchingFinished(true);
    Lobby().LoadStage(practice, race.type % 2 == 0, race.type, race.tier, race.map, {});
  });
}

void ShowScreen(const ChosenScreen& screen) {
  const engine::ClassInfo* info = engine::ClassInfo::Find(screen.name);
  Outgame::Presenter* ui = info ? Lobby().Find(*info) : nullptr;
  if (!ui || !(ui->Enter(screen.id, false) || ui->IsOn()))
    engine::App::Get().Report("The lobby cannot show '" + screen.name + "'.");
}

}  // namespace Veltharn
