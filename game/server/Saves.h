#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// Stores the saves of players, and decides which one to continue with when they play on several devices.
//
// The server has a current save for each account. Every device plays on a copy of its own, and sends it now and then.
// As in version control, the server remembers a base for each device: the last save that the device and the server both
// had. Whichever of the two saves has changed since then shows where the player has played:
//
//   Save of the device    Current save    Played              The player continues with
//   has changed           is the base     on this device      the save of this device
//   is the base           has changed     on other devices    the current save
//   has changed           has changed     on both             the save with more progress
//
// To compare saves, the server uses their marks. A mark is a digest of everything in a save that only changes when
// somebody plays, so timers don't count. A base is stored as a mark, too.
class Saves {
 public:
  explicit Saves(const engine::Files& files) : files(files) {}

  // Takes the save of a device. Returns nullopt if the player continues with it: then it has become the current save.
  // Otherwise, returns the current save, which the player must continue with.
  //
  // If they have played on both, rewards that only the losing save had received become available again.
  // Throws a RequestError if the current save comes from a newer version of the game.
  std::optional<std::string> Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                     engine::DateTime now) const;

  // The current save, unless it is the base of this device.
  std::optional<std::string> FindSaveFromOtherDevice(Account& account, const std::string& device) const;

  // The current save. If it can't be read any more, the one before it becomes the current one, and so on. Also updates
  // the marks in the account if a new version of the server calculates them differently.
  std::optional<std::string> LoadCurrent(Account& account) const;

  // At the start of a session, the server may send the current save to the device. The response can get lost, so this
  // save only becomes the base when the device ends the session.
  void OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const;
  void OnSessionEnded(Account& account, const std::string& device) const;

 private:
  void UpdateMarks(Account& account) const;
  void MakeCurrent(Account& account, const std::string& save, const Progress& progress, engine::DateTime now) const;
  void Store(Account& account, const std::string& save, const Progress& progress, int position) const;

  const engine::Files& files;
};

}  // namespace server
