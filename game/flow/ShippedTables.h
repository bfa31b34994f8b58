#pragma once
#include <string>

// The game always loads its data tables from the data folder. They have one of two sources:
// - The game ships with tables.
// - A game server may send newer ones.
namespace flow {

// Call when the game starts. Copies the shipped tables to the data folder, unless it has tables from the current
// server.
void InstallShippedTables();

bool AreServersTablesInUse();  // also true if the tables in the data folder are damaged

// Call if the game couldn't load while it used a server's tables, before it tries again:
// - After the first error, it tries again with the same tables, because something else may have been wrong.
// - After any later error, the shipped tables replace the server's until the program exits. At the next start, the
//   server sends its tables again.
void HandleServersTablesError(const std::string& error);

}  // namespace flow
