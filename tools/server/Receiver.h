#pragma once
#include <filesystem>

#include "services/GameServer.h"

namespace server {

// Receives the games' reports. The records sent to "topics/NAME" are appended to the file "NAME.jsonl", one per line.
//
// Anybody can send reports. So the owner of the server has to create the folder first, and only the topics of the game
// are accepted.
class Receiver {
 public:
  explicit Receiver(std::filesystem::path folder) : folder(std::move(folder)) {}
  static bool IsFor(const services::Request& request) { return request.path.starts_with(prefix); }
  services::Reply Handle(const services::Request& request) const;

 private:
  static constexpr std::string_view prefix = "topics/";

  const std::filesystem::path folder;
};

}  // namespace server
