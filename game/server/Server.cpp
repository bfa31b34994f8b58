#include "game/server/Server.h"

#include "engine/core/Aside.h"
#include "engine/data/Json.h"
#include "game/online/Messages.h"

namespace server {

namespace {

struct Refusal {
  int status;
};

// What an answer is made of.
struct Desk {
  const engine::Files& files;
  const services::Request& request;
  const engine::DateTime now;

  template <class Question>
  Question Asked() const {
    return engine::FromWire<Question>(request.body);
  }
};

std::string TellVersion(const Desk&) {
  return engine::ToWire(online::ClientSetupInfoDto{});
}

std::string Register(const Desk& desk) {
  desk.Asked<online::RegistrationRequest>();
  const std::string& id = desk.request.id;
  return engine::ToWire(
      online::RegistrationResponse{.authToken = id, .playerId = {.id = id.substr(0, 8), .secret = id}});
}

std::string StartSession(const Desk& desk) {
  const auto asked = desk.Asked<online::SessionStartRequest>();
  return engine::ToWire(online::SessionStartResponse{.authToken = asked.playerId.secret});
}

std::string EndSession(const Desk& desk) {
  desk.Asked<online::SessionEndRequest>();
  return {};
}

std::string Sync(const Desk& desk) {
  desk.Asked<online::SyncRequest>();
  return engine::ToWire(online::SyncResponse{});
}

struct Path {
  std::string_view path;
  std::string (*answer)(const Desk& desk);
};
constexpr Path paths[] = {
    {"setup_info", TellVersion},
    {"registration", Register},
    {"session", StartSession},
    {"session/end", EndSession},
    {"sync", Sync},
};

}  // namespace

services::Reply Server::Handle(const services::Request& request, engine::DateTime now) {
  const std::string_view path = std::string_view(request.path).substr(0, request.path.find('?'));
  const Path* found = std::ranges::find(paths, path, &Path::path);
  if (found == std::end(paths)) return {404, ""};
  try {
    return {200, found->answer({files, request, now})};
  } catch (const Refusal& refusal) {
    return {refusal.status, ""};
  } catch (const engine::JsonError& error) {
    return {400, error.what()};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

engine::Operation<services::Reply> OwnServer::Ask(const services::Request& request) {
  return engine::RunAside([server = server, request, now = clock()] { return server->Handle(request, now); });
}

}  // namespace server
