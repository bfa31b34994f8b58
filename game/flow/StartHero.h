#pragma once
#include <memory>
#include <optional>

#include "game/app/StartOptions.h"

namespace config {
struct Location;
struct Tables;
}  // namespace config
namespace model {
class Account;
}

namespace flow {

// For a game that options on the command line start directly in a fight. Adds a new hero to the account, who is a match
// for the monsters of that fight, and selects them. Throws if the tables have no such fight or level.
void MakeStartHero(model::Account& account, const config::Tables& tables, const app::StartOptions& start);

// The fight that such a game starts in: a tower floor, a maze boss, a portal boss or an arena opponent. Null for a
// dungeon, and if the game starts normally.
std::shared_ptr<const config::Location> RequestedFight(const config::Tables& tables, const app::StartOptions& start);

// For a game that starts normally. Selects the hero to play, and sends them to the latest dungeon that they have
// unlocked. This is the first of these heroes:
// 1. the one that the player has just chosen
// 2. the one of the preferred class, if there is a preference
// 3. the one that was played last
// 4. a dwarf
// If the account doesn't have this hero yet, they are created.
void ChooseHero(model::Account& account, const config::Tables& tables,
                std::optional<config::PlayerClass> preferredClass);

}  // namespace flow
