#pragma once
#include <chrono>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct HttpRequest {
  std::string url;
  std::string body;                  // with one it is a POST, else a GET
  std::vector<std::string> headers;  // "Name: value"
  std::chrono::seconds patience{30};
};
struct HttpAnswer {
  int status = 0;    // 0: nobody answered,
  std::string body;  // and this is why
};

// With "/" at its end. What is sent there must be readable to nobody on the way: an address outside this machine
// without https is an error.
std::string SafeAddress(std::string url);

// Asks web servers, on a thread of its own. It checks certificates and follows no redirects. With it ends what is still
// under way: nobody answered.
class Http {
 public:
  Http();
  ~Http();
  std::future<HttpAnswer> Send(HttpRequest request);

 private:
  class Worker;
  std::unique_ptr<Worker> worker;
};

}  // namespace engine
