#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"

using config::InteractiveType;

namespace {

// A dungeon where every hole that may lead to a bonus room is there.
struct BonusRoom : Journey {
  BonusRoom() {
    OwnDungeon().Interactives = {{InteractiveType::BonusEntrance, 1.0f}};
    OwnDungeon().MonsterSignatures.clear();
  }

  template <class Condition>
  bool PlayUntil(Condition condition, double seconds) {
    for (int i = 0; i < seconds * 60 && !condition(); ++i) Frame();
    return condition();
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
  ASSERT_TRUE(PlayUntil(FindEntrance, 120));
  const world::Room* room = Hero().CurrentRoom();
  FindEntrance()->OnClick();
  ASSERT_TRUE(PlayUntil([] { return Hero().StateName() == "SpecialTransitionState"; }, 15));
  Play(0.2);
  Hero().ChangeHealth(-1e6f);
  EXPECT_TRUE(Hero().IsAlive()) << "nothing reaches him on his way down";
  TakePicture("bonus_entrance");
  ASSERT_TRUE(PlayUntil(IsInBonusRoom, 2));
  TakePicture("bonus_room");

  ASSERT_TRUE(PlayUntil([] { return !IsInBonusRoom(); }, 15));
  EXPECT_EQ(Hero().CurrentRoom(), room);
  ASSERT_TRUE(PlayUntil([&] { return Hero().CurrentRoom() != room; }, 20)) << "he walks on";
}
