#pragma once
#include <cstdint>
#include <string>

#include "engine/core/OrderedMap.h"
#include "engine/core/Record.h"

// Player data that the game and its server exchange.
namespace online {

struct PlayerId {
  std::string id;
  std::string secret;  // authenticates the player
  MEMBERS(id, secret)
};

struct InvasionPortalBossInfo {
  std::string id;
  int remainingTries = 0;
  MEMBERS(id, remainingTries)
};

struct InvasionPortal {
  engine::OrderedMap<std::string, InvasionPortalBossInfo> bosses;  // by id
  MEMBERS(bosses)
};

// The player from the server's point of view.
struct PlayerProfile {
  std::string name, countryCode;
  int64_t lastModified = 0;  // server timestamp, sent back with the next sync
  std::string playerSave;    // JSON of the save to continue with; if empty, the game keeps its own
  InvasionPortal invasionPortal;
  std::string linkedName;  // opens this account on any device; empty if there is none
  MEMBERS(name, countryCode, lastModified, playerSave, invasionPortal, linkedName)
};

}  // namespace online
