#pragma once
#include <chrono>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct HttpRequest {
  std::string url;
  std::string body;                  // sends a POST request if set, otherwise GET
  std::vector<std::string> headers;  // "Name: value"
  std::chrono::seconds timeout{30};
};
struct HttpResponse {
  int status = 0;    // 0 if there was no response
  std::string body;  // or the reason for status 0
};
// These are the reasons if the time was up.
inline constexpr const char* unreachable = "Connection timeout";  // no connection to the server within ten seconds
inline constexpr const char* unanswered = "Request timeout";      // no complete response within HttpRequest::timeout

// Returns the URL with a trailing "/". Throws unless it uses https or is on this machine, so that nobody else can read
// what the game sends.
std::string SafeAddress(std::string url);

// An HTTP client with its own thread. It verifies certificates and doesn't follow redirects. Destroying it aborts
// pending requests, which then end with status 0.
class Http {
 public:
  Http();
  ~Http();
  std::future<HttpResponse> Send(HttpRequest request);

 private:
  class Worker;
  std::unique_ptr<Worker> worker;
};

}  // namespace engine
