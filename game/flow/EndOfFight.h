#pragma once

namespace app {
class Game;
}

// A fight can end in three ways:
// - Victory: the player sees what they have won, and chooses where to go next.
// - Defeat by a boss, or in any special fight such as one in the tower: the player may resurrect the hero.
// - Death on the way to a boss: the dungeon starts over.
namespace flow {

// Call when the session is created. From then on, the end of each fight pays the rewards and sends an event to the
// game's state machine: `BossDefeated`, `DefeatedByBoss` or `PlayerDeath`.
void ListenToFights(app::Game& game);

// These return the state that follows each of these events, and shows the result. It depends on the game mode.
const char* AfterVictory();
const char* AfterDefeat();
const char* AfterDeath();  // in a special fight, this is the same state as after a defeat

}  // namespace flow
