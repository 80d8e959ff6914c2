// Routines: coroutines that belong to a component and are resumed by the frame loop.
//
//   Routine Clock::Watch() { for (;;) { Refresh(); co_await Seconds{1}; } }
//   StartRoutine(Watch());
//
// The first part runs inside StartRoutine. Deactivating the component ends its routines for good. A lambda
// that captures must outlive its routine; prefer member operations with parameters taken by value.
#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Veltharn::engine {

class Component;
class App;

struct RoutineTask;  // one started routine with the inner ones it waits for

class [[nodiscard]] Routine {
 public:
  struct promise_type {
    RoutineTask* task = nullptr;
    std::coroutine_handle<promise_type> outer;  // the routine that waits for this one

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept;
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { std::terminate(); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle handle) : handle_(handle) {}
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }
  Handle handle() const { return handle_; }

  // Waiting for another routine; goes on in the same frame when that one ends without waiting.
  bool await_ready() const noexcept { return !handle_ || handle_.done(); }
  Handle await_suspend(Handle outer) noexcept;
  void await_resume() const noexcept {}

 private:
  Handle handle_;
};

enum class WaitKind : uint8_t { Frame, EndOfFrame, Seconds, RealSeconds, Until };

struct RoutineTask {
  Component* owner = nullptr;
  Routine root;
  Routine::Handle current;
  WaitKind wait = WaitKind::Frame;
  double due = 0;
  uint64_t frame = 0;
  std::function<bool()> until;
  bool stopped = false, running = false;
};

namespace detail {
struct Wait {
  bool await_ready() const noexcept { return false; }
  void await_resume() const noexcept {}

 protected:
  static void Set(Routine::Handle handle, WaitKind kind, double seconds, std::function<bool()> until = {});
};
}  // namespace detail

struct NextFrame : detail::Wait {
  void await_suspend(Routine::Handle h) const { Set(h, WaitKind::Frame, 0); }
};
struct EndOfFrame : detail::Wait {
  void await_suspend(Routine::Handle h) const { Set(h, WaitKind::EndOfFrame, 0); }
};
struct Seconds : detail::Wait {  // scaled time
  explicit Seconds(double s) : seconds(s) {}
  double seconds;
  void await_suspend(Routine::Handle h) const { Set(h, WaitKind::Seconds, seconds); }
};
struct RealSeconds : detail::Wait {
  explicit RealSeconds(double s) : seconds(s) {}
  double seconds;
  void await_suspend(Routine::Handle h) const { Set(h, WaitKind::RealSeconds, seconds); }
};
struct Until : detail::Wait {  // asked once per frame, first in the next one
  explicit Until(std::function<bool()> c) : condition(std::move(c)) {}
  std::function<bool()> condition;
  void await_suspend(Routine::Handle h) const { Set(h, WaitKind::Until, 0, condition); }
};

// Names a started routine; stays harmless after its end.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::weak_ptr<RoutineTask> task) : task_(std::move(task)) {}
  bool Running() const {
    const auto task = task_.lock();
    return task && !task->stopped;
  }
  void Stop();

 private:
  std::weak_ptr<RoutineTask> task_;
};

class RoutineRunner {
 public:
  RoutineHandle Start(Component& owner, Routine routine);
  void StopAll(const Component& owner);
  void Resume(bool endOfFrame);

 private:
  void Run(RoutineTask& task);
  std::vector<std::shared_ptr<RoutineTask>> tasks_;  // in start order
};

}  // namespace Veltharn::engine
