// What every lobby screen and every row of a list is made of: a presenter, which others open and close, and
// its view, which holds the widgets. Both are components of the screen's node.
//
// Opening: the view connects its widgets, everything is drawn, the node becomes active, `Activated`.
// Closing: the widgets are let go, `Release`, the exit action runs, the node becomes inactive, `Deactivated`.
#pragma once
#include "core/ui/ClickButton.h"
#include "core/ui/ExitButton.h"

namespace Veltharn::Outgame {

using engine::Node;
using engine::Ref;

class Presenter;

class View : public engine::Component {
 public:
  void Show(Presenter& presenter) {
    _handlers.clear();
    Bind(presenter);
    Initialized();
  }
  virtual void Hide() { _handlers.clear(); }
  virtual void UpdateUI() {}  // writes the current data into the widgets

 protected:
  virtual void Initialized() {}  // connects the widgets, until the next Hide
  template <class... Args, class F>
  void On(engine::Signal<Args...>& signal, F handler) {
    _handlers.push_back(signal.Connect(std::move(handler)));
  }

 private:
  virtual void Bind(Presenter&) {}
  std::vector<engine::Connection> _handlers;
};

class Presenter : public engine::Component {
 public:
  engine::Signal<bool> onExit;  // runs once, when the screen closes

  bool IsOn() const { return _isOn; }
  bool CanInput() const { return _isOn && _canClick && !_waitResponse; }
  int OrderInLayer() const;

  virtual bool Enter(bool /*forced*/) { return !_isOn && Open(); }
  virtual bool Enter(int /*id*/, bool forced) { return Enter(forced); }  // for one thing among many
  virtual void Exit(bool /*forced*/) {
    if (CanInput()) Close();
  }
  virtual void UpdateUI() { _view->UpdateUI(); }  // rows, tabs and companions first, then the view
  virtual void OnPressBackButton() {
    if (CanInput()) Exit(false);
  }
  void Pause() {
    if (_isOn) _canClick = false;
  }
  bool Resume() {
    if (_isOn) _canClick = true;
    return _isOn;
  }

  bool Open();   // shows the screen, or draws a shown one again
  void Close();  // whatever it waits for

 protected:
  virtual void Activated() {}    // drawn and on the screen: routines, requests, figures
  virtual void Deactivated() {}  // also when only a node above it was hidden
  virtual void Release() {}      // forgets what belongs to this showing

  // One change at a time on a screen and its rows: no other answer is awaited there. Whatever a handler does
  // before its request, it does only then.
  bool CanSend() const;
  // Sends a request and takes no input until its answer. Should the screen have closed or opened anew by
  // then, `done` still runs, but can neither close the screen nor send anything: let it capture the ids it
  // needs.
  template <class Call, class Done, class Failed = void (*)()>
  void Request(
      Call call, Done done, Failed failed = [] {}) {
    if (!CanSend()) return;
    _waitResponse = true;
    call([=, this, self = Ref<Presenter>(this), showing = _showing](bool success, const auto&... gained) {
      if (!self) return;
      const bool late = showing != _showing, waits = late && _waitResponse;
      _waitResponse = late;
      if (success)
        done(gained...);
      else if (!late)
        failed();
      if (late) _waitResponse = waits;
    });
  }

  // For a claim that alone leads out of a screen, when it fails: if the server has refused it, what the game
  // knows is old. The player is told, all that he has is fetched anew, and the screen closes.
  void LeaveIfRefused();

  // While active: now and then again; once, later.
  void Every(float seconds, std::function<void()> call);
  engine::RoutineHandle After(float seconds, std::function<void()> call);

  // Says that money is short and offers the shop, which closes the others and this screen.
  void OfferShop(int text, std::function<void()> closeOthers = {}, bool mayDecline = true);

  Ref<View> _view;       // the one on its own node, unless chosen otherwise
  bool _hasView = true;  // false: a page, tab or cover without widgets of its own
  bool _isListed = false;
  bool _isOn = false;

 private:
  void OnEnable() final;
  void OnDisable() final;

  bool _canClick = true, _waitResponse = false;
  int _showing = 0;
};

// A screen on the open-screen list: the back key reaches it.
class ListedPresenter : public Presenter {
 protected:
  ListedPresenter() { _isListed = true; }
};

// The view of one kind of presenter.
template <class P>
class ViewOf : public View {
 protected:
  // `handler` is an operation of the presenter, or takes the presenter. It runs only while input is accepted.
  template <class F>
  void Click(const Ref<ClickButton>& button, F handler) {
    On(button->onClicked, [this, handler] {
      if (_presenter->CanInput()) std::invoke(handler, *_presenter);
    });
  }
  template <class... Buttons>
  void ExitBy(const Buttons&... buttons) {
    (On(buttons->onExit, [this] { _presenter->Exit(false); }), ...);
  }

  Ref<P> _presenter;

 private:
  void Bind(Presenter& presenter) override { _presenter = &static_cast<P&>(presenter); }
};

}  // namespace Veltharn::Outgame
