#pragma once

// What leads from the start of the game to the hero. Each adds what it loads to the queue that is running.
namespace flow {

void TakeShippedTables();
void LogIn();  // with the save of this device, and the books of the game server
bool HasContentAddress();
void LoadBundles();  // further content, from there
void LoadTables();
void LoadCharacterSelection();
void LeaveCharacterSelection();

}  // namespace flow
