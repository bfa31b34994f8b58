#pragma once
#include <map>
#include <vector>

#include "engine/core/Random.h"
#include "game/world/rooms/RoomRotation.h"

namespace world {

// Decides by which side the main path of a dungeon leaves each room.
//
// In the long run, the path is heading north until it is 4000 units from the origin, then back south, then north again.
// On the way, it meanders: it leaves each room either in its heading or to the east or west.
//
// It has to stay in this strip. A hero who walks for a week would get a million units far, but beyond 100,000, floats
// are too coarse to draw a floor. South of the origin are the special rooms. To the east and west, the path only
// drifts.
class PathDirection {
 public:
  explicit PathDirection(engine::Random& worldRnd) : worldRnd(worldRnd) {}

  void UpdateHeading(float north);  // `north` is how far north of the origin the last room is

  // The path has left the last room by a door at `position`, and now goes in the direction `current`. Chooses the side
  // by which it should leave the next room. `rects` are the footprints of all rooms.
  Side ChooseNext(Side current, engine::Vector2 position, const std::map<int, engine::Rect>& rects);

  // The path takes the first of these exits. Puts one on the chosen side first, and those against the heading last.
  void SortExits(std::vector<const Door*>& exits, Side chosen) const;

 private:
  Side SideWithFewerRooms(engine::Vector2 position, const std::map<int, engine::Rect>& rects) const;

  engine::Random& worldRnd;
  Side heading = Side::North;  // or south
};

}  // namespace world
