/*
 * Runs a small HTTP server on a thread of its own, for tests that need real connections. The
 * constructor binds to the loopback address, publishes the URL and starts the thread, which
 * handles one connection at a time: read, record, respond, close. The recorded requests are shared
 * with the test's thread under a mutex.
 */
#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on a free port. It reads one complete request per connection, then lets the test respond.
class LocalPage {
 public:
  explicit LocalPage(std::function<void(int connection)> speak) : handle(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(handle, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(handle, 1) != 0)
      throw std::runtime_error("No free port");
    // Port 0 let the system choose, so the real port is known only now.
    getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://localhost:" + std::to_string(ntohs(address.sin_port)) + "/";
    server = std::thread([this, speak = std::move(speak)] {
      for (int connection; (connection = accept(handle, nullptr, nullptr)) >= 0; close(connection)) {
        Hear(connection);
        speak(connection);
      }
    });
  }
  ~LocalPage() {
    // Wakes the thread from accept, which then fails and ends the loop. The handle is closed after
    // the join, so the thread never uses a closed one.
    shutdown(handle, SHUT_RDWR);
    server.join();
    close(handle);
  }

  std::vector<std::string> Heard() const {
    const std::lock_guard lock(mutex);
    return heard;
  }

  std::string url;

 private:
  static bool IsWhole(const std::string& request) {
    constexpr std::string_view length = "Content-Length: ";
    const size_t body = request.find("\r\n\r\n"), said = request.find(length);
    if (body == std::string::npos) return false;
    // Without the header, said is npos and thus greater than body, so the blank line ends the
    // request. With a body of 5 bytes and the blank line at 100, 109 bytes are enough.
    return said > body || request.size() - body - 4 >= std::stoul(request.substr(said + length.size()));
  }
  void Hear(int connection) {
    std::string request;
    char piece[4096];
    while (!IsWhole(request)) {
      const ssize_t count = recv(connection, piece, sizeof piece, 0);
      if (count <= 0) break;
      request.append(piece, static_cast<size_t>(count));
    }
    const std::lock_guard lock(mutex);
    heard.push_back(request);
  }

  const int handle;
  mutable std::mutex mutex;
  std::vector<std::string> heard;
  std::thread server;
};

inline std::function<void(int)> Say(std::string text) {
  // MSG_NOSIGNAL keeps a client that has already hung up from killing the program with SIGPIPE.
  return [text = std::move(text)](int connection) { send(connection, text.data(), text.size(), MSG_NOSIGNAL); };
}
