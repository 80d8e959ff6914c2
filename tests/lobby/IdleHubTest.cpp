#include "Allocations.h"
#ifdef COUNTS_ALLOCATIONS
#include "lobby/LobbyTest.h"

namespace Veltharn {

// The hub looks for news once a second; heroes walk about in between.
TEST_F(LobbyTest, AnIdleHubAllocatesNothing) {
  SignIn();
  Outgame::Lobby().ShowLobby();
  Until([] { return false; }, 10);
  std::string asked;
  for (int i = 0; i < 60; ++i) {
    const size_t before = allocations;
    app.Frame(1.0 / 30, 1.0 / 30);
    if (const size_t now = allocations; now != before)
      asked += std::to_string(i) + ":" + std::to_string(now - before) + " ";
  }
  EXPECT_EQ(asked, "");
}

}  // namespace Veltharn
#endif
