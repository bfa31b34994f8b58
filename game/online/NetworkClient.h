#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Stopwatch.h"
#include "game/online/ReadResponse.h"
#include "services/GameServer.h"

namespace online {

// The request that brings the player's save to the server.
constexpr const char* savePath = "session/end";

// Sends the game's requests to its server, one after another.
//
// The connection may be slow or break off:
// 1. If there is no response, the request is sent again, up to six times in total. Its id tells the server that it's
//    the same request, so that it's executed only once.
// 2. If that doesn't help, there is no connection. All other requests fail as well, because they would only wait for as
//    long. This happens after about ten seconds if the server can't be reached. A server that is only slow has 30
//    seconds for each response.
// 3. Only the save never fails like this, because nothing else would repeat it. It's sent again before the next
//    request, or after a minute.
//
// The client lives as long as the program, so a response may arrive after the session that sent the request has ended.
// Callbacks must therefore use engine::Ref for anything that belongs to a session.
class NetworkClient {
 public:
  explicit NetworkClient(services::GameServer& server) : server(&server) {}

  // `then` is called with the response, before anyone who awaits the operation continues.
  //
  // If the operation fails, its error is the status with which the server rejected the request ("404"), or the reason
  // why there was no response.
  //
  // Pass an `id` for a request that is stored in the save, so that the server recognises it even after a restart of the
  // game. All others get a new one.
  template <class Response, class Request>
  engine::Operation<Response> Send(std::string path, const Request& request,
                                   std::function<void(const Response&)> then = {}, std::string id = {}) {
    return SendRequest<Response>({.path = std::move(path), .body = engine::ToWire(request), .id = std::move(id)},
                                 std::move(then));
  }
  template <class Response>
  engine::Operation<Response> Get(std::string path, std::function<void(const Response&)> then = {}) {  // read-only
    return SendRequest<Response>({.path = std::move(path)}, std::move(then));
  }

  std::string key;              // identifies the player; sent with every request
  engine::Event<> onLockedOut;  // the server no longer accepts the key
  services::GameServer* server;

  // True for an external server, whose responses take time. The built-in server responds without delay.
  bool IsRemote() const { return !server->Address().empty(); }

  bool IsBusy() const { return !calls.empty(); }  // whether a request is still waiting for its response

  void Update();  // call every frame, even while the game is paused
  // Call this when the program ends. Sends the save if the server doesn't have it yet, and tries for up to ten seconds.
  // All other requests are dropped: the game repeats what matters at its next start.
  void Finish();

 private:
  struct Call {
    services::Request request;
    std::function<void(const std::string& body)> onResponse;  // throws if the body isn't a valid response
    std::function<void(const std::string& error)> onError;
    int failures = 0;
    engine::TimeSpan nextAttempt{0};  // measured by `time`

    bool HasSave() const { return request.path == savePath; }
  };

  template <class Response>
  engine::Operation<Response> SendRequest(services::Request request, std::function<void(const Response&)> then) {
    engine::Operation<Response> operation;
    const auto onResponse = [operation, then = std::move(then)](const std::string& body) mutable {
      const auto response = ReadResponse<Response>(body);
      if (then) Notify([&] { then(response); });
      operation.Succeed(response);
    };
    const auto onError = [operation](const std::string& error) mutable { operation.Fail(error); };
    AddCall({.request = std::move(request), .onResponse = onResponse, .onError = onError});
    return operation;
  }
  void AddCall(Call call);
  void SendUnsentSave();
  static void Notify(const std::function<void()>& listener);  // logs exceptions
  void Receive(const engine::Operation<services::Reply>& reply);
  void Retry(Call call, const std::string& error);
  void FailAll(const std::string& error);
  void LogError(const Call& call, const std::string& error) const;

  engine::Stopwatch time;  // unlike engine::Time, it also runs while the game is paused
  std::deque<Call> calls;
  std::optional<engine::Operation<services::Reply>> attempt;  // to send the first call; nullopt between two attempts
  std::optional<Call> unsentSave;                             // the newest one that found no connection
};

}  // namespace online
