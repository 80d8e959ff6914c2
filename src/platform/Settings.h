// What a build of the game is tied to.
#pragma once
#include <array>
#include <string>

namespace Veltharn::platform {

struct Settings {
  std::string server;             // address; empty: the one that comes with the game
  std::string version = "1.0.0";  // two to four numbers; the server must send the same
  std::string appId = "org.veltharn.game";
  std::string storePage = "https://veltharn.example/get", socialPage = "https://veltharn.example/community",
              privacyPage = "https://veltharn.example/privacy", supportMail = "support@veltharn.example";
  std::string adUnit = "rewarded", leaderboard = "points";
  std::array<std::string, 10> achievements{"level10", "level20", "level30", "level40", "level50",
                                           "level60", "level70", "level80", "level90", "level100"};
  // Stand for what a phone would know: the country of its network (empty: that of the machine's language
  // settings), and the player's id beyond this device.
  std::string country, player;

  // VELTHARN_SERVER, VELTHARN_COUNTRY and VELTHARN_PLAYER replace three of them.
  static Settings FromEnvironment();
};

}  // namespace Veltharn::platform
