#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// Stores the saves of players, and decides which one to continue with when they play on several devices.
//
// The server has a current save for each account. Every device also has one of its own, and sends it now and then. To
// find out who has played in the meantime, the server compares marks: two saves have the same mark if nobody has played
// between them. It remembers the mark of the last save that each device had.
class Saves {
 public:
  explicit Saves(const engine::Files& files) : files(files) {}

  // Takes the save of a device. Returns another save if the player must continue with that instead.
  // - If the player has played on this device only, its save becomes the current one.
  // - If the player has played on other devices only, they continue with the current save.
  // - If the player has played on both, the save with more progress wins. If the device wins, rewards that only the
  //   replaced save had received become available again.
  // Throws a RequestError if the current save comes from a newer version of the game.
  std::optional<std::string> Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                     engine::DateTime now) const;

  // The current save, unless this device already has it.
  std::optional<std::string> FindSaveFromOtherDevice(Account& account, const std::string& device) const;

  // The current save. If it can't be read any more, the one before it becomes the current one, and so on. This may
  // change the marks in the account.
  std::optional<std::string> LoadCurrent(Account& account) const;

 private:
  void UpdateMarks(Account& account) const;
  void MakeCurrent(Account& account, const std::string& save, const Progress& progress, engine::DateTime now) const;
  void Store(Account& account, const std::string& save, const Progress& progress, size_t rank) const;

  const engine::Files& files;
};

}  // namespace server
