/*
 * Checks the way a request takes to the server and back: how pairs become JSON, how often a result
 * is sent again, and what the player is told. The first tests use the fake http, whose answers are
 * queued, and move time on by frames. The later ones put the real client in its place and let it
 * talk to a small server on this machine that sends damaged bytes. Whatever goes wrong, the
 * callback must run once and the user must stay as he was.
 */
#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "net/NetTest.h"

namespace Veltharn {
namespace {

TEST(SimpleJson, WritesPairs) {
  const std::vector<int> numbers{1, 2, 3};
  // No pairs at all give an empty string, not an empty object.
  EXPECT_EQ(SimpleJson({}), "");
  const SimpleJsonPair pairs[]{{"a", true}, {"b", -5}, {"c", numbers}, {"d", "\"\\\t\n\v한"}};
  // Truth values are written as 1. Quote, backslash, tab and line feed are escaped, while the
  // vertical tab and letters beyond ASCII pass through unchanged.
  EXPECT_EQ(SimpleJson(pairs), "{\"a\":1,\"b\":-5,\"c\":[1,2,3],\"d\":\"\\\"\\\\\\t\\n\v한\"}");
}

using platform::HttpAnswer;

class TransportTest : public NetTest {
 protected:
  // Sends the result of a solo stage, the request that is tried again after a failure.
  void Result() { data->ResultSoloStage("r", 1, 3, 2, 1, 1, "run", nullptr, 0, Note()); }
  static inline const std::string Good =
      R"({"tag":"T7","cert":"key","version":"1.0.0","gold":5,"record":{"tag":"r"}})";
};

TEST_F(TransportTest, ResultsAreTriedThreeTimesAndOnlyTheLastIsSeen) {
  SignIn();
  http->Fail(HttpAnswer::NetworkError);
  http->Answer("");
  Result();
  EXPECT_EQ(http->requests.size(), 1u);
  // While waiting for the next try the lobby is not held busy.
  EXPECT_EQ(lobby.busy, 0);
  // Only the second argument counts for the wait: 0.9 is not enough, 0.9 + 0.2 is.
  app.Frame(0.9, 0.9);
  EXPECT_EQ(http->requests.size(), 1u);
  app.Frame(0, 0.2);
  EXPECT_EQ(http->requests.size(), 2u);
  app.Frame(0, 1.1);
  // The empty second answer counts as a failure too, so a third request goes out. It is still
  // open, hence busy is 1.
  EXPECT_EQ(http->requests.size(), 3u);
  EXPECT_EQ(lobby.busy, 1);
  // Each try has to send the same body.
  EXPECT_EQ(http->requests[0].body, http->requests[2].body);
  EXPECT_EQ(lobby.log + calls, "");

  for (const auto& [how, dialog] : {std::pair(HttpAnswer::HttpError, "HttpError "),
                                    std::pair(HttpAnswer::NetworkError, "NetworkError ")}) {
    for (int i = 0; i < 3; ++i) http->Fail(how);
    Result();
    // More time than the two waits need, so a fourth try or a second dialog would show up.
    for (int i = 0; i < 5; ++i) app.Frame(0, 1.1);
    EXPECT_EQ(std::exchange(lobby.log, "") + calls, std::string(dialog) + "no ");
  }
  http->requests.clear();
  http->Answer("unreadable");
  Result();
  app.Frame(0, 2);
  // An answer that arrived but cannot be read is not asked for again.
  EXPECT_EQ(calls + std::to_string(http->requests.size()), "no 1");
}

TEST_F(TransportTest, WithoutNetworkNothingIsSent) {
  SignIn();
  services.reachability->reachable = false;
  // With true the failure is silent; with false a dialog comes before the callback.
  data->GetRizUdeRanking(true, Note());
  EXPECT_EQ(lobby.log + calls, "no ");
  data->GetRizUdeRanking(false, Note());
  EXPECT_EQ(std::exchange(lobby.log, "") + calls, "NotReachable no ");
  Result();
  for (int i = 0; i < 5; ++i) app.Frame(0, 1.1);
  // The tries that follow do not open the dialog again.
  EXPECT_EQ(lobby.log + calls, "NotReachable no ");
  EXPECT_TRUE(http->requests.empty());
}

TEST_F(TransportTest, EndsWithTheDataManager) {
  SignIn();
  data->GetRizUdeRanking(false, Note());
  EXPECT_EQ(lobby.busy, 1);
  data->node().Destroy();
  app.Frame(0, 0);
  // Destroying the manager gives up its open request, and the busy state has to be released with
  // it.
  EXPECT_EQ(lobby.busy, 0);
  // The instance can still be called after its node is gone, and refuses at once.
  DataMngr::instance()->GetRizUdeRanking(false, Note());
  EXPECT_EQ(calls, "no ");
}

// Sends fixed bytes, whatever is asked, and hangs up; one connection after the other.
class FaultServer {
 public:
  explicit FaultServer(std::vector<std::string> answers) {
    // Port 0 lets the system choose a free port, and getsockname tells which. Listening starts
    // before the thread does, so a client can connect as soon as the constructor is done.
    listener_ = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 8);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    thread_ = std::thread([this, answers = std::move(answers)] {
      for (const std::string& answer : answers) {
        const int client = accept(listener_, nullptr, nullptr);
        if (client < 0) return;
        char request[4096];
        // Counts only connections on which something was asked.
        if (recv(client, request, sizeof request, 0) > 0) ++asked;
        if (answer == Silence) recv(client, request, sizeof request, 0);  // until the other side gives up
        // The client may have hung up already; MSG_NOSIGNAL keeps that from ending the process
        // with a signal.
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(client);
      }
    });
  }
  ~FaultServer() {
    // Wakes a thread that still waits in accept because not all answers were used. The socket is
    // closed only after the join, so the thread never works on a closed descriptor.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
  }
  // With missing above 0 the header promises more than is sent: 20 bytes of body and 60 missing
  // announce 80.
  static std::string Http(const std::string& body, const char* status = "200 OK", size_t missing = 0) {
    return std::string("HTTP/1.1 ") + status +
           "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size() + missing) + "\r\n\r\n" +
           body;
  }
  static inline const std::string Silence = "silence";
  int port;
  // Written by the server thread and read by the test.
  std::atomic<int> asked = 0;

