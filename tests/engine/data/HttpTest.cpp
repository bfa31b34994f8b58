#include "engine/data/Http.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <thread>

using namespace std::chrono_literals;

namespace {

// Takes one connection, hears the head of a request, and says what the test wants.
class LocalPage {
 public:
  explicit LocalPage(std::function<void(int connection)> speak) : handle(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(handle, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(handle, 1) != 0)
      throw std::runtime_error("No free port");
    getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://localhost:" + std::to_string(ntohs(address.sin_port)) + "/";
    server = std::thread([this, speak = std::move(speak)] {
      const int connection = accept(handle, nullptr, nullptr);
      char piece[4096];
      while (heard.find("\r\n\r\n") == std::string::npos) {
        const ssize_t count = recv(connection, piece, sizeof piece, 0);
        if (count <= 0) break;
        heard.append(piece, static_cast<size_t>(count));
      }
      speak(connection);
      close(connection);
    });
  }
  ~LocalPage() {
    server.join();
    close(handle);
  }

  std::string url, heard;

 private:
  const int handle;
  std::thread server;
};

std::function<void(int)> Say(std::string text) {
  return [text = std::move(text)](int connection) { send(connection, text.data(), text.size(), MSG_NOSIGNAL); };
}

}  // namespace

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
    if (body) EXPECT_EQ(answer.body, body) << why;
  }
}

TEST(Http, SendsBodyAndHeaders) {
  LocalPage page(Say("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
  engine::Http http;
  EXPECT_EQ(http.Send({.url = page.url + "sync", .body = "{}", .headers = {"Key: 7"}}).get().status, 200);
  EXPECT_TRUE(page.heard.starts_with("POST /sync HTTP/1.1\r\n")) << page.heard;
  EXPECT_NE(page.heard.find("\r\nKey: 7\r\n"), std::string::npos);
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
    recv(connection, &byte, 1, 0);  // until the other end hangs up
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
