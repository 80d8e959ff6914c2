/*
 * Runs the HTTP client against a real server on a free local port and checks how each outcome is
 * told. The server lives on its own thread, while the test thread posts requests and calls Update
 * until an answer is no longer Running. The last test needs no server: it covers which addresses
 * are accepted and how they are taken apart.
 */
#include <httplib.h>

#include <atomic>
#include <thread>

#include "platform/Http.h"
#include "platform/Reachability.h"

using namespace Veltharn::platform;

namespace {

class HttpTest : public testing::Test {
 protected:
  HttpTest() {
    // Returns the content type together with the body, so one comparison checks both.
    server.Post("/echo/", [](const httplib::Request& in, httplib::Response& out) {
      out.set_content(in.get_header_value("Content-Type") + "|" + in.body, "text/plain");
    });
    server.Post("/empty/", [](const httplib::Request&, httplib::Response&) {});
    server.Post("/fail/", [](const httplib::Request&, httplib::Response& out) {
      out.status = 503;
      out.set_content("no", "text/plain");
    });
    server.Post("/away/",
                [](const httplib::Request&, httplib::Response& out) { out.set_redirect("/echo/"); });
    // Holds the request until the test ends, to stand for a server that never answers.
    server.Post("/slow/", [this](const httplib::Request&, httplib::Response&) {
      while (!ended) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    // The port is bound before the thread starts, so the address is known and fixed from here on.
    address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  ~HttpTest() override {
    // Has to come before stop, or the slow handler would keep its thread, and so the join, waiting
    // for ever.
    ended = true;
    server.stop();
    thread.join();
  }
  HttpAnswer Finish(Http& http, const std::shared_ptr<const HttpAnswer>& answer) {
    while (answer->result == HttpAnswer::Running) {
      // The answer changes through Update, so waiting without it would never end.
      http.Update();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return *answer;
  }
  httplib::Server server;
  std::thread thread;
  std::atomic<bool> ended = false;
  std::string address;
};

TEST_F(HttpTest, TellsOutcomesApart) {
  const auto http = MakeHttp();
  const std::string large(3 << 20, 'x');
  // All five are under way together and are finished in another order than they were posted.
  const auto big = http->Post(address + "/echo/", large);
  const auto empty = http->Post(address + "/empty/", "");
  const auto fail = http->Post(address + "/fail/", "a");
  const auto away = http->Post(address + "/away/", "a");
  const auto nobody = http->Post("http://127.0.0.1:1/", "a");
  EXPECT_EQ(Finish(*http, fail).result, HttpAnswer::HttpError);
  EXPECT_EQ(fail->status, 503);
  // The status is kept, but the text that came with the error is not.
  EXPECT_EQ(fail->body, "");
  // A redirect is not followed; it counts as an error although its target exists.
  EXPECT_EQ(Finish(*http, away).result, HttpAnswer::HttpError);
  EXPECT_EQ(Finish(*http, empty).result, HttpAnswer::Success);
  EXPECT_EQ(Finish(*http, nobody).result, HttpAnswer::NetworkError);
  EXPECT_TRUE(Finish(*http, big).body == "text/plain|" + large);
}

TEST_F(HttpTest, LimitsTimeAndSize) {
  const auto http = MakeHttp({.connectMs = 1000, .allMs = 100, .bytes = 100});
  EXPECT_EQ(Finish(*http, http->Post(address + "/slow/", "")).result, HttpAnswer::NetworkError);
  // The limit of 100 applies to the answer, and the echo adds the 11 characters of "text/plain|":
  // 111 are too many, while 80 + 11 = 91 fit.
  EXPECT_EQ(Finish(*http, http->Post(address + "/echo/", std::string(100, 'x'))).result,
            HttpAnswer::NetworkError);
  EXPECT_EQ(Finish(*http, http->Post(address + "/echo/", std::string(80, 'x'))).result, HttpAnswer::Success);
}

TEST_F(HttpTest, ADroppedRequestIsGivenUp) {
  const auto http = MakeHttp();
  // Nobody keeps the answer, so the next Update can drop the request. The following one must not
  // have to wait for it.
  http->Post(address + "/slow/", "");
  http->Update();
  EXPECT_EQ(Finish(*http, http->Post(address + "/empty/", "")).result, HttpAnswer::Success);
}

TEST(Http, PlainTextOnlyToThisMachine) {
  const auto http = MakeHttp();
  for (const char* bad : {"http://veltharn.example/", "http://127.evil.example/", "ftp://127.0.0.1/",
                          "file:///etc/passwd", "x", ""})
    EXPECT_EQ(http->Post(bad, "")->result, HttpAnswer::NetworkError) << bad;
  EXPECT_TRUE(IsThisMachine("http://localhost:80/") && IsThisMachine("http://[::1]/") &&
              IsThisMachine("http://127.8.0.1"));
  // The host has to match as a whole, and what stands before an @ is not the host.
  EXPECT_FALSE(IsThisMachine("http://127.0.0.1.example/") || IsThisMachine("http://127.0.0.1@a.example/"));
  // Keeps scheme, host and port, and replaces path, query and fragment.
  EXPECT_EQ(WithPath("https://a.example:8/old?x#y", "/user/new/"), "https://a.example:8/user/new/");
  EXPECT_EQ(WithPath("", "/user/new/"), "");
  EXPECT_TRUE(SystemReachability("http://127.0.0.1:8080").Reachable());
}

}  // namespace
