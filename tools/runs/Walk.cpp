/*
 * Plays a dungeon frame by frame and has Watch check the hero after each frame. Watch compares the
 * position with that of the previous check, collects the extremes and the hash of the path in a
 * WalkResult, and throws as soon as a rule is broken.
 */
#include "tools/runs/Walk.h"

#include <fmt/format.h>

#include <cmath>
#include <cstring>
#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/navigation/NavData.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"
#include "tests/bots/GameDriver.h"

namespace runs {

// Cells outside the room's grid don't count as walls. Watch::Check therefore tests separately for
// positions that are in no room.
bool IsInWall(const world::Room& room, engine::Vector3 position) {
  const world::RoomGrid& grid = room.File().Grid;
  const world::Cell cell = grid.CellAt(room.WorldToLocal(position));
  return grid.Has(cell) && grid.IsWall(cell);
}

namespace {

constexpr float maxStop = 3;         // seconds
constexpr float maxDistance = 0.4f;  // metres from the navigation mesh

class Watch {
 public:
  void Check() {
    const auto& hero = app::Session<creatures::HeroBody>();
    const engine::Vector3 position = hero.Position();
    CheckForStop(position);
    CheckDistanceToMesh(hero);
    const world::Room* roomHere = app::Session<world::PlacedRooms>().GetRoom(position);
    if (!roomHere || IsInWall(*roomHere, position)) Fail("walks through a wall");
    if (hero.CurrentRoom() != room) ++result.rooms;
    room = hero.CurrentRoom();
    AddToHash(position.x);
    AddToHash(position.z);
    last = position;
  }
  const WalkResult& Result() const { return result; }

 private:
  void CheckForStop(engine::Vector3 position) {
    // Moving 1 mm or less between two checks counts as standing still; at 60 frames a second, that
    // is 6 cm/s.
    if (engine::Distance(position, last) > 0.001f) lastMove = engine::Time::Now();
    result.longestStop = std::max(result.longestStop, static_cast<float>(engine::Time::Now() - lastMove));
    if (result.longestStop > maxStop) Fail("stands still");
  }

  void CheckDistanceToMesh(const creatures::HeroBody& hero) {
    // The mesh uses the coordinates of the current room, so the hero must be in one. The point is
    // put at height 0: only the horizontal position matters.
    const engine::Vector2 local = hero.CurrentRoom()->WorldToLocal(hero.Position());
    const engine::Vector3 point{local.x, 0, local.y};
    const float distance = engine::Distance(point, creatures::NavData::Instance()->Mesh().Nearest(point));
    result.farthestOffMesh = std::max(result.farthestOffMesh, distance);
    if (distance > maxDistance) Fail(fmt::format("is {:.2f} m off the navigation mesh", distance));
  }

  [[noreturn]] void Fail(const std::string& fault) const {
    // Check updates the room and the last position after its tests, so this message names those of
    // the check before.
    throw std::runtime_error(fmt::format("the hero {} after {:.1f} s, in room {}, {}, at {:.1f} {:.1f}", fault,
                                         engine::Time::Now(), result.rooms, room ? room->Owner().Name() : "none",
                                         last.x, last.z));
  }

  void AddToHash(float value) {
    uint32_t bits;
    // Takes the exact bits, so that even a tiny rounding difference between two walks shows. As
    // the multiplier is odd, multiplying modulo 2^64 loses nothing of the earlier path.
    std::memcpy(&bits, &value, sizeof bits);
    result.pathHash = (result.pathHash ^ bits) * 1099511628211u;
  }

  WalkResult result;
  engine::Vector3 last;
  double lastMove = 0;
  const world::Room* room = nullptr;
};

}  // namespace

WalkResult Walk(int seed, int dungeon, double seconds) {
  GameDriver game({.offscreen = true, .seed = seed, .start = {.dungeon = dungeon}});
  game.CustomDungeon().monsterSignatures.clear();
  game.EnterLocation();
  Watch watch;
  for (int i = 0; i < seconds * 60; ++i) {
    game.Frame();
    watch.Check();
  }
  return watch.Result();
}

}  // namespace runs
