#pragma once

// A location is where the hero fights: a dungeon, a floor of the tower, or the room of a single boss or opponent. To
// fight there, it has to be loaded. A run lasts from loading a location until the player leaves it for good.
namespace flow {

// Loads the location of the next run. Returns immediately. The loading screen is shown until
// `LocationLoadingComplete` is sent.
void LoadLocation();

// Ends the run, if there is one. The hero gets the loot that is still there, and a fresh body without wounds or buffs.
// The scene of the location stays until the next one is loaded.
void EndRun();
void CollectLoot();  // only the loot: gives the hero what is still in the dungeon

}  // namespace flow
