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

// The hero of a game that goes right into a dungeon: a match for its monsters, with the three skills that unlock first.
void MakeStartHero(model::Player& player, const config::StuffTables& stuff, const app::StartOptions& start);

// The floor of the tower, the boss of the maze or the portals, or the opponent in the arena that such a game goes to.
// None for a dungeon.
std::shared_ptr<const config::DungeonLocation> StartFight(const config::StuffTables& stuff,
                                                          const app::StartOptions& start);

// Whom the player has chosen, else the hero of the last session or the one of the class that is wanted. He is made
// where there is none yet, and stands before the dungeon that is open.
void ChooseHero(model::Player& player, const config::StuffTables& stuff, std::optional<config::PlayerClass> wanted);

}  // namespace flow
