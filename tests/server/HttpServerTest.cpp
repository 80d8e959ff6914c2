/*
 * Opens many connections that each send the beginning of a request and then fall silent, and
 * checks that a complete client still gets its bodies echoed in the meantime.
 */
#include <netinet/in.h>

#include <thread>

#include "server/HttpServer.h"

namespace Veltharn {
namespace {

TEST(HttpServer, WhoSendsHalfARequestKeepsNobodyWaiting) {
  server::HttpServer http;
  http.Post(".*", [](const httplib::Request& request, httplib::Response& response) {
    response.set_content(request.body, "text/plain");
  });
  // The port must be known before the thread starts, since both kinds of client connect to it.
  const int port = http.Bind();
  std::thread listening([&] { http.listen_after_bind(); });

  const sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
  std::vector<int> slow;
  for (int i = 0; i < 60; ++i) {
    slow.push_back(socket(AF_INET, SOCK_STREAM, 0));
    ASSERT_EQ(connect(slow.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    EXPECT_EQ(send(slow.back(), "POST /", 6, MSG_NOSIGNAL), 6);
  }
  {
    // Has a scope of its own, so that its kept connection is closed before the server is stopped.
    httplib::Client client("127.0.0.1", port);
    client.set_keep_alive(true);
    const std::string large(3'000'000, 'a');
    for (const std::string& body : {std::string("hello"), large}) {
      const auto answer = client.Post("/any/", body, "text/plain");
      ASSERT_TRUE(answer);
      EXPECT_TRUE(answer->body == body);
    }
  }
  for (const int connection : slow) close(connection);
  http.stop();
  listening.join();
}

}  // namespace
}  // namespace Veltharn
