#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// Decides which save to continue with when somebody plays on several devices.
//
// The server has a current save for each account. Every device plays on a copy of its own, and sends it now and then.
// It becomes the current save, unless the player has got further on another device. Then they continue with the current
// save instead.
//
// The server recognises saves by their marks, which only change when somebody plays. For each device, it remembers the
// base mark: that of the last save that the device and the server both had. For example, a phone and a tablet both have
// save A, so A is the base mark of both. The player plays on the phone, which sends save B. B becomes the current save.
// - If the tablet now sends A, the player hasn't played there since. They continue with B.
// - If the tablet sends C, they have played on both. They continue with B or C, whichever has more progress.
class Saves {
 public:
  explicit Saves(const engine::Files& files) : files(files) {}

  // Takes the save of a device. Returns the current save if the player must continue with that, otherwise nullopt.
  // Throws a RequestError if the current save comes from a newer version of the game.
  std::optional<std::string> Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                     engine::DateTime now) const;

  // Returns the current save if it isn't the one with the base mark of this device, otherwise nullopt.
  std::optional<std::string> LoadIfChanged(Account& account, const std::string& device) const;

  // At the start of a session, the server may send the current save to the device. The response can get lost, so the
  // base mark stays the same for now. If the device ends the session later, it must have received the save. Only then
  // does the base mark change.
  void OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const;
  void OnSessionEnded(Account& account, const std::string& device) const;

 private:
  const engine::Files& files;
};

}  // namespace server
