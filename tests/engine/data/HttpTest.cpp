#include "engine/data/Http.h"

#include <gtest/gtest.h>

#include "tests/support/LocalPage.h"

using namespace std::chrono_literals;

TEST(Http, TellsWhatWasAnsweredAndWhatWasNot) {
  const struct {
    const char *why, *said;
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
  for (const auto& [why, said, status, body] : cases) {
    LocalPage page(Say(said));
    const engine::HttpAnswer answer = http.Send({.url = page.url}).get();
    EXPECT_EQ(answer.status, status) << why;
    if (body) {
      EXPECT_EQ(answer.body, body) << why;
    }
  }
}

TEST(Http, SendsBodyAndHeaders) {
  LocalPage page(Say("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url + "sync", .body = "{}", .headers = {"Key: 7"}}).get().status, 200);
  const std::string heard = page.Heard().at(0);
  EXPECT_TRUE(heard.starts_with("POST /sync HTTP/1.1\r\n")) << heard;
  EXPECT_NE(heard.find("\r\nKey: 7\r\n"), std::string::npos);
}

TEST(Http, TakesNoAnswerWithoutAnEnd) {
  LocalPage page([](int connection) {
    const std::string piece(1 << 20, ' ');
    Say("HTTP/1.1 200 OK\r\n\r\n")(connection);
    while (send(connection, piece.data(), piece.size(), MSG_NOSIGNAL) > 0) {
    }
  });
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url}).get().status, 0);
}

TEST(Http, LosesPatience) {
  LocalPage page([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);  // blocks until the client disconnects
  });
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url, .patience = 1s}).get().body, "Request timeout");
}

TEST(Http, EndsWithWhatIsUnderWay) {
  LocalPage page([](int connection) {
    char byte;
    recv(connection, &byte, 1, 0);
  });
  std::future<engine::HttpAnswer> answer;
  {
    engine::Http http;
    answer = http.Send({.url = page.url});
    EXPECT_EQ(answer.wait_for(50ms), std::future_status::timeout);
  }
  EXPECT_EQ(answer.get().status, 0);
}
