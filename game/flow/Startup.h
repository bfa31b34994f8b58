#pragma once
#include <string>

// Everything between the start of the game and hero selection. `LogIn`, `LoadBundles` and `LoadTables` add their steps
// to the current loading queue; `LoadCharacterSelection` starts a queue of its own.
namespace flow {

void InstallShippedTables();                             // unless tables from the current server are in use
bool RetryOrDropServerTables(const std::string& error);  // after a failed load; false if the shipped tables were in use
void LogIn();  // loads the save on this device and syncs it with the game server
bool HasContentAddress();
void LoadBundles();  // downloads additional content from that address
void LoadTables();
void LoadCharacterSelection();
void LeaveCharacterSelection();

}  // namespace flow
