/*
 * Sends game requests as HTTP posts of JSON and turns each response into a Reply on a background
 * task.
 */
#include "services/RemoteServer.h"

#include <stdexcept>

#include "engine/core/BackgroundWork.h"

namespace services {

RemoteServer::RemoteServer(std::string address) : address(engine::SafeAddress(std::move(address))) {}

engine::Operation<Reply> RemoteServer::Send(const Request& request) {
  // The address ends in "/", so the path must not start with one.
  engine::HttpRequest httpRequest{.url = address + request.path, .body = request.body, .timeout = request.timeout};
  httpRequest.headers = {"Content-Type: application/json", "Accept: application/json", "Request-Id: " + request.id};
  if (!request.key.empty()) httpRequest.headers.push_back("Authorization: Bearer " + request.key);
  // Captures are const here, and only a shared future can be read through const.
  return engine::RunInBackground([pending = http.Send(std::move(httpRequest)).share()] {
    const engine::HttpResponse& response = pending.get();
    // Only status 0 fails the operation; a 404 or 500 still arrives as a Reply.
    if (response.status == 0) throw std::runtime_error(response.body);
    return Reply{response.status, response.body};
  });
}

}  // namespace services
