#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Files.h"
#include "game/server/Progress.h"

namespace server {

// The stored names of some members are older than the members. They must not change, or accounts would be lost.

struct StoredSave {
  int fileNumber = 0;  // of the file with its text
  Progress progress;

  KEYED_MEMBERS(("place", fileNumber), ("progress", progress))
};

// A device on which the player has played.
struct Device {
  std::string baseMark;  // of the last save that the device and the server are known to have shared
  std::string sentMark;  // of the save that the server sent at the start of this session; empty if it didn't send any
  std::string version;   // of the game
  int saveVersion = 0;   // of the saves that this game writes
  std::string language;

  KEYED_MEMBERS(("had", baseMark), ("sent", sentMark), ("version", version), ("saveVersion", saveVersion),
                ("language", language))
};

// Everything the server knows about a player.
struct Account {
  std::string id;
  int64_t lastModified = 0;       // timestamp that increases whenever another save becomes the current one
  std::vector<StoredSave> saves;  // the last ten, starting with the current one
  engine::OrderedMap<std::string, Device> devices;             // by their ids
  engine::OrderedMap<std::string, engine::DateTime> consumed;  // ids of received rewards, and when
  std::string linkedName;                                      // may be outdated; call Accounts::LinkedNameOf instead
  MEMBERS(id, lastModified, saves, devices, consumed, linkedName)
};

// Stores accounts in files. The saves themselves are in files of their own; see SaveFiles.h.
//
// Players can link their account to a name, to open it on other devices. If another account is linked to the same name
// later, the name opens only that one. So there is also a file for each name, with the account that it opens.
class Accounts {
 public:
  explicit Accounts(const engine::Files& files) : files(files) {}

  std::optional<Account> Load(const std::string& id) const;  // nullopt if unknown or lost
  void Save(const Account& account) const;

  std::optional<Account> FindByLinkedName(const std::string& name) const;
  std::string LinkedNameOf(const Account& account) const;  // the name that opens this account; empty if there is none
  void Link(Account& account, const std::string& name) const;  // also saves the account
  void Unlink(const Account& account) const;

 private:
  const engine::Files& files;
};

}  // namespace server
