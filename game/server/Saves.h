#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// Receives the save of a device. Returns nullopt if the player continues with this save, which then becomes the current
// save of the account. Otherwise, returns the current save, and the player continues with that.
//
// This matters when somebody plays on several devices. For example, a phone and a tablet have the same save. The player
// plays on the phone, which sends its new save. This becomes the current save. Then the tablet sends its save:
// - If the player hasn't played on the tablet since, they continue there with the save of the phone.
// - If they have played on both, they continue with the save in which they have played for longer.
//
// Throws a RequestError if the current save comes from a newer version of the game.
std::optional<std::string> ReceiveSave(const engine::Files& files, Account& account, const std::string& deviceId,
                                       const std::string& save, engine::DateTime now);

}  // namespace server
