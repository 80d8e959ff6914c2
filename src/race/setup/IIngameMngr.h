#pragma once
#include <memory>

#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::Setting {

// The match manager as its step loop and everybody else sees it.
class IIngameMngr {
 public:
  // Holds the busy indicator up; dropping it gives it back.
  using RequestingKey = std::shared_ptr<void>;

  virtual ~IIngameMngr() = default;
  virtual bool IsPracticeMode() = 0;
  virtual bool IsPaused() = 0;
  virtual void Pause() = 0;
  virtual bool IsMoveStarted() = 0;
  virtual bool IsPlayEnd() = 0;
  virtual bool IsTimeOver() = 0;
  virtual void AddUseRandomBoxItem(ItemType type) = 0;
  virtual void AddUseRandomBoxItemToVillain(int villainIndex, ItemType type) = 0;
  virtual void AddButtonInput(int btnType) = 0;
  virtual void ReadInput() = 0;
  virtual void UpdateAI() = 0;
  virtual void UpdatePhy(float interval) = 0;
  virtual void CountTimer(int phyUpdateCount, float elapsedTime) = 0;
  virtual void UpdateView(float elapsedTime, float timeAfterLastPhyUpdate) = 0;
  virtual void ForceQuit() = 0;
  virtual void ShowNetworkFail() = 0;
  virtual RequestingKey ShowRequesting(bool withDelay) = 0;
};

}  // namespace Veltharn::Run::Setting