 private:
  int listener_;
  std::thread thread_;
};

class FaultTest : public TransportTest {
 protected:
  // Runs frames until nothing is under way any more.
  void Finish(FaultServer& server) {
    // The short limit of 300 ms ends the silent case quickly, and 100'000 bytes are half of what
    // the oversized answer sends.
    services.http = platform::MakeHttp({.connectMs = 1000, .allMs = 300, .bytes = 100'000});
    services.settings.server = "http://127.0.0.1:" + std::to_string(server.port);
    Result();
    for (int i = 0; i < 5000 && calls.empty(); ++i) {
      app.Frame(0, 0.01);
      // The frames count game time, but the sockets need real time to answer.
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Three more seconds of game time after the first callback, so that a late second one would be
    // noticed.
    for (int i = 0; i < 300; ++i) app.Frame(0, 0.01);
  }
};

TEST_F(FaultTest, EachFaultIsToldOnceAndChangesNothing) {
  SignIn(R"("gold":77)");
  const std::string before = engine::ToJson(*data->user());
  const std::string good = DbEncoder::Encode(Good);
  const auto http = [](auto&&... args) { return FaultServer::Http(args...); };
  testing::internal::CaptureStderr();
  testing::internal::CaptureStdout();
  std::string failures;
  for (const auto& [name, answer] : std::initializer_list<std::pair<const char*, std::string>>{
           {"killed at once", ""},
           {"killed in the middle", http(good.substr(0, 20), "200 OK", 60)},
           {"cut short", http(good.substr(0, good.size() / 2))},
           {"empty", http("")},
           {"wrong letters", http("%%%" + good)},
           {"wrong text", http(DbEncoder::Encode(R"({"tag":)"))},
           {"nothing in it", http(DbEncoder::Encode("{}"))},
           {"status 500", http(good, "500 Oops")},
           {"no HTTP", "\1\2\3"},
           {"silence", FaultServer::Silence},
           {"too large", http(std::string(200'000, 'A'))}}) {
    // The same fault for each of the three possible tries, so no retry can succeed.
    FaultServer server({answer, answer, answer});
    Finish(server);
    // Failures are collected rather than asserted here, because the output is being captured and
    // has to stay empty itself.
    if (calls != "no " || engine::ToJson(*data->user()) != before)
      failures += std::string(name) + calls + ", ";
  }
  const std::string output = testing::internal::GetCapturedStderr() + testing::internal::GetCapturedStdout();
  EXPECT_EQ(failures, "");
  EXPECT_EQ(output, "");
}

TEST_F(FaultTest, ALostAnswerIsAskedForAgain) {
  SignIn();
  const std::string good = FaultServer::Http(DbEncoder::Encode(Good));
  // The first answer lacks its last 9 bytes, the second connection closes without a word, and the
  // third is whole. The reward is given once.
  FaultServer server({good.substr(0, good.size() - 9), "", good});
  Finish(server);
  EXPECT_EQ(calls + Rewards(), "yes Gold 5");
  EXPECT_EQ(server.asked, 3);
}

}  // namespace
}  // namespace Veltharn
