#pragma once
#include <string>

// Loads everything between the start of the game and hero selection. Each function adds its steps to the current queue.
namespace flow {

void InstallShippedTables();
bool RetryOrDropServerTables(const std::string& error);  // after a failed load; false if the shipped tables were in use
void LogIn();  // loads the save on this device and syncs it with the game server
bool HasContentAddress();
void LoadBundles();  // downloads additional content from that address
void LoadTables();
void LoadCharacterSelection();
void LeaveCharacterSelection();

}  // namespace flow
