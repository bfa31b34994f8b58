#pragma once

namespace app {
class Game;
}

namespace flow {

// Reacts to the end of each fight. Call this once, when the session is created.
//
// - The hero wins: the player gets the rewards. Then the event `BossDefeated` opens the result.
// - The hero dies on the way to the boss of a dungeon: the event `PlayerDeath` opens a result, and the dungeon starts
//   over. If the player is on another screen, this waits until they return.
// - The hero dies anywhere else: the event `DefeatedByBoss` opens the result. It may offer to resurrect the hero, so
//   the fight is only lost when the player leaves the result.
// - The opponents can't be loaded: the fight would never end. So it is cancelled. If its game mode can't do that, this
//   is handled like any other loading error.
void ListenToFights(app::Game& game);

}  // namespace flow
