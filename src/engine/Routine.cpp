#include "engine/Routine.h"

#include "engine/App.h"

namespace Veltharn::engine {

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle self) noexcept {
  promise_type& promise = self.promise();
  if (!promise.outer) return std::noop_coroutine();
  promise.task->current = promise.outer;
  return promise.outer;
}

Routine::Handle Routine::await_suspend(Handle outer) noexcept {
  handle_.promise().task = outer.promise().task;
  handle_.promise().outer = outer;
  handle_.promise().task->current = handle_;
  return handle_;
}

void detail::Wait::Set(Routine::Handle handle, WaitKind kind, double seconds, std::function<bool()> until) {
  const Time& time = App::Get().time;
  RoutineTask& task = *handle.promise().task;
  task.wait = kind;
  task.frame = time.frame;
  task.due = (kind == WaitKind::RealSeconds ? time.unscaled : time.scaled) + seconds;
  task.until = std::move(until);
}

void RoutineHandle::Stop() {
  if (const auto task = task_.lock()) task->stopped = true;
}

RoutineHandle RoutineRunner::Start(Component& owner, Routine routine) {
  if (!routine.handle()) return {};
  const auto task = std::make_shared<RoutineTask>();
  task->owner = &owner;
  task->root = std::move(routine);
  task->current = task->root.handle();
  task->current.promise().task = task.get();
  tasks_.push_back(task);
  Run(*task);
  return RoutineHandle(task);
}

void RoutineRunner::StopAll(const Component& owner) {
  for (const auto& task : tasks_)
    if (task->owner == &owner) task->stopped = true;
}

void RoutineRunner::Run(RoutineTask& task) {
  task.running = true;
  task.current.resume();
  task.running = false;
  if (task.root.handle().done()) task.stopped = true;
}

void RoutineRunner::Resume(bool endOfFrame) {
  const Time& time = App::Get().time;
  const size_t count = tasks_.size();  // those started meanwhile have had their first part
  for (size_t i = 0; i < count; ++i) {
    const auto task = tasks_[i];
    if (task->stopped || task->running || (task->wait == WaitKind::EndOfFrame) != endOfFrame) continue;
    if (!endOfFrame && task->frame == time.frame) continue;
    bool due = true;
    if (task->wait == WaitKind::Seconds) due = time.scaled >= task->due;
    if (task->wait == WaitKind::RealSeconds) due = time.unscaled >= task->due;
    if (task->wait == WaitKind::Until && task->until) due = task->until();
    if (due && !task->stopped) Run(*task);
  }
  std::erase_if(tasks_, [](const auto& task) { return task->stopped && !task->running; });
}

}  // namespace Veltharn::engine
