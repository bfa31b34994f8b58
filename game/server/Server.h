#pragma once
#include <functional>
#include <memory>

#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "engine/data/Signer.h"
#include "game/config/StuffTables.h"
#include "game/server/OfferedContent.h"
#include "services/GameServer.h"

namespace server {

// By what it holds, the server knows its keys and names again.
constexpr const char* secretFile = "server.key";

// The game server itself. What it answers follows from the question, the time and its files. One question at a time, by
// whatever thread.
//
// Whoever runs it says the rest by files in its folder: "setup_info.json", the lowest version of the game that may run;
// "rewards.json", what waits for one player or for all; "Config.0.1.0", the tables for that version. They are read at
// each question; one that is missing or cannot be read says nothing. What his players may fetch lies in "content".
class Server {
 public:
  using Tables = std::function<const config::StuffTables&()>;
  // Opponents are made by the tables. An error if there is a secret that cannot be read.
  explicit Server(engine::Files files, Tables tables = config::ShippedTables);
  services::Reply Handle(const services::Request& request, engine::DateTime now);
  std::string SignName(const std::string& name) const;  // for the player who may sign in with it

 private:
  const engine::Files files;  // in a folder of its own
  const Tables tables;
  const engine::Signer keys;
  OfferedContent content;
};

// Answers within the program, where nobody is kept waiting by the disk.
class OwnServer : public services::GameServer {
 public:
  OwnServer(const engine::Files& files, std::function<engine::DateTime()> clock);
  engine::Operation<services::Reply> Ask(const services::Request& request) override;

 private:
  const std::shared_ptr<Server> server;
  const std::function<engine::DateTime()> clock;
};

}  // namespace server
