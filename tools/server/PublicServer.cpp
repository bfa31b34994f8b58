#include "tools/server/PublicServer.h"

namespace server {

namespace {

// While the server handles a request, all other players wait. After ten years of play, with a purchase on every working
// day, a save takes up 190 KB.
constexpr size_t maxRequestSize = 256 << 10;

}  // namespace

PublicServer::PublicServer(const std::filesystem::path& folder, std::uintmax_t reservedSpace)
    : files(folder), game(files), reports(folder / "reports"), reservedSpace(reservedSpace) {
  files.FlushPending();
}

services::Reply PublicServer::Handle(const services::Request& request, engine::DateTime now) {
  // The query has been removed, so this `?` was encoded as %3F. `Server` would take it for the start of a query. Then
  // "registration%3F/../content/" would register a player, but nginx would take it for a download, without any limit.
  if (request.path.find('?') != std::string::npos) return {404, "not a valid path"};

  const bool isReport = Receiver::IsFor(request);
  const bool isNewPlayer = request.path.starts_with("registration");
  if ((isReport || isNewPlayer) && IsDiskNearlyFull())
    return {500, "The disk is nearly full, so new players and reports are rejected"};

  if (isReport) return reports.Handle(request);
  if (request.body.size() > maxRequestSize) return {413, "the request is too large"};
  const services::Reply reply = game.Handle(request, now);
  try {
    files.FlushPending();
    return reply;
  } catch (const engine::FileError& error) {
    return {500, error.what()};
  }
}

bool PublicServer::IsDiskNearlyFull() const {
  std::error_code ignored;  // then the space is unknown, and `available` is the highest number
  return space(files.Folder(), ignored).available < reservedSpace;
}

}  // namespace server
