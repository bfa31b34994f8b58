/*
 * Runs a game server inside the program and spoils what the game hears of it. Ask passes a request
 * to the server, Heard turns the true reply into what arrives in the current mood, and EndAt
 * completes the answer from a main thread task. The mood is read when the request is made, so a
 * later Become doesn't change a reply under way.
 */
#include "tools/runs/FickleServer.h"

#include "engine/core/MainThread.h"
#include "engine/core/Time.h"

namespace runs {

using services::Reply;

namespace {

using Answer = engine::Operation<Reply>;
using Mood = FickleServer::Mood;

// The reply that the game receives, if any.
std::optional<Reply> Heard(Mood mood, const Reply& reply) {
  switch (mood) {
    case Mood::Away:
    case Mood::Forgetful:
      return {};
    case Mood::Troubled:
      return Reply{500, ""};
    case Mood::Hasty:
      return Reply{reply.status, reply.body.substr(0, reply.body.size() / 2)};
    case Mood::Confused:
      return Reply{200, "<html>"};
    default:
      return reply;
  }
}

void EndAt(double time, Answer answer, const std::optional<Reply>& heard) {
  engine::MainThread::Post([=]() mutable {
    // Posts itself again until the time has come, instead of sleeping on the main thread.
    if (engine::Time::RealNow() < time) return EndAt(time, answer, heard);
    heard ? answer.Succeed(*heard) : answer.Fail("No response");
  });
}

}  // namespace

FickleServer::FickleServer(const std::filesystem::path& folder)
    : folder(folder), server(engine::Files(folder / "files")) {}

Answer FickleServer::Ask(const services::Request& request) {
  constexpr double delay = 4;  // seconds
  // The clock follows requests, not real time: 60 of them make an hour.
  now = now + std::chrono::minutes(1);
  const Reply reply = mood == Mood::Away ? Reply() : server.Handle(request, now);
  Answer answer;
  EndAt(engine::Time::RealNow() + (mood == Mood::Slow ? delay : 0), answer, Heard(mood, reply));
  return answer;
}

bool FickleServer::IsToldOf(const std::string& logged) {
  return logged.starts_with("Can't log in to the game server") ||
         logged.starts_with("Error while reading the response");
}

void FickleServer::TakeOtherFiles() {
  create_directories(folder / "others");
  // Two folders can't be exchanged in one rename, so the current files are put away first. A
  // second call brings them back.
  rename(folder / "files", folder / "put away");
  rename(folder / "others", folder / "files");
  rename(folder / "put away", folder / "others");
}

}  // namespace runs
