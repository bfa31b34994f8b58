#pragma once
#include "game/app/StartOptions.h"

namespace config {
class StuffStorage;
}
namespace model {
class Player;
}

namespace app {

// The hero of a game that goes right into a dungeon: a match for its monsters, with the three skills that unlock first.
void MakeStartHero(model::Player& player, const config::StuffStorage& stuff, const StartOptions& start);

}  // namespace app
