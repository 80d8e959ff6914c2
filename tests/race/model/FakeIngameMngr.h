/*
 * Stands in for the match in tests: it answers questions from plain fields and records calls for
 * later checks. It registers itself with the global handler when made and withdraws when
 * destroyed, so code that looks up the match finds it in between. Derived fakes override what
 * their tests count.
 */
#pragma once
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

// Writes down what it is asked for.
struct FakeIngameMngr : Setting::IIngameMngr {
  bool practice = false, paused = false, timeOver = false;
  std::vector<int> buttons;
  std::vector<std::pair<int, Setting::ItemType>> items;  // -1: the user's
  std::string phases;                                    // I(nput), T(imer), A(I), P(hysics), V(iew)
  float elapsedTime = 0, timeAfterLastPhyUpdate = 0;     // of the last view

  FakeIngameMngr() { Setting::GlobalHandler::instance().SetIngameMngr(this); }
  ~FakeIngameMngr() override { Setting::GlobalHandler::instance().Withdraw(this); }
  // Empties the record while handing it out, so the next call shows just the phases since this
  // one.
  std::string TakePhases() { return std::exchange(phases, {}); }

  bool IsPracticeMode() override { return practice; }
  bool IsPaused() override { return paused; }
  void Pause() override {}
  bool IsMoveStarted() override { return true; }
  bool IsPlayEnd() override { return false; }
  bool IsTimeOver() override { return timeOver; }
  void AddUseRandomBoxItem(Setting::ItemType type) override { items.emplace_back(-1, type); }
  void AddUseRandomBoxItemToVillain(int index, Setting::ItemType type) override {
    // The villain's index takes the place of the -1 that marks the user's items.
    items.emplace_back(index, type);
  }
  void AddButtonInput(int btnType) override { buttons.push_back(btnType); }
  void ReadInput() override { phases += 'I'; }
  void UpdateAI() override { phases += 'A'; }
  void UpdatePhy(float) override { phases += 'P'; }
  void CountTimer(int, float) override { phases += 'T'; }
  void UpdateView(float elapsed, float timeAfter) override {
    phases += 'V';
    elapsedTime = elapsed;
    timeAfterLastPhyUpdate = timeAfter;
  }
  void ForceQuit() override {}
  void ShowNetworkFail() override {}
  // A null key means that nobody can tell how long a request is shown; tests that care override
  // this.
  RequestingKey ShowRequesting(bool) override { return nullptr; }
};

}  // namespace Veltharn::Run::Model
