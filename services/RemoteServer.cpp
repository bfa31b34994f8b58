#include "services/RemoteServer.h"

#include <regex>
#include <stdexcept>

#include "engine/core/Aside.h"

namespace services {

namespace {

bool IsSafe(const std::string& address) {
  static const std::regex safe(R"(https://.+|http://(localhost|127\.0\.0\.1)(:\d+)?/.*)");
  return std::regex_match(address, safe);
}

}  // namespace

RemoteServer::RemoteServer(std::string url) : address(url.ends_with('/') ? std::move(url) : url + "/") {
  if (!IsSafe(address)) throw std::runtime_error("A server on another machine needs https: " + address);
}

engine::Operation<Reply> RemoteServer::Ask(const Request& request) {
  engine::HttpRequest sent{.url = address + request.path, .body = request.body, .patience = request.patience};
  sent.headers = {"Content-Type: application/json", "Accept: application/json", "Request-Id: " + request.id};
  if (!request.key.empty()) sent.headers.push_back("Authorization: Bearer " + request.key);
  return engine::RunAside([answer = http.Send(std::move(sent)).share()] {
    const engine::HttpAnswer& heard = answer.get();
    if (heard.status == 0) throw std::runtime_error(heard.body);
    return Reply{heard.status, heard.body};
  });
}

}  // namespace services
