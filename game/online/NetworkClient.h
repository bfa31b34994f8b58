#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/data/Json.h"
#include "services/GameServer.h"

namespace online {

// Sends the game's requests to its server, one after another. Requests without an answer are retried, up to six
// attempts in total; the server executes them only once. The client lives as long as the program, so an answer may
// arrive when the session that asked is gone. Callbacks must therefore use engine::Ref for anything that belongs to a
// session.
class NetworkClient {
 public:
  explicit NetworkClient(services::GameServer& server) : Server(&server) {}

  // `then` is called even if nobody awaits the operation, and before anyone who does. The error of a failed operation
  // is the status if the server rejected the request ("404"), otherwise the reason why there was no answer. Requests
  // that are stored in the save have an `id` of their own, so that the server recognises them after a restart.
  template <class Answer, class Question>
  engine::Operation<Answer> Ask(std::string path, const Question& question,
                                std::function<void(const Answer&)> then = {}, std::string id = {}) {
    return Add<Answer>({.path = std::move(path), .body = engine::ToWire(question), .id = std::move(id)},
                       std::move(then));
  }
  template <class Answer>
  engine::Operation<Answer> Look(std::string path, std::function<void(const Answer&)> then = {}) {  // read-only
    return Add<Answer>({.path = std::move(path)}, std::move(then));
  }

  std::string Key;              // identifies the player; sent with every request
  engine::Event<> OnLockedOut;  // the server no longer accepts the key
  services::GameServer* Server;

  // True for an external server, whose answers take time. The built-in server answers without delay.
  bool IsElsewhere() const { return !Server->Address().empty(); }

  void Update();  // call every frame, even while the game is paused
  void Finish();  // sends the remaining requests before the program exits; gives up after two seconds

 private:
  struct Call {
    services::Request request;
    std::function<void(const std::string& body)> take;  // throws if the body can't be read
    std::function<void(const std::string& error)> fail;
    int fails = 0;
    double next = 0;  // time of the next attempt, in real seconds
  };

  template <class Answer>
  engine::Operation<Answer> Add(services::Request request, std::function<void(const Answer&)> then) {
    engine::Operation<Answer> answer;
    const auto take = [answer, then = std::move(then)](const std::string& body) mutable {
      const Answer read = body.empty() ? Answer{} : engine::FromWire<Answer>(body);
      if (then) Tell([&] { then(read); });
      answer.Succeed(read);
    };
    Add({std::move(request), take, [answer](const std::string& error) mutable { answer.Fail(error); }});
    return answer;
  }
  void Add(Call call);
  static void Tell(const std::function<void()>& listener);  // logs exceptions
  void Receive(const engine::Operation<services::Reply>& reply);
  void TryAgain(Call call, const std::string& error);

  std::deque<Call> calls;
  std::optional<engine::Operation<services::Reply>> attempt;  // for the first call
};

}  // namespace online
