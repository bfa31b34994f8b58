#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/data/Json.h"
#include "services/GameServer.h"

namespace online {

// Puts the game's questions to its server, one after the other. What nobody answers is asked again, at most six times;
// the server does it once. It lives as long as the program, so whoever asked may be gone when the answer comes: what
// belongs to one game is held by an engine::Ref.
class NetworkClient {
 public:
  explicit NetworkClient(services::GameServer& server) : Server(&server) {}

  // `then` hears of the answer even if nobody waits for the operation, and before all who do. An operation that fails
  // says why: "404" if the server refused it so, else what kept the answer away. A question that the save remembers
  // has an id of its own, and is the same after a restart.
  template <class Answer, class Question>
  engine::Operation<Answer> Ask(std::string path, const Question& question,
                                std::function<void(const Answer&)> then = {}, std::string id = {}) {
    return Add<Answer>({.path = std::move(path), .body = engine::ToWire(question), .id = std::move(id)},
                       std::move(then));
  }
  template <class Answer>
  engine::Operation<Answer> Look(std::string path, std::function<void(const Answer&)> then = {}) {  // changes nothing
    return Add<Answer>({.path = std::move(path)}, std::move(then));
  }

  std::string Key;              // the player's, sent along with each question
  engine::Event<> OnLockedOut;  // the key counts no longer
  services::GameServer* Server;

  // Whether the game has to wait for its answers. It never waits for itself.
  bool IsElsewhere() const { return !Server->Address().empty(); }

  void Update();  // each frame, also while the game is paused
  void Finish();  // what was asked last still goes out before the program ends, unless that takes two seconds

 private:
  struct Call {
    services::Request request;
    std::function<void(const std::string& body)> take;  // throws if it cannot be read
    std::function<void(const std::string& error)> fail;
    int fails = 0;
    double next = 0;  // real seconds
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
  static void Tell(const std::function<void()>& listener);  // whose error is logged
  void Receive(const engine::Operation<services::Reply>& reply);
  void TryAgain(Call call, const std::string& error);

  std::deque<Call> calls;
  std::optional<engine::Operation<services::Reply>> attempt;  // of the first
};

}  // namespace online
