#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"

using config::InteractiveType;

namespace {

// A dungeon that has every possible entrance to a bonus room.
struct BonusRoom : Journey {
  BonusRoom() {
    OwnDungeon().Interactives = {{InteractiveType::BonusEntrance, 1.0f}};
    OwnDungeon().MonsterSignatures.clear();
  }

  static creatures::Player& Hero() { return *app::App::Game().Player(); }
  static bool IsInBonusRoom() { return Hero().CurrentRoom()->Type() == world::RoomTypes::Bonus; }
  static world::InteractiveRoomItem* FindEntrance() {
    for (auto* item : Hero().CurrentRoom()->InteractiveItems()) {
      if (item->Kind() == InteractiveType::BonusEntrance) return item;
    }
    return nullptr;
  }
};

}  // namespace

TEST_F(BonusRoom, LiesBelowAHoleInTheFloor) {
  WaitForState("GameState", 10);
  PlayUntil("hole", 120, FindEntrance);
  const world::Room* room = Hero().CurrentRoom();
  FindEntrance()->OnClick();
  PlayUntil("fall into the hole", 15, [] { return Hero().StateName() == "SpecialTransitionState"; });
  Play(0.2);
  Hero().ChangeHealth(-1e6f);
  EXPECT_TRUE(Hero().IsAlive()) << "nothing can hit a falling hero";
  TakePicture("bonus_entrance");
  PlayUntil("bonus room", 2, IsInBonusRoom);
  TakePicture("bonus_room");

  PlayUntil("way back", 15, [] { return !IsInBonusRoom(); });
  EXPECT_EQ(Hero().CurrentRoom(), room);
  PlayUntil("next room", 20, [&] { return Hero().CurrentRoom() != room; });
}

TEST_F(BonusRoom, ThePortalWaitsUntilHeHasClimbedOut) {
  OwnDungeon().ScrollsAmount = 0;
  WaitForState("GameState", 10);
  PlayUntil("hole", 120, FindEntrance);
  FindEntrance()->OnClick();
  PlayUntil("bonus room", 15, IsInBonusRoom);
  PlayUntil("way back", 15, [] { return !IsInBonusRoom(); });
  Press(engine::Key::E);
  PlayUntil("landing", 2, [] { return Hero().TakesOrders(); });
  Press(engine::Key::E);
  EXPECT_EQ(Hero().StateName(), "PortalState");
}
