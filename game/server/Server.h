#pragma once
#include <functional>
#include <memory>

#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "engine/data/Signer.h"
#include "game/server/OfferedContent.h"
#include "game/server/OfferedGifts.h"
#include "game/server/OfferedTables.h"
#include "services/GameServer.h"

namespace server {

// Holds the secret that signs player keys and names.
constexpr const char* secretFile = "server.key";

// The game server itself. Its answers depend only on the request, the time and its files. Call it from any thread, but
// with only one request at a time.
//
// To configure it, put files into its folder: "setup_info.json" contains the minimum version of the game,
// "rewards.json" the rewards for one player or for everyone, and "Config.0.1.0" the tables for that version. They are
// read for every request; missing or unreadable files have no effect. The subfolder "content" contains downloads for
// players.
class Server {
 public:
  // Throws if there is a secret that can't be read.
  explicit Server(engine::Files files, OfferedTables::Shipped tables = config::ShippedTables);
  services::Reply Handle(const services::Request& request, engine::DateTime now);
  std::string SignName(const std::string& name) const;  // proves that a player may use the name

 private:
  const engine::Files files;  // in a folder of its own
  const engine::Signer signer;
  OfferedTables tables;  // needed to generate opponents
  OfferedGifts gifts;
  OfferedContent content;
};

// The server built into the game. Runs in the background, so that disk access never blocks the game.
class BuiltInServer : public services::GameServer {
 public:
  BuiltInServer(const engine::Files& files, std::function<engine::DateTime()> clock);
  engine::Operation<services::Reply> Send(const services::Request& request) override;

 private:
  const engine::Files files;
  const std::function<engine::DateTime()> clock;
  // Created by the first request. Before that, another copy of the game may be using the same data.
  std::shared_ptr<Server> server;
};

}  // namespace server
