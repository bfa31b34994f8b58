/*
 * Serves HTTP on the loopback interface from a thread of its own, one connection after another.
 * Each request is read and recorded before the test's function writes the response, so a client
 * that has its answer finds its request in Requests().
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
class TestWebServer {
 public:
  explicit TestWebServer(std::function<void(int connection)> respond) : handle(socket(AF_INET, SOCK_STREAM, 0)) {
    // The port stays zero, so the system picks a free one, which getsockname then reports.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    if (bind(handle, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(handle, 1) != 0)
      throw std::runtime_error("No free port");
    getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://localhost:" + std::to_string(ntohs(address.sin_port)) + "/";
    server = std::thread([this, respond = std::move(respond)] {
      for (int connection; (connection = accept(handle, nullptr, nullptr)) >= 0; close(connection)) {
        ReadRequest(connection);
        respond(connection);
      }
    });
  }
  ~TestWebServer() {
    // Shutdown wakes the waiting accept, whose failure ends the loop. The handle is closed only
    // after the thread has finished with it.
    shutdown(handle, SHUT_RDWR);
    server.join();
    close(handle);
  }

  std::vector<std::string> Requests() const {
    const std::lock_guard lock(mutex);
    return requests;
  }

  std::string url;

 private:
  static bool IsComplete(const std::string& request) {
    constexpr std::string_view length = "Content-Length: ";
    const size_t body = request.find("\r\n\r\n"), header = request.find(length);
    if (body == std::string::npos) return false;
    // Without a length in the headers there is no body to wait for; with a length of 5, five bytes
    // must follow the blank line.
    return header > body || request.size() - body - 4 >= std::stoul(request.substr(header + length.size()));
  }
  void ReadRequest(int connection) {
    std::string request;
    char piece[4096];
    while (!IsComplete(request)) {
      const ssize_t count = recv(connection, piece, sizeof piece, 0);
      if (count <= 0) break;
      request.append(piece, static_cast<size_t>(count));
    }
    const std::lock_guard lock(mutex);
    requests.push_back(request);
  }

  const int handle;
  mutable std::mutex mutex;
  std::vector<std::string> requests;
  std::thread server;
};

// The text is sent as it stands, so it needs its own status line and headers.
inline std::function<void(int)> Respond(std::string text) {
  return [text = std::move(text)](int connection) { send(connection, text.data(), text.size(), MSG_NOSIGNAL); };
}
