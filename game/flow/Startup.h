#pragma once

// What happens between the start of the game and the choice of a hero. These functions are called in this order, each
// when the game enters the state of the same name (see `States.cpp`).
namespace flow {

// All except `HasContentAddress` add steps to the loading queue.
void LogIn();  // loads the save on this device and syncs it with the game server
bool HasContentAddress();
void LoadBundles();  // downloads additional content from that address
void LoadTables();

// The player only chooses a hero if they have none yet, or want another one.
void LoadCharacterSelection();
void LeaveCharacterSelection();

}  // namespace flow
