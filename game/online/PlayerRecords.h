#pragma once
#include <cstdint>
#include <optional>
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
  std::string playerSave;    // JSON; empty if the server sends none
  // Whether the game must continue with this save instead of its own. Other servers don't say so.
  std::optional<bool> replacesSave;
  InvasionPortal invasionPortal;
  std::optional<std::string> linkedName;  // opens this account on any device; empty if there is none
  std::optional<int64_t> time;            // of the server, in Unix milliseconds. Other servers don't send it
  MEMBERS(name, countryCode, lastModified, playerSave, replacesSave, invasionPortal, linkedName, time)
};

}  // namespace online
