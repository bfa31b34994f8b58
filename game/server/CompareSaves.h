#pragma once
#include <string>
#include <vector>

#include "game/server/Accounts.h"

namespace server {

// A device has sent a save, and the server has a current save. Which of them is the latest?
enum class LatestSave {
  Sent,     // the player has played only on this device, or not at all
  Current,  // the player has played only on another device, or this one has lost its latest save
  Both      // the player has played on this device and on another, so each save has something that the other lacks
};

// Compares the marks of the saves. A mark is a checksum of everything in a save that only changes when somebody plays.
//
// `baseMark` is the mark of the last save that this device and the server both had. `saves` are those on the server:
// the current one, followed by earlier ones.
LatestSave FindLatestSave(const Progress& sent, const std::string& baseMark, const std::vector<StoredSave>& saves);

}  // namespace server
