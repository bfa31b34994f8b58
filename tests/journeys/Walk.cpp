#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/Journey.h"

namespace {

const world::Room* HeroRoom() {
  return app::Session<creatures::HeroBody>().CurrentRoom();
}

struct Walk : Journey {
  Walk() { CustomDungeon().monsterSignatures.clear(); }

  // Returns whether the hero has reached another room in time.
  bool PlayToTheNextRoom(double seconds) {
    const world::Room* room = HeroRoom();
    for (int i = 0; i < seconds * 60 && HeroRoom() == room; ++i) Frame();
    return HeroRoom() != room;
  }
};

}  // namespace

TEST_F(Walk, HeroWalksThroughFiveRoomsInAMinute) {
  WaitForState("GameState", 10);
  for (int room = 1; room <= 5; ++room) {
    ASSERT_TRUE(PlayToTheNextRoom(12)) << "The hero is stuck in " << HeroRoom()->Owner().Name();
    Play(1.5);
    EXPECT_EQ(app::Session<creatures::Companion>().CurrentRoom(), HeroRoom())
        << "the companion only breaks barrels in its own room";
    TakeScreenshot("walk" + std::to_string(room));
  }
}

// The camera follows the hero, so the whole picture would stop with them.
TEST_F(Walk, HeroKeepsMovingThroughADoor) {
  WaitForState("GameState", 10);
  const world::Room* room = HeroRoom();
  engine::Vector3 last;
  for (int i = 0; i < 12 * 60 && HeroRoom() == room; ++i) {
    last = Fighter().Position();
    Frame();
  }
  ASSERT_NE(HeroRoom(), room);
  auto& hero = Fighter();
  const float normalStep = hero.Stats().MovementSpeed() / 60;
  EXPECT_GT(engine::Distance(hero.Position(), last), normalStep / 2);
}

// Fights, doors and items that the companion breaks may allocate, so this waits for a whole second without them.
TEST_F(Walk, WalkingAllocatesNothing) {
  WaitForState("GameState", 10);
  int frames = 0;
  for (int i = 0; i < 30 * 60 && frames < 60; ++i) {
    const long before = Allocations();
    Frame();
    frames = Allocations() == before ? frames + 1 : 0;
  }
  EXPECT_EQ(frames, 60);
}
