#include "tools/server/PublicServer.h"

namespace server {

PublicServer::PublicServer(const std::filesystem::path& folder)
    : files(folder), game(files), reports(engine::Files(folder / "reports")) {
  files.FlushPending();
}

services::Reply PublicServer::Handle(const services::Request& request, engine::DateTime now) {
  if (Receiver::IsFor(request)) return reports.Handle(request);
  const services::Reply reply = game.Handle(request, now);
  try {
    files.FlushPending();
    return reply;
  } catch (const engine::FileError& error) {
    return {500, error.what()};
  }
}

}  // namespace server
