#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Files.h"
#include "game/server/Progress.h"

namespace server {

// The answer is this status and nothing else.
struct Refusal {
  int status;
};

struct KeptSave {
  int place = 0;  // its text lies in a file of its own
  Progress progress;
  MEMBERS(place, progress)
};

struct Device {
  std::string had;      // the mark of the save that was last seen there
  std::string version;  // of the game
  std::string language;
  MEMBERS(had, version, language)
};

// What is known of a player.
struct Account {
  std::string id;
  int64_t lastModified = 0;     // a stamp that grows whenever another save counts
  std::vector<KeptSave> saves;  // the last ten, the one that counts first
  engine::OrderedMap<std::string, Device> devices;
  engine::OrderedMap<std::string, engine::DateTime> consumed;  // rewards, and since when he has them
  std::string linkedName;                                      // that opens it, unless it has passed to another since
  MEMBERS(id, lastModified, saves, devices, consumed, linkedName)
};

// Keeps the accounts in files.
class Accounts {
 public:
  explicit Accounts(const engine::Files& files) : files(files) {}

  std::optional<Account> Look(const std::string& id) const;  // none: unknown or lost
  void Keep(const Account& account) const;

  // A device brings its save. Who has played since he was here last goes on with his own, who hasn't gets the newer
  // one. If others have played too, the account with more experience counts, and rewards that only the other has had
  // come again. Answers the save to go on with if it isn't the one that he brought. Refuses an older game where a newer
  // one has played.
  std::optional<std::string> Settle(Account& account, const std::string& device, const std::string& brought,
                                    engine::DateTime now) const;
  // The save that counts, if this device doesn't know it.
  std::optional<std::string> Elsewhere(Account& account, const std::string& device) const;
  // The first save that can still be read; those before it are forgotten.
  std::optional<std::string> Newest(Account& account) const;

  // A name opens one account at a time.
  std::optional<Account> OpenedBy(const std::string& name) const;
  void Link(Account& account, const std::string& name) const;
  void Unlink(const Account& account) const;
  std::string LinkedNameOf(const Account& account) const;

 private:
  void Store(Account& account, const std::string& save, const Progress& progress, size_t rank) const;

  const engine::Files& files;
};

}  // namespace server
