#pragma once
#include <string>

// What leads from the start of the game to the hero. Each adds what it loads to the queue that is running.
namespace flow {

void TakeShippedTables();
bool DoubtServersTables(const std::string& fault);  // after a load that has failed; false if it was with shipped ones
void LogIn();                                       // with the save of this device, and the books of the game server
bool HasContentAddress();
void LoadBundles();  // further content, from there
void LoadTables();
void LoadCharacterSelection();
void LeaveCharacterSelection();

}  // namespace flow
