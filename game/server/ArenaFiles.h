#pragma once
#include <string>

#include "game/server/ArenaRecord.h"
#include "game/server/Authentication.h"

// Where the arenas of the heroes are stored.
//
// A hero's arena belongs to the player's save, like the crystals that have paid for some of its fights. Otherwise,
// players could lose a save on purpose, to get the crystals back and keep the stars:
// 1. At the start of a session, the server takes the arena from the save, and keeps a copy of it for this device.
// 2. Each request about the arena changes this copy. The response contains it, and the game stores it in the save.
//
// Saves of earlier versions have no arena. In these games, all devices share a file of the account.
namespace server {

// Call this at the start of a session, with the save with which the player continues.
void TakeArenasFrom(const std::string& save, const engine::Files& files, const DeviceSession& session);

std::string ArenaFileOf(const engine::Files& files, const DeviceSession& session, online::CharacterType hero);

std::string WriteForSave(const ArenaRecord& arena);

}  // namespace server
