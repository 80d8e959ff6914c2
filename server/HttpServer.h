// Each connection has a thread of its own, and each request must come in time: who sends his letter by letter
// keeps nobody waiting.
#pragma once
#include <httplib.h>
#include <poll.h>
#include <sys/socket.h>

#include <array>
#include <chrono>
#include <cstring>
#include <thread>

namespace Veltharn::server {

class HttpServer final : public httplib::Server {
 public:
  HttpServer() {
    new_task_queue = [] { return new Threads; };
  }

 private:
  struct Threads final : httplib::TaskQueue {
    void enqueue(std::function<void()> task) override { std::thread(std::move(task)).detach(); }
    void shutdown() override {}
  };

  class Connection final : public httplib::Stream {
   public:
    explicit Connection(int socket) : socket_(socket) {}
    Connection(const Connection&) = delete;
    ~Connection() override {
      ::shutdown(socket_, SHUT_RDWR);
      ::close(socket_);
    }
    // False when no further request begins, or the last one took too long.
    bool AwaitRequest() {
      if (Clock::now() >= end_) return false;
      constexpr std::chrono::seconds Idle{5}, Longest{20};
      end_ = Clock::now() + Idle;
      if (!is_readable()) return false;
      end_ = Clock::now() + Longest;
      return true;
    }

    bool is_readable() const override { return !unread_.empty() || Await(POLLIN, end_ - Clock::now()); }
    bool is_writable() const override { return Await(POLLOUT, std::chrono::seconds{5}); }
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
      return is_writable() ? ::send(socket_, from, size, MSG_NOSIGNAL) : -1;
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return socket_; }

   private:
    using Clock = std::chrono::steady_clock;
    bool Await(short event, Clock::duration rest) const {
      pollfd wanted{socket_, event, 0};
      const auto wait = std::chrono::ceil<std::chrono::milliseconds>(rest).count();
      return wait > 0 && ::poll(&wanted, 1, static_cast<int>(wait)) > 0;
    }

    const int socket_;
    Clock::time_point end_ = Clock::time_point::max();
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
