#pragma once
#include "platform/Http.h"

namespace Veltharn {

using platform::HttpAnswer;

// Keeps the answers to some requests back until it is told what becomes of them.
class SlowHttp final : public platform::Http {
 public:
  explicit SlowHttp(std::unique_ptr<Http> http) : http_(std::move(http)) {}
  std::shared_ptr<const HttpAnswer> Post(const std::string& address, std::string body) override {
    auto answer = http_->Post(address, std::move(body));
    if (slow.empty() || !address.ends_with(slow)) return answer;
    late_.emplace_back(std::move(answer), std::make_shared<HttpAnswer>());
    return late_.back().second;
  }
  void Update() override { http_->Update(); }
  void Wait() override { http_->Wait(); }
  void Let(bool through) {
    http_->Wait();
    for (const auto& [real, told] : late_)
      *told = through ? *real : HttpAnswer{HttpAnswer::NetworkError, 0, {}};
    late_.clear();
  }
  size_t held() const { return late_.size(); }
  std::string slow;  // the end of their address

 private:
  std::unique_ptr<Http> http_;
  std::vector<std::pair<std::shared_ptr<const HttpAnswer>, std::shared_ptr<HttpAnswer>>> late_;
};

}  // namespace Veltharn
