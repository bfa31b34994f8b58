#pragma once
#include <cstdint>
#include <string>

#include "engine/core/OrderedMap.h"
#include "engine/core/Record.h"

// What the game server and the game know a player by.
namespace online {

struct PlayerId {
  std::string id;
  std::string secret;  // who knows it is the player
  MEMBERS(id, secret)
};

struct InvasionPortalBossInfo {
  std::string id;
  int remainingTries = 0;
  MEMBERS(id, remainingTries)
};

struct InvasionPortal {
  engine::OrderedMap<std::string, InvasionPortalBossInfo> bosses;  // by their ids
  MEMBERS(bosses)
};

// The player as the server sees him.
struct PlayerProfile {
  std::string name, countryCode;
  int64_t lastModified = 0;  // the server's stamp, sent back to it at the next sync
  std::string playerSave;    // JSON, to play on with; empty: what the game has counts
  InvasionPortal invasionPortal;
  std::string linkedName;  // that opens this account at any device; empty: none
  MEMBERS(name, countryCode, lastModified, playerSave, invasionPortal, linkedName)
};

}  // namespace online
