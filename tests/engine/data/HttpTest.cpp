#include "engine/data/Http.h"

#include <gtest/gtest.h>

#include "tests/support/TestWebServer.h"

using namespace std::chrono_literals;

TEST(HttpTest, CompleteResponsesAreReturnedAndBrokenOnesFail) {
  const struct {
    const char *why, *sent;
    int status;
    const char* body;
  } cases[] = {
      {"a page", "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngold", 200, "gold"},
      {"a refusal", "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", 404, ""},
      {"sent elsewhere", "HTTP/1.1 302 Found\r\nLocation: http://localhost:1/\r\nContent-Length: 0\r\n\r\n", 302, ""},
      {"cut", "HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\ngold", 0, nullptr},
      {"rubbish", "gold, gold, gold\r\n\r\n", 0, nullptr},
      {"nothing", "", 0, nullptr},
  };
  engine::Http http;
  for (const auto& [why, sent, status, body] : cases) {
    TestWebServer page(Respond(sent));
    const engine::HttpResponse response = http.Send({.url = page.url}).get();
    EXPECT_EQ(response.status, status) << why;
    if (body) {
      EXPECT_EQ(response.body, body) << why;
    }
  }
}

TEST(HttpTest, RequestContainsBodyAndHeaders) {
  TestWebServer page(Respond("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url + "sync", .body = "{}", .headers = {"Key: 7"}}).get().status, 200);
  const std::string request = page.Requests().at(0);
  EXPECT_TRUE(request.starts_with("POST /sync HTTP/1.1\r\n")) << request;
  EXPECT_NE(request.find("\r\nKey: 7\r\n"), std::string::npos);
}

TEST(HttpTest, ResponseSizeIsLimited) {
  TestWebServer page([](int connection) {
    const std::string piece(1 << 20, ' ');
    Respond("HTTP/1.1 200 OK\r\n\r\n")(connection);
    while (send(connection, piece.data(), piece.size(), MSG_NOSIGNAL) > 0) {
    }
  });
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url}).get().status, 0);
}

TEST(HttpTest, RequestTimesOut) {
  TestWebServer page([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);  // blocks until the client disconnects
  });
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url, .timeout = 1s}).get().body, "Request timeout");
}

TEST(HttpTest, DestructorCancelsPendingRequests) {
  TestWebServer page([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);
  });
  std::future<engine::HttpResponse> response;
  {
    engine::Http http;
    response = http.Send({.url = page.url});
    EXPECT_EQ(response.wait_for(50ms), std::future_status::timeout);
  }
  EXPECT_EQ(response.get().status, 0);
}
