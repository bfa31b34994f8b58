#pragma once

class GameDriver;

namespace runs {

// Does what players do once a day, besides fighting in dungeons and upgrading their hero: collects the rewards for
// quests and achievements, spins the wheel as often as it costs nothing, buys better gear in the shop, and fights in
// the arena, the portals, the maze and the tower until the hero loses or is out of tokens. Starts and ends in the Hall.
void RunErrands(GameDriver& game);

}  // namespace runs
