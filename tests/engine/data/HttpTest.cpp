/*
 * Sends requests to small servers on this machine and checks the response that the future
 * delivers. A handler receives the connected socket and plays one kind of server, such as one with
 * a fixed reply, an endless body or no reply at all. Failures don't throw: they arrive as a
 * response with status 0, and the body can tell an unanswered request from an unreachable server.
 */
#include "engine/data/Http.h"

#include <gtest/gtest.h>

#include "tests/support/TestWebServer.h"

using namespace std::chrono_literals;

TEST(HttpTest, CompleteResponsesAreReturnedAndBrokenOnesFail) {
  // The redirect must be returned and not followed. The truncated response announces 40 bytes but
  // sends 4, so it counts as no response at all.
  const struct {
    const char *why, *sent;
    int status;
    const char* body;
  } cases[] = {
      {"success", "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngold", 200, "gold"},
      {"an error status", "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", 404, ""},
      {"a redirect", "HTTP/1.1 302 Found\r\nLocation: http://localhost:1/\r\nContent-Length: 0\r\n\r\n", 302, ""},
      {"truncated", "HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\ngold", 0, nullptr},
      {"not HTTP", "gold, gold, gold\r\n\r\n", 0, nullptr},
      {"no response", "", 0, nullptr},
  };
  engine::Http http;
  for (const auto& [why, sent, status, body] : cases) {
    TestWebServer server(Respond(sent));
    const engine::HttpResponse response = http.Send({.url = server.url}).get();
    EXPECT_EQ(response.status, status) << why;
    // Without a complete response there is no body to compare.
    if (body) {
      EXPECT_EQ(response.body, body) << why;
    }
  }
}

TEST(HttpTest, RequestContainsBodyAndHeaders) {
  TestWebServer server(Respond("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
  engine::Http http;
  // No method is given, and the request with a body is sent as a POST. The URL of the server ends
  // in a slash, so "sync" becomes the path /sync.
  EXPECT_EQ(http.Send({.url = server.url + "sync", .body = "{}", .headers = {"Key: 7"}}).get().status, 200);
  const std::string request = server.Requests().at(0);
  EXPECT_TRUE(request.starts_with("POST /sync HTTP/1.1\r\n")) << request;
  EXPECT_NE(request.find("\r\nKey: 7\r\n"), std::string::npos);
}

TEST(HttpTest, ResponseSizeIsLimited) {
  TestWebServer server([](int connection) {
    const std::string piece(1 << 20, ' ');
    // Sends no Content-Length, so the client can't reject the response in advance and has to count
    // what it receives.
    Respond("HTTP/1.1 200 OK\r\n\r\n")(connection);
    // Sends 1 MiB at a time until the client closes the connection. Without MSG_NOSIGNAL, writing
    // to the closed connection would end the test program with SIGPIPE.
    while (send(connection, piece.data(), piece.size(), MSG_NOSIGNAL) > 0) {
    }
  });
  engine::Http http;
  EXPECT_EQ(http.Send({.url = server.url}).get().status, 0);
}

TEST(HttpTest, RequestTimesOut) {
  TestWebServer server([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);  // blocks until the client disconnects
  });
  engine::Http http;
  EXPECT_EQ(http.Send({.url = server.url, .timeout = 1s}).get().body, engine::unanswered);
}

// Nobody accepts the connections to this port. Once a few are waiting, the system ignores all others.
TEST(HttpTest, UnreachableServerIsNotTakenForASlowOne) {
  const int listener = socket(AF_INET, SOCK_STREAM, 0);
  // The port stays 0, so the system picks a free one, which getsockname reads back below.
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
  ASSERT_EQ(listen(listener, 0), 0);
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  std::vector<int> waiting;
  for (int i = 0; i < 3; ++i) {
    // These sockets don't block, because connect would otherwise wait for a connection that may
    // never be completed. They stay open until the request is over, to keep the queue full.
    waiting.push_back(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
    connect(waiting.back(), reinterpret_cast<sockaddr*>(&address), size);
  }
  engine::Http http;
  const std::string url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
  EXPECT_EQ(http.Send({.url = url, .timeout = 1s}).get().body, engine::unreachable);
  for (const int connection : waiting) close(connection);
  close(listener);
}

TEST(HttpTest, DestructorCancelsPendingRequests) {
  TestWebServer server([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);
  });
  // Declared outside the block, so that it outlives the Http object.
  std::future<engine::HttpResponse> response;
  {
    engine::Http http;
    response = http.Send({.url = server.url});
    EXPECT_EQ(response.wait_for(50ms), std::future_status::timeout);
  }
  // The destructor has to complete the future. If it left the request pending, this call would
  // wait for the silent server.
  EXPECT_EQ(response.get().status, 0);
}
