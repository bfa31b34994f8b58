#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// Stores the saves of players, and decides which one to continue with when they play on several devices.
//
// The server has a current save for each account. Every device plays on a copy, and sends it now and then. Then the
// server has to know whether somebody has played in the meantime, and where.
//
// For that, each save has a mark: a digest of its content, apart from timers and whatever else changes on its own. Two
// saves have the same mark if nobody has played between them. The server remembers the mark of the last save that each
// device had, the known mark:
//
//   Save of the device    Current save        The player has played    and continues with
//   known mark            another mark        on other devices         the current save
//   another mark          known mark          on this device           the save of this device
//   another mark          another mark        on both                  the save with more progress
class Saves {
 public:
  explicit Saves(const engine::Files& files) : files(files) {}

  // Takes the save of a device. It becomes the current save if the player continues with it. Otherwise, returns the
  // save that they must continue with.
  //
  // If the player has played on several devices, one save replaces the other. Rewards that only the replaced save had
  // received become available again.
  // Throws a RequestError if the current save comes from a newer version of the game.
  std::optional<std::string> Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                     engine::DateTime now) const;

  // The current save, unless this device already has it.
  std::optional<std::string> FindSaveFromOtherDevice(Account& account, const std::string& device) const;

  // The current save. If it can't be read any more, the one before it becomes the current one, and so on. This may
  // change the marks in the account.
  std::optional<std::string> LoadCurrent(Account& account) const;

  // Call these at the start and at the end of a session. The response to the start may have a save for the device, but
  // it can get lost. So the device only counts as having that save once it ends the session.
  void OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const;
  void OnSessionEnded(Account& account, const std::string& device) const;

 private:
  void UpdateMarks(Account& account) const;
  void MakeCurrent(Account& account, const std::string& save, const Progress& progress, engine::DateTime now) const;
  void Store(Account& account, const std::string& save, const Progress& progress, size_t position) const;

  const engine::Files& files;
};

}  // namespace server
