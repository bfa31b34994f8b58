#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Files.h"
#include "game/server/Progress.h"

namespace server {

// Thrown to answer a request with just this HTTP status.
struct RequestError {
  int status;
};

struct StoredSave {
  int place = 0;  // number of the file with its text
  Progress progress;
  MEMBERS(place, progress)
};

struct Device {
  std::string had;      // mark of the last save this device is known to have
  std::string sent;     // mark of the save sent to it when its session started; known to have arrived once that ends
  std::string version;  // of the game
  std::string language;
  MEMBERS(had, sent, version, language)
};

// Everything the server knows about a player.
struct Account {
  std::string id;
  int64_t lastModified = 0;       // timestamp that increases whenever another save becomes the current one
  std::vector<StoredSave> saves;  // the last ten, starting with the current one
  engine::OrderedMap<std::string, Device> devices;
  engine::OrderedMap<std::string, engine::DateTime> consumed;  // ids of received rewards, and when
  std::string linkedName;  // opens this account, unless another one has taken it over
  MEMBERS(id, lastModified, saves, devices, consumed, linkedName)
};

// Stores accounts in files.
class Accounts {
 public:
  explicit Accounts(const engine::Files& files) : files(files) {}

  std::optional<Account> Load(const std::string& id) const;  // nullopt if unknown or lost
  void Save(const Account& account) const;

  // Decides which save to continue with when a device sends its own. If nobody has played elsewhere since this device
  // was last here, its own save wins. If only others have played, theirs wins. If both have, the one with more
  // experience wins, and rewards that only the replaced save had received become available again. With the same
  // experience, the one with more actions of the player wins, then the last one to arrive. Returns the winning save
  // unless it is the one the device sent. Throws a RequestError if the current save comes from a newer version of the
  // game.
  std::optional<std::string> ResolveSaves(Account& account, const std::string& device, const std::string& deviceSave,
                                          engine::DateTime now) const;
  // The current save, unless this device already has it.
  std::optional<std::string> FindSaveFromOtherDevice(Account& account, const std::string& device) const;
  // The newest save that can still be read. Forgets any newer ones.
  std::optional<std::string> LoadNewestSave(Account& account) const;

  // Each name opens only one account at a time.
  std::optional<Account> FindByLinkedName(const std::string& name) const;
  void Link(Account& account, const std::string& name) const;
  void Unlink(const Account& account) const;
  std::string LinkedNameOf(const Account& account) const;

 private:
  void UpdateMarks(Account& account) const;
  // Rank 0 makes it the current save.
  void Store(Account& account, const std::string& save, const Progress& progress, size_t rank) const;

  const engine::Files& files;
};

}  // namespace server
