#pragma once
#include "game/app/StartOptions.h"

namespace config {
class StuffStorage;
}
namespace model {
class Character;
class Player;
}  // namespace model

namespace flow {

// The hero of a game that goes right into a dungeon: a match for its monsters, with the three skills that unlock first.
void MakeStartHero(model::Player& player, const config::StuffStorage& stuff, const app::StartOptions& start);

// Between two runs: whatever he has found that beats what he wears.
void PutOnBetterGear(model::Character& hero);

}  // namespace flow
