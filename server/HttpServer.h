// Each request must come and be answered in time: who sends his letter by letter, or hardly reads, soon makes
// room for others.
#pragma once
#include <httplib.h>
#include <poll.h>
#include <sys/socket.h>

#include <array>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <system_error>
#include <thread>

namespace Veltharn::server {

class HttpServer final : public httplib::Server {
 public:
  HttpServer() {
    new_task_queue = [] { return new Threads; };
  }
  int Bind() {  // the port on this machine; negative when there is none
    const int port = bind_to_any_port("127.0.0.1");
    // The library lets five wait, and the next one tries again a second later.
    ::listen(svr_sock_, SOMAXCONN);
    return port;
  }

 private:
  // As many as there are connections: a pool could be filled with slow ones.
  class Threads final : public httplib::TaskQueue {
   public:
    void enqueue(std::function<void()> task) override {
      const auto run = [this, task = std::move(task)] {
        task();
        const std::lock_guard lock(mutex_);
        if (--running_ == 0) idle_.notify_all();
      };
      {
        const std::lock_guard lock(mutex_);
        ++running_;
      }
      try {
        std::thread(run).detach();
      } catch (const std::system_error&) {  // the machine has no more of them
        run();
      }
    }
    void shutdown() override {
      std::unique_lock lock(mutex_);
      idle_.wait(lock, [this] { return running_ == 0; });
    }

   private:
    std::mutex mutex_;
    std::condition_variable idle_;
    int running_ = 0;
  };

  // The library's own gives each read a limit, which a single byte renews.
  class Connection final : public httplib::Stream {
   public:
    explicit Connection(int socket) : socket_(socket) {}
    Connection(const Connection&) = delete;
    ~Connection() override {
      ::shutdown(socket_, SHUT_RDWR);
      ::close(socket_);
    }
    bool AwaitRequest() {
      constexpr std::chrono::seconds Idle{5}, Longest{20};
      end_ = Clock::now() + Idle;
      if (!is_readable()) return false;
      end_ = Clock::now() + Longest;
      return true;
    }

    bool is_readable() const override { return !unread_.empty() || Await(POLLIN); }
    bool is_writable() const override { return Await(POLLOUT); }
    ssize_t read(char* to, size_t size) override {
      if (!is_readable()) return -1;
      if (unread_.empty()) {
        const ssize_t count = ::recv(socket_, buffer_.data(), buffer_.size(), 0);
        if (count <= 0) return count;
        unread_ = {buffer_.data(), static_cast<size_t>(count)};
      }
      const size_t count = unread_.copy(to, size);
      unread_.remove_prefix(count);
      return static_cast<ssize_t>(count);
    }
    ssize_t write(const char* from, size_t size) override {
      return is_writable() ? ::send(socket_, from, size, MSG_NOSIGNAL | MSG_DONTWAIT) : -1;
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return socket_; }

   private:
    using Clock = std::chrono::steady_clock;
    bool Await(short event) const {
      pollfd wanted{socket_, event, 0};
      const auto rest = std::chrono::ceil<std::chrono::milliseconds>(end_ - Clock::now()).count();
      return rest > 0 && ::poll(&wanted, 1, static_cast<int>(rest)) > 0;
    }

    const int socket_;
    Clock::time_point end_;
    std::array<char, 4096> buffer_;
    std::string_view unread_;
  };

  bool process_and_close_socket(socket_t socket) override {
    Connection connection(socket);
    bool ok = true, closed = false;
    while (ok && !closed && connection.AwaitRequest())
      ok = process_request(connection, false, closed, nullptr);
    return ok;
  }
};

}  // namespace Veltharn::server
