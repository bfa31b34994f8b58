#pragma once
#include <string>

#include "game/online/Messages.h"
#include "game/server/Authentication.h"

// The files with the arenas of the heroes.
//
// Stars belong to a save, because the crystals in it have paid for some of the fights. So a player who continues with
// another save continues with its stars, too. That's why there are several copies of a hero's arena: one for each
// device, and one that belongs to the current save of the account.
//
// For example, somebody pays for fights on a tablet, and wins ten stars. The save of the tablet never arrives, because
// there is no connection. Then they play on a phone, whose save becomes the current one. When they return to the
// tablet, it gets that save. The crystals are back, and the ten stars are gone.
namespace server {

std::string ArenaFileOf(const DeviceSession& session, online::CharacterType hero);  // without its extension

// Call this when a device has sent its save. If it's a new one, the arenas of the device become those of the account.
// Otherwise, the device gets the arenas of the account.
void KeepArenasWithSave(const engine::Files& files, const DeviceSession& session, bool isSaveNew);

}  // namespace server
