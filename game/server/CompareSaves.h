#pragma once
#include <string>
#include <vector>

#include "game/server/Accounts.h"

namespace server {

// The save of a device, compared with the current save on the server
enum class DeviceSave {
  Same,     // nobody has played
  Newer,    // the player has played on this device
  Older,    // the player has played on other devices, or this device has lost their latest progress
  Diverged  // the player has played on this device and on others
};

// Compares the marks of the saves. The mark of a save only changes when somebody plays.
//
// - `sent` is the save of the device.
// - `baseMark` is the mark of the last save that the device and the server both had. It shows which of them has
// changed.
// - `saves` are those on the server: the current one, followed by earlier ones.
DeviceSave CompareSaves(const Progress& sent, const std::string& baseMark, const std::vector<StoredSave>& saves);

}  // namespace server
