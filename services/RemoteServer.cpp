#include "services/RemoteServer.h"

#include <stdexcept>

#include "engine/core/Aside.h"

namespace services {

RemoteServer::RemoteServer(std::string address) : address(engine::SafeAddress(std::move(address))) {}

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
