#pragma once
#include <array>
#include <vector>

#include "race/setup/GlobalHandler.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// The pockets of elements that lie on the course, three at most.
class PocketMngr : public Setting::IPocketMngr {
 public:
  static constexpr int MaxPocketCount = 3;

  explicit PocketMngr(Setting::IngameSetting* ingameSetting) : _ingameSetting(ingameSetting) {}
  PocketMngr(const PocketMngr&) = delete;
  ~PocketMngr() override { Setting::GlobalHandler::instance().Withdraw(this); }
  void ResetMngr();

  bool TryMakePocket(int& pocketIndex, int& grade) override;
  void SetPocketObtained(int pocketIndex) override;
  int GetObtainedMaterialCount() const;
  std::vector<std::pair<int, int>> MakeResults() const;  // element id and count, each id once

 private:
  struct Pocket {
    bool valid = false;
    int grade = 0, count = 0, element_id = 0;
    bool obtained = false;
  };
  Setting::IngameSetting* _ingameSetting;
  std::array<Pocket, MaxPocketCount> _pockets;
  int _nextPocketIndex = 0;
};

}  // namespace Veltharn::Run::Model
