#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>

namespace engine {

// The part of an operation that doesn't depend on its result type. Routines wait for `done`.
struct OperationState {
  bool done = false;
  std::string error;  // empty if it succeeded
};

// The result of an asynchronous request. It always arrives on the main thread, in a later frame than the request.
// Copies share the same state: one side calls Succeed or Fail, the other awaits the result in a routine:
//   auto reply = server.GetRewards();
//   co_await reply;
//   if (reply.Succeeded()) Show(reply.Value());
template <class T>
class Operation {
 public:
  bool Done() const { return state->done; }
  bool Succeeded() const { return state->done && state->error.empty(); }
  bool Failed() const { return state->done && !state->error.empty(); }
  const std::string& Error() const { return state->error; }

  const T& Value() const {
    if (!Succeeded()) throw std::logic_error(Done() ? state->error : "The operation hasn't finished yet");
    return *state->value;
  }

  // Only the first call to Succeed or Fail counts.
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
  struct Result : OperationState {
    std::optional<T> value;
  };
  std::shared_ptr<Result> state = std::make_shared<Result>();
};

}  // namespace engine
