#include "tools/runs/Walk.h"

#include <fmt/format.h>

#include <cmath>
#include <cstring>
#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/navigation/NavData.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"
#include "tests/support/PlayedGame.h"

namespace runs {

namespace {

constexpr float longestRest = 3, widestSlip = 0.4f;

bool IsInWall(const world::Room& room, engine::Vector3 position) {
  const world::RoomGrid& grid = room.File().Grid;
  const world::Cell cell = grid.CellAt(room.WorldToLocal(position));
  return grid.Has(cell) && grid.IsWall(cell);
}

class Watch {
 public:
  void Look() {
    const creatures::Player& hero = *app::App::Game().Player();
    const engine::Vector3 position = hero.Position();
    LookForStop(position);
    LookForSlip(hero);
    const world::Room* under = app::App::Game().Level()->GetRoom(position);
    if (!under || IsInWall(*under, position)) Fail("walks through a wall");
    if (hero.CurrentRoom() != room) ++walked.rooms;
    room = hero.CurrentRoom();
    Remember(position.x);
    Remember(position.z);
    last = position;
  }
  const Walked& Result() const { return walked; }

 private:
  void LookForStop(engine::Vector3 position) {
    if (engine::Distance(position, last) > 0.001f) lastMove = engine::Time::Now();
    walked.longestStop = std::max(walked.longestStop, static_cast<float>(engine::Time::Now() - lastMove));
    if (walked.longestStop > longestRest) Fail("stands still");
  }

  void LookForSlip(const creatures::Player& hero) {
    const engine::Vector2 local = hero.CurrentRoom()->WorldToLocal(hero.Position());
    const engine::Vector3 point{local.x, 0, local.y};
    const float off = engine::Distance(point, creatures::NavData::Instance()->Mesh().Nearest(point));
    walked.farthestOff = std::max(walked.farthestOff, off);
    if (off > widestSlip) Fail(fmt::format("is {:.2f} off the ground", off));
  }

  [[noreturn]] void Fail(const std::string& what) const {
    throw std::runtime_error(fmt::format("the hero {} after {:.1f} s, in room {}, {}, at {:.1f} {:.1f}", what,
                                         engine::Time::Now(), walked.rooms, room ? room->Owner().Name() : "none",
                                         last.x, last.z));
  }

  void Remember(float value) {
    uint32_t bits;
    std::memcpy(&bits, &value, sizeof bits);
    walked.way = (walked.way ^ bits) * 1099511628211u;
  }

  Walked walked;
  engine::Vector3 last;
  double lastMove = 0;
  const world::Room* room = nullptr;
};

}  // namespace

Walked Walk(int seed, int dungeon, double seconds) {
  PlayedGame game({.offscreen = true, .seed = seed, .start = {.dungeon = dungeon}});
  game.OwnDungeon().MonsterSignatures.clear();
  game.EnterLocation();
  Watch watch;
  for (int i = 0; i < seconds * 60; ++i) {
    game.Frame();
    watch.Look();
  }
  return watch.Result();
}

}  // namespace runs
