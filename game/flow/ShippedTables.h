#pragma once
#include <string>

// The game ships with data tables. A game server may send newer ones, which then replace them in the data folder.
namespace flow {

// Call when the game starts. Installs the shipped tables, unless there are tables from the current server.
void InstallShippedTables();

// Call after loading has failed, in case tables from a server are the cause. Returns whether loading is worth another
// try:
// - After the first failure, it is tried again with the same tables, because something else may have been wrong.
// - After the second, the shipped tables replace those of the server until the program exits.
// - If the shipped tables were already in use, another try would fail as well.
bool HandleTablesError(const std::string& error);

}  // namespace flow
