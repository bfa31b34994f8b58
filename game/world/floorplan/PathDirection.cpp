#include "game/world/floorplan/PathDirection.h"

#include <algorithm>

#include "game/world/floorplan/LowestNumber.h"

namespace world {

void PathDirection::UpdateHeading(float north) {
  constexpr float southernEnd = 200, northernEnd = 4000;
  if (north < southernEnd) heading = Side::North;
  if (north > northernEnd) heading = Side::South;
}

Side PathDirection::ChooseNext(Side current, engine::Vector2 position, const std::map<int, engine::Rect>& rects) {
  // The path may have to go against its heading for a while, because other rooms are in its way. Then it gets around
  // them on the side where there are fewer.
  const bool isGoingBack = current == OppositeSide(heading);
  std::vector<Side> sides;
  if (isGoingBack) {
    sides = {SideWithFewerRooms(position, rects)};
  } else {
    sides = {heading, Side::East, Side::West};
    std::erase(sides, OppositeSide(current));  // Don't turn round. After going east, for example, don't go west.
  }
  return WithLowestNumber(sides, [&](Side) { return worldRnd.NextDouble(); });
}

// Compares the rooms to the east and to the west of a position. Only those that are further in the heading count.
Side PathDirection::SideWithFewerRooms(engine::Vector2 position, const std::map<int, engine::Rect>& rects) const {
  int west = 0, east = 0;
  for (const auto& [id, rect] : rects) {
    const bool isNorth = rect.Centre().y > position.y;
    const bool isAhead = heading == Side::North ? isNorth : !isNorth;
    if (!isAhead) continue;
    if (rect.x < position.x) ++west;
    if (rect.x > position.x) ++east;
  }
  return west > east ? Side::East : Side::West;
}

void PathDirection::SortExits(std::vector<const Door*>& exits, Side chosen) const {
  std::ranges::stable_sort(exits, {}, [&](const Door* exit) {
    if (exit->Side == chosen) return 0;
    const bool leadsBack = exit->Side == OppositeSide(heading);
    return leadsBack ? 2 : 1;
  });
}

}  // namespace world
