#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Veltharn::platform {

// Links the account to a player known beyond this device. Without a player id nobody can sign in.
class GamesService {
 public:
  explicit GamesService(std::string player = {}) : player_(std::move(player)) {}
  virtual ~GamesService() = default;

  virtual void SignIn(std::function<void(bool ok)> answer) {
    signedIn_ = !player_.empty();
    answer(signedIn_);
  }
  virtual void SignOut() { signedIn_ = false; }
  virtual bool SignedIn() const { return signedIn_; }
  virtual std::string PlayerId() const { return signedIn_ ? player_ : std::string(); }

  virtual void LoadAchievements(std::function<void(std::vector<std::string> completed)> answer) {
    answer({});
  }
  virtual void ReportProgress(const std::string& /*achievement*/, double /*percent*/) {}
  virtual void ReportScore(const std::string& /*leaderboard*/, int64_t /*score*/) {}
  virtual void ShowAchievements() {}
  virtual void ShowLeaderboard(const std::string& /*leaderboard*/) {}

 private:
  std::string player_;
  bool signedIn_ = false;
};

}  // namespace Veltharn::platform
