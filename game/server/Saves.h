#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// Stores the saves of players, and decides which one to continue with when they play on several devices.
//
// The server has a current save for each account. Every device plays on a copy of its own, and sends it now and then.
// It becomes the current save, unless the player has got further on another device. Then they continue with the current
// save instead.
//
// The server also remembers a base for each device: the last save that the device and the server both had. As in
// version control, it shows which of the two has changed since then. See CompareSaves.
class Saves {
 public:
  explicit Saves(const engine::Files& files) : files(files) {}

  // Takes the save of a device. Returns the current save if the player must continue with that, otherwise nullopt.
  // Throws a RequestError if the current save comes from a newer version of the game.
  std::optional<std::string> Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                     engine::DateTime now) const;

  // The current save, unless it is the base of this device.
  std::optional<std::string> FindSaveFromOtherDevice(Account& account, const std::string& device) const;

  // The current save; nullopt if there is none. If it can't be read any more, it is dropped from the account, and the
  // one before it becomes the current save.
  std::optional<std::string> LoadCurrent(Account& account) const;

  // At the start of a session, the server may send the current save to the device. The response can get lost. But if
  // the device ends the session later, it must have received it. Only then does this save become the base.
  void OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const;
  void OnSessionEnded(Account& account, const std::string& device) const;

 private:
  void UpdateMarks(Account& account) const;
  void MakeCurrent(Account& account, const std::string& save, const Progress& progress, engine::DateTime now) const;
  void KeepAsBackup(Account& account, const std::string& save, const Progress& progress) const;
  void Store(Account& account, const std::string& save, const Progress& progress, int position) const;

  const engine::Files& files;
};

}  // namespace server
