#pragma once
#include <memory>
#include <optional>

#include "game/app/StartOptions.h"

namespace config {
struct DungeonLocation;
struct StuffTables;
}  // namespace config
namespace model {
class Player;
}

namespace flow {

// The hero of a game started directly in a fight: a match for its monsters, with the three skills that unlock first.
void MakeStartHero(model::Player& player, const config::StuffTables& stuff, const app::StartOptions& start);

// The fight that such a game starts in: a tower floor, a maze boss, a portal boss or an arena opponent. Null for a
// dungeon, and if the game starts normally.
std::shared_ptr<const config::DungeonLocation> RequestedFight(const config::StuffTables& stuff,
                                                              const app::StartOptions& start);

// Selects the hero to play: the one the player has chosen, otherwise the one of the preferred class, otherwise the
// last one played. Creates that hero if necessary, and sends them to the latest dungeon they have unlocked.
void ChooseHero(model::Player& player, const config::StuffTables& stuff,
                std::optional<config::PlayerClass> preferredClass);

}  // namespace flow
