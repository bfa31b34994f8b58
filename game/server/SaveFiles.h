#pragma once
#include <optional>
#include <string>

#include "game/server/Accounts.h"

namespace server {

// The saves of an account. `Account::saves` lists them, beginning with the current one. The text of each is in a file.
// Saves are recognised by their marks: two saves have the same mark if nobody has played in between.

// Returns the text of the current save; nullopt if there is none. If it can't be read any more, it is removed from the
// list, and the next one becomes the current save.
std::optional<std::string> LoadCurrentSave(const engine::Files& files, Account& account);

// Makes this the current save. `progress` is what `ProgressOf` returns for it.
void StoreAsCurrent(const engine::Files& files, Account& account, const std::string& save, const Progress& progress,
                    engine::DateTime now);

// Adds a save after the current one. There must be a current save, with another mark.
void StoreAsBackup(const engine::Files& files, Account& account, const std::string& save, const Progress& progress);

}  // namespace server
