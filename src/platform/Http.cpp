#include "platform/Http.h"

#include <arpa/inet.h>
#include <curl/curl.h>

#include <algorithm>
#include <vector>

namespace Veltharn::platform {
namespace {

class Address {
 public:
  explicit Address(const std::string& text)
      : url_(curl_url()), ok_(curl_url_set(url_, CURLUPART_URL, text.c_str(), 0) == CURLUE_OK) {}
  Address(const Address&) = delete;
  ~Address() { curl_url_cleanup(url_); }
  bool ok() const { return ok_; }
  bool Set(CURLUPart part, const char* value) { return curl_url_set(url_, part, value, 0) == CURLUE_OK; }
  std::string Get(CURLUPart part) const {
    char* text = nullptr;
    if (curl_url_get(url_, part, &text, 0) != CURLUE_OK) return {};
    std::string copy(text);
    curl_free(text);
    return copy;
  }

 private:
  CURLU* url_;
  bool ok_;
};

class CurlHttp final : public Http {
 public:
  explicit CurlHttp(HttpLimits limits) : limits_(limits) {
    static const bool started = curl_global_init(CURL_GLOBAL_DEFAULT) == 0;
    multi_ = started ? curl_multi_init() : nullptr;
  }
  ~CurlHttp() override {
    while (!requests_.empty()) Drop(requests_.size() - 1);
    curl_multi_cleanup(multi_);
  }

  std::shared_ptr<const HttpAnswer> Post(const std::string& address, std::string body) override {
    auto request = std::make_unique<Request>();
    const std::shared_ptr<HttpAnswer> answer = request->answer;
    const std::string scheme = Address(address).Get(CURLUPART_SCHEME);
    CURL* easy =
        scheme == "https" || (scheme == "http" && IsThisMachine(address)) ? curl_easy_init() : nullptr;
    if (!easy || !multi_) {
      answer->result = HttpAnswer::NetworkError;
      return answer;
    }
    request->easy = easy;
    request->limit = limits_.bytes;
    request->body = std::move(body);
    // No form, so that no server takes it apart; and no waiting for leave to send the body.
    request->headers = curl_slist_append(nullptr, "Content-Type: text/plain");
    request->headers = curl_slist_append(request->headers, "Expect:");
    curl_easy_setopt(easy, CURLOPT_URL, address.c_str());
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, request->headers);
    curl_easy_setopt(easy, CURLOPT_POST, 1L);
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request->body.data());
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request->body.size()));
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Take);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, request.get());
    curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, 512L * 1024);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, limits_.connectMs);
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, limits_.allMs);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
    curl_multi_add_handle(multi_, easy);
    requests_.push_back(std::move(request));
    return answer;
  }

  void Wait() override {
    for (Update(); !requests_.empty(); Update()) curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
  }

  void Update() override {
    for (size_t i = requests_.size(); i-- > 0;)
      if (requests_[i]->answer.use_count() == 1) Drop(i);
    if (requests_.empty()) return;
    int running, left;
    curl_multi_perform(multi_, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      const auto found = std::find_if(requests_.begin(), requests_.end(),
                                      [&](const auto& r) { return r->easy == message->easy_handle; });
      HttpAnswer& answer = *(*found)->answer;
      curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &answer.status);
      answer.result = message->data.result != CURLE_OK              ? HttpAnswer::NetworkError
                      : answer.status >= 200 && answer.status < 300 ? HttpAnswer::Success
                                                                    : HttpAnswer::HttpError;
      if (answer.result != HttpAnswer::Success) answer.body.clear();
      Drop(found - requests_.begin());
    }
  }

 private:
  struct Request {
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    std::string body;
    size_t limit = 0;
    std::shared_ptr<HttpAnswer> answer = std::make_shared<HttpAnswer>();
  };

  static size_t Take(char* bytes, size_t size, size_t count, void* to) {
    Request& request = *static_cast<Request*>(to);
    std::string& body = request.answer->body;
    if (size * count > request.limit - body.size()) return 0;  // ends the request
    body.append(bytes, size * count);
    return size * count;
  }
  void Drop(size_t i) {
    curl_multi_remove_handle(multi_, requests_[i]->easy);
    curl_easy_cleanup(requests_[i]->easy);
    curl_slist_free_all(requests_[i]->headers);
    requests_.erase(requests_.begin() + static_cast<ptrdiff_t>(i));
  }

  HttpLimits limits_;
  CURLM* multi_ = nullptr;
  std::vector<std::unique_ptr<Request>> requests_;
};

}  // namespace

std::shared_ptr<const HttpAnswer> Http::Post(const std::string&, std::string) {
  return std::make_shared<HttpAnswer>(HttpAnswer{HttpAnswer::NetworkError, 0, {}});
}

std::unique_ptr<Http> MakeHttp(HttpLimits limits) { return std::make_unique<CurlHttp>(limits); }

bool IsThisMachine(const std::string& address) {
  const std::string host = Address(address).Get(CURLUPART_HOST);
  in_addr ip;
  return host == "localhost" || host == "[::1]" ||
         (inet_pton(AF_INET, host.c_str(), &ip) == 1 && ntohl(ip.s_addr) >> 24 == 127);
}

std::string WithPath(const std::string& address, const std::string& path) {
  Address url(address);
  const bool ok = url.ok() && url.Set(CURLUPART_PATH, path.c_str()) && url.Set(CURLUPART_QUERY, nullptr) &&
                  url.Set(CURLUPART_FRAGMENT, nullptr);
  return ok ? url.Get(CURLUPART_URL) : std::string();
}

}  // namespace Veltharn::platform
