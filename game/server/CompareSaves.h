#pragma once
#include <string>
#include <vector>

#include "game/server/Accounts.h"

namespace server {

enum class LatestSave { Sent, Current, Both };

// A device has sent a save, and the server has a current save. Which of them is the latest?
//
// | Sent save           | Current save        | Latest save                                                |
// |---------------------|---------------------|------------------------------------------------------------|
// | new to the server   | known to the device | Sent: the player has played on this device                 |
// | known to the server | new to the device   | Current: the player has played on another device           |
// | new to the server   | new to the device   | Both: the player has played on both devices                |
// | known to the server | known to the device | the one that was played last                               |
//
// If the two saves are the same, the result is Sent.
//
// Saves are recognised by their marks. A mark is a checksum of everything in a save that only changes when somebody
// plays. `baseMark` is the mark of the last save that this device and the server both had. `saves` are those on the
// server: the current one, followed by earlier ones.
LatestSave FindLatestSave(const Progress& sent, const std::string& baseMark, const std::vector<StoredSave>& saves);

}  // namespace server
