/*
 * Answers the game's requests: Handle cuts the path out of a request, passes downloads to
 * `content`, and finds the function for anything else in a table of routes. These functions report
 * failures by throwing, and Handle turns that into a status code. BuiltInServer wraps such a
 * server for use inside the game, creates it on the first request and runs each request in the
 * background.
 */
#include "game/server/Server.h"

#include <algorithm>

#include "engine/core/BackgroundWork.h"
#include "engine/data/Json.h"
#include "engine/data/UniqueId.h"
#include "game/server/ArenaRequests.h"
#include "game/server/RequestError.h"
#include "game/server/Rewards.h"
#include "game/server/Sessions.h"

namespace server {

namespace {

// If this file is lost, the server no longer recognises any player and all of them register again. So an existing
// secret must never be replaced just because it can't be read.
std::string LoadOrCreateSecret(const engine::Files& files) {
  // An empty file counts as no secret, which MakeBuiltInServer relies on. A failed read throws
  // instead, so the file is left as it is.
  const std::string existing = files.Exists(secretFile) ? files.Read(secretFile) : "";
  if (!existing.empty()) return existing;
  const std::string secret = engine::UniqueId(32);
  files.Replace(secretFile, secret);
  return secret;
}

// The functions that handle each kind of request.
struct Route {
  std::string_view path;
  // Returns the body of a reply with status 200. To refuse a request, it throws a RequestError
  // with another status.
  std::string (*handle)(const RequestContext& context);
};
constexpr Route routes[] = {
    {"setup_info", GetSetupInfo},
    {"registration", Register},
    {"session", StartSession},
    {"session/end", EndSession},
    {"sync", Sync},
    {"linkProfile", LinkProfile},
    {"unlinkProfile", UnlinkProfile},
    {"get_rewards", GetRewards},
    {"consume_reward", ConsumeReward},
    {"pvp/get_arena", GetArena},
    {"pvp/refresh_arena", RefreshArena},
    {"pvp/refill_tokens", RefillTokens},
    {"pvp/start_fight", StartFight},
    {"pvp/finish_fight", FinishFight},
    {"pvp/get_season", GetSeason},
    {"pvp/get_season_config", GetSeasonConfig},
    {"pvp/get_season_rewards", GetSeasonRewards},
};

}  // namespace

// The secret is read through `this->files`, because the parameter has already been moved from. So
// `files` must stay declared before `signer` and `content`.
Server::Server(engine::Files files, OfferedTables::Shipped tables)
    : files(std::move(files)),
      signer(LoadOrCreateSecret(this->files)),
      tables(std::move(tables)),
      content(this->files.Folder() / "content") {}

// LinkProfile verifies the proof against TextToSign too, so both must keep using the same text.
std::string Server::SignName(const std::string& name) const {
  return signer.Sign(TextToSign(name));
}

services::Reply Server::Handle(const services::Request& request, engine::DateTime now) {
  // "sync?a=1" becomes "sync". Without a question mark, find returns npos and substr keeps the
  // whole path.
  const std::string_view path = std::string_view(request.path).substr(0, request.path.find('?'));
  constexpr std::string_view downloads = "content/";
  if (path.starts_with(downloads)) return content.Handle(path.substr(downloads.size()));

  // The path must match exactly, so "session/end" doesn't end up at "session".
  const Route* route = std::ranges::find(routes, path, &Route::path);
  if (route == std::end(routes)) return {404, "there is no such request"};
  try {
    const RequestContext context{
        .request = request, .now = now, .files = files, .signer = signer, .tables = tables, .gifts = gifts};
    return {200, route->handle(context)};
  } catch (const RequestError& error) {
    // The first matching clause handles an error, so the general std::exception has to come last.
    return {error.status, error.reason};
  } catch (const engine::JsonError& error) {
    return {400, error.what()};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

// The built-in server replaces a secret that it can't read, because nothing may keep players from their heroes.
static std::shared_ptr<Server> MakeBuiltInServer(const engine::Files& files) {
  try {
    return std::make_shared<Server>(files);
  } catch (const engine::FileError& error) {
    engine::WriteLog(engine::LogKind::Warning, error.what());
    // The second attempt finds an empty file and creates a new secret. If that throws as well, the
    // error reaches the caller of Send, and the next request tries again.
    files.Replace(secretFile, "");
    return std::make_shared<Server>(files);
  }
}

BuiltInServer::BuiltInServer(const engine::Files& files, std::function<engine::DateTime()> clock)
    : files(files), clock(std::move(clock)) {}

engine::Operation<services::Reply> BuiltInServer::Send(const services::Request& request) {
  if (!server) server = MakeBuiltInServer(files);
  // The task has its own copy of the request and shares ownership of the server, so it can outlive
  // both the caller's request and this object. The time is taken now, not when the task runs.
  return engine::RunInBackground([server = server, request, now = clock()] { return server->Handle(request, now); });
}

}  // namespace server
