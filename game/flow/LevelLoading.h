#pragma once

// A location is a place where the hero fights: one of the dungeons, or that of a special fight such as a floor of the
// tower. To fight there, it has to be loaded. The scene with its rooms is called a level. A run lasts from loading a
// location until the player leaves it for good.
namespace flow {

// Loads the location of the next run. Returns immediately. The loading screen is shown until
// `LocationLoadingComplete` is sent.
void LoadLocation();

// Removes everything left over from the current run. The hero gets the loot that is still there, and a fresh body
// without wounds or buffs.
void EndRun();
void CollectLoot();  // only the loot: gives the hero what is still in the dungeon

}  // namespace flow
