#pragma once
#include <string>

// The game ships with data tables, which are copied to the data folder. A game server may send newer ones, which then
// replace this copy.
namespace flow {

// Call when the game starts. Copies the shipped tables, unless the data folder has tables from the current server.
void InstallShippedTables();

// Call after loading has failed, in case tables from a server are the cause. Returns whether loading is worth another
// try:
// - No, if the shipped tables were in use.
// - Yes, after the first failure with the server's tables. Something else may have caused it, so they stay in use.
// - Yes, after the second. The shipped tables now replace those of the server until the program exits.
bool HandleTablesError(const std::string& error);

}  // namespace flow
