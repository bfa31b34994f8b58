#pragma once

namespace app {
class Game;
}

// What leads from the start of the game to a session. Each adds what it loads to the queue that is running.
namespace flow {

void TakeShippedTables();
void LoadTables();
void LoadSession();  // its scenes, then its services one by one

void MakeServices(app::Game& game);  // what a session hands out

}  // namespace flow
