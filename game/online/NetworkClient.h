#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Stopwatch.h"
#include "engine/data/Json.h"
#include "services/GameServer.h"

namespace online {

// Sends the game's requests to its server, one after another. Requests without a response are retried, up to six
// attempts in total; the server executes them only once. The client lives as long as the program, so a response may
// arrive after the session that sent the request has ended. Callbacks must therefore use engine::Ref for anything that
// belongs to a session.
class NetworkClient {
 public:
  explicit NetworkClient(services::GameServer& server) : Server(&server) { time.Start(); }

  // `then` is called even if nobody awaits the operation, and before anyone who does. The error of a failed operation
  // is the status if the server rejected the request ("404"), otherwise the reason why there was no response. Requests
  // that are stored in the save have an `id` of their own, so that the server recognises them after a restart.
  template <class Response, class Request>
  engine::Operation<Response> Send(std::string path, const Request& request,
                                   std::function<void(const Response&)> then = {}, std::string id = {}) {
    return Add<Response>({.path = std::move(path), .body = engine::ToWire(request), .id = std::move(id)},
                         std::move(then));
  }
  template <class Response>
  engine::Operation<Response> Get(std::string path, std::function<void(const Response&)> then = {}) {  // read-only
    return Add<Response>({.path = std::move(path)}, std::move(then));
  }

  std::string Key;              // identifies the player; sent with every request
  engine::Event<> OnLockedOut;  // the server no longer accepts the key
  services::GameServer* Server;

  // True for an external server, whose responses take time. The built-in server responds without delay.
  bool IsRemote() const { return !Server->Address().empty(); }

  void Update();  // call every frame, even while the game is paused
  void Finish();  // sends the remaining requests before the program exits; gives up after two seconds

 private:
  struct Call {
    services::Request request;
    std::function<void(const std::string& body)> onResponse;  // throws if the body can't be read
    std::function<void(const std::string& error)> onError;
    int failures = 0;
    engine::TimeSpan nextAttempt{0};  // measured by `time`
  };

  template <class Response>
  engine::Operation<Response> Add(services::Request request, std::function<void(const Response&)> then) {
    engine::Operation<Response> operation;
    const auto onResponse = [operation, then = std::move(then)](const std::string& body) mutable {
      const Response response = body.empty() ? Response{} : engine::FromWire<Response>(body);
      if (then) Notify([&] { then(response); });
      operation.Succeed(response);
    };
    Add({std::move(request), onResponse, [operation](const std::string& error) mutable { operation.Fail(error); }});
    return operation;
  }
  void Add(Call call);
  static void Notify(const std::function<void()>& listener);  // logs exceptions
  void Receive(const engine::Operation<services::Reply>& reply);
  void Fail(Call call, const std::string& error, bool canRetry = true);

  engine::Stopwatch time;  // unlike engine::Time, it also runs while the game is paused
  std::deque<Call> calls;
  std::optional<engine::Operation<services::Reply>> attempt;  // for the first call
};

}  // namespace online
