#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>

namespace engine {

// What the waits of routines need to know of an operation.
struct OperationState {
  bool done = false;
  std::string error;  // empty: it succeeded
};

// An answer that comes later, always on the main thread and in a later frame than the question. Copies are the same
// operation: whoever works on it ends it with Succeed or Fail, whoever asked waits for it in a routine:
//   auto reply = server.GetRewards();
//   co_await reply;
//   if (reply.Succeeded()) Show(reply.Value());
template <class T = bool>
class Operation {
 public:
  bool Done() const { return state->done; }
  bool Succeeded() const { return state->done && state->error.empty(); }
  bool Failed() const { return state->done && !state->error.empty(); }
  const std::string& Error() const { return state->error; }

  const T& Value() const {
    if (!Succeeded()) throw std::logic_error(Done() ? state->error : "The answer is not there yet");
    return *state->value;
  }

  // The first end counts.
  void Succeed(T value = {}) {
    if (state->done) return;
    state->value = std::move(value);
    state->done = true;
  }
  void Fail(std::string error) {
    if (state->done) return;
    state->error = error.empty() ? "unknown error" : std::move(error);
    state->done = true;
  }

  const OperationState& State() const { return *state; }

 private:
  struct Answer : OperationState {
    std::optional<T> value;
  };
  std::shared_ptr<Answer> state = std::make_shared<Answer>();
};

}  // namespace engine
