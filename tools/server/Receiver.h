#pragma once
#include "engine/data/Files.h"
#include "services/GameServer.h"

namespace server {

// Receives the games' reports. The records sent to "topics/NAME" are appended to the file "NAME.jsonl", one per line.
class Receiver {
 public:
  explicit Receiver(engine::Files files) : files(std::move(files)) {}
  static bool IsFor(const services::Request& request) { return request.path.starts_with(prefix); }
  services::Reply Handle(const services::Request& request) const;

 private:
  static constexpr std::string_view prefix = "topics/";

  const engine::Files files;
};

}  // namespace server
