/*
 * Passes the game's requests to a server object in this process and spoils what comes back,
 * depending on the chosen failure. Send has the request handled, ReceivedReply decides what the
 * game gets to see, and CompleteAt delivers it later from the main thread. An empty optional
 * stands for silence and makes the operation fail.
 */
#include "tools/runs/UnreliableServer.h"

#include "engine/core/MainThread.h"
#include "engine/core/Time.h"

namespace runs {

using services::Reply;

namespace {

using ReplyOperation = engine::Operation<Reply>;
using Failure = UnreliableServer::Failure;

// The reply that the game receives, if any.
std::optional<Reply> ReceivedReply(Failure failure, const Reply& reply) {
  switch (failure) {
    case Failure::Unreachable:
    case Failure::NoReply:
      return {};
    case Failure::ServerError:
      return Reply{500, ""};
    case Failure::TruncatedReply:
      return Reply{reply.status, reply.body.substr(0, reply.body.size() / 2)};
    case Failure::InvalidReply:
      return Reply{200, "<html>"};
    default:
      return reply;
  }
}

// Posts itself again until the time has come. The copies of an operation must share one state:
// Send returns one copy, and this completes another.
void CompleteAt(double time, ReplyOperation operation, const std::optional<Reply>& received) {
  engine::MainThread::Post([=]() mutable {
    if (engine::Time::RealNow() < time) return CompleteAt(time, operation, received);
    if (received)
      operation.Succeed(*received);
    else
      operation.Fail("No response");
  });
}

}  // namespace

UnreliableServer::UnreliableServer(const std::filesystem::path& folder)
    : folder(folder), server(engine::Files(folder / "files")) {}

ReplyOperation UnreliableServer::Send(const services::Request& request) {
  constexpr double delay = 4;  // seconds
  now = now + std::chrono::minutes(1);
  // Only an unreachable server doesn't handle the request. With the other failures it does, even
  // if the game never learns of it.
  const Reply reply = failure == Failure::Unreachable ? Reply() : server.Handle(request, now);
  ReplyOperation operation;
  CompleteAt(engine::Time::RealNow() + (failure == Failure::SlowReply ? delay : 0), operation,
             ReceivedReply(failure, reply));
  return operation;
}

bool UnreliableServer::IsExpectedLog(const std::string& logged) {
  return logged.starts_with("Can't log in to the game server") ||
         logged.starts_with("Error while reading the response");
}

void UnreliableServer::SwapFiles() {
  // Makes the empty set the first time; without it, the second rename would fail.
  create_directories(folder / "others");
  rename(folder / "files", folder / "temporary");
  rename(folder / "others", folder / "files");
  rename(folder / "temporary", folder / "others");
}

}  // namespace runs
