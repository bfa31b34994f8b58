#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// The saves of an account. Account::saves lists them, beginning with the current one. The text of each is in a file.

// Returns the text of the current save; nullopt if there is none. If it can't be read any more, it is removed from the
// list, and the next one becomes the current save.
//
// Each save in the list has a mark (see Progress). An earlier version of the server may have calculated it differently.
// In this case, all marks in the account are updated.
std::optional<std::string> LoadCurrentSave(const engine::Files& files, Account& account);

// Both replace a save with the same mark if the list has one. If the list gets too long, the last save is removed.
// StoreAsCurrent also updates Account::lastModified if the current save changes.
void StoreAsCurrent(const engine::Files& files, Account& account, const std::string& save, const Progress& progress,
                    engine::DateTime now);
void StoreAsBackup(const engine::Files& files, Account& account, const std::string& save, const Progress& progress);

}  // namespace server
