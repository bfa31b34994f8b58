/*
 * Sends the hero through a hole in the floor into a bonus room and back again, with and without
 * monsters around. The fixture's constructor prepares the dungeon, and tests that need monsters
 * put them back before they wait for the run. From there the path is the same: play until the
 * current room has an entrance, click it, fall in BonusHopState, arrive in the bonus room, and
 * return to the old room. The return has two steps, since the room changes before the hero has
 * landed and accepts input. The helpers ask for the hero's current room at each call, so their
 * answers change along the way.
 */
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"

using config::InteractiveType;

namespace {

// A dungeon that has every possible entrance to a bonus room.
struct BonusRoom : Journey {
  BonusRoom() {
    CustomDungeon().interactives = {{InteractiveType::BonusEntrance, 1.0f}};
    CustomDungeon().monsterSignatures.clear();
  }

  // The conditions of PlayUntil call this again and again. If the run ends meanwhile, the
  // exception names the reason, where a null room would crash the test.
  static world::Room& HeroRoom() {
    world::Room* room = Fighter().CurrentRoom();
    if (!room) throw std::runtime_error("The hero isn't in the dungeon any more");
    return *room;
  }
  static bool IsInBonusRoom() { return HeroRoom().Type() == world::RoomTypes::Bonus; }
  static void KillMonsters() {
    for (creatures::BaseMonster* monster : creatures::MonstersIn(HeroRoom()).All()) monster->ChangeHealth(-1e6f);
    Hero().UpdateLastSeenLevel();  // otherwise, a popup could pause the game
  }
  // Null means that the room has no hole, so the function itself can serve as a condition for
  // PlayUntil.
  static world::InteractiveRoomItem* FindEntrance() {
    for (auto* item : HeroRoom().InteractiveItems()) {
      if (item->Kind() == InteractiveType::BonusEntrance) return item;
    }
    return nullptr;
  }
};

}  // namespace

TEST_F(BonusRoom, HoleInTheFloorLeadsToABonusRoomAndBack) {
  WaitForState("GameState", 10);
  PlayUntil("hole", 120, FindEntrance);
  // Kept to prove that the hero comes back to this very room, and later that they move on to
  // another.
  const world::Room* room = Fighter().CurrentRoom();
  FindEntrance()->OnClick();
  PlayUntil("fall into the hole", 15, [] { return Fighter().StateName() == "BonusHopState"; });
  const engine::Vector3 start = Fighter().Position();
  Play(0.2);
  Fighter().ChangeHealth(-1e6f);
  EXPECT_TRUE(Fighter().IsAlive()) << "nothing can hit a falling hero";
  TakeScreenshots("bonus_entrance");
  PlayUntil("bonus room", 2, IsInBonusRoom);
  TakeScreenshots("bonus_room");

  PlayUntil("return from the bonus room", 15, [] { return !IsInBonusRoom(); });
  EXPECT_EQ(Fighter().CurrentRoom(), room);
  PlayUntil("landing", 2, [] { return Fighter().AcceptsInput(); });
  EXPECT_LT(engine::Distance(Fighter().Position(), start), 0.5f);
  PlayUntil("next room", 20, [&] { return Fighter().CurrentRoom() != room; });
}

TEST_F(BonusRoom, HeroOnlyLeavesOnceAllMonstersAreDead) {
  // Undoes the clearing in the constructor with the monsters of dungeon 0.
  CustomDungeon().monsterSignatures = app::App::Service<config::Tables>().dungeons.At(0).monsterSignatures;
  WaitForState("GameState", 10);
  PlayUntil("hole", 120, [] {
    // Monsters are killed at each check, so that no fight keeps the hero from reaching a room with
    // a hole.
    KillMonsters();
    return FindEntrance();
  });
  FindEntrance()->OnClick();
  PlayUntil("bonus room", 15, IsInBonusRoom);
  // While the monsters live, the hero has to stay. The return is expected only after the kill
  // below.
  Play(3);
  EXPECT_TRUE(IsInBonusRoom());
  KillMonsters();
  PlayUntil("return from the bonus room", 15, [] { return !IsInBonusRoom(); });
}

// Otherwise, a click on the hole would seem to do nothing until the fight is over.
TEST_F(BonusRoom, HeroLeavesAFightForAHoleBesideThem) {
  CustomDungeon().monsterSignatures = app::App::Service<config::Tables>().dungeons.At(0).monsterSignatures;
  WaitForState("GameState", 10);
  PlayUntil("fight in a room with a hole", 120, [] { return FindEntrance() && Fighter().IsAttacking(); });
  // Two units away, the hole is close enough to be reached within the short limit below.
  FindEntrance()->Owner().SetPosition(Fighter().Position() + engine::Vector3{2, 0, 0});
  FindEntrance()->OnClick();
  PlayUntil("fall into the hole", 3, [] { return Fighter().StateName() == "BonusHopState"; });
  // Monsters that are still alive prove that the hero left the fight and didn't just win it first.
  EXPECT_FALSE(creatures::MonstersIn(HeroRoom()).IsEmpty());
}

// The usual jump can be too short for such a hole.
TEST_F(BonusRoom, HeroJumpsIntoAHoleInACorner) {
  WaitForState("GameState", 10);
  PlayUntil("hole", 120, FindEntrance);
  world::InteractiveRoomItem& hole = *FindEntrance();
  // Points from the room's position to the hole. With the room at (0, 0, 0) and the hole at (3, 0,
  // 0) this is (1, 0, 0), and the hole moves to (7, 0, 0).
  const engine::Vector3 outwards = engine::Normalized(hole.Position() - Fighter().CurrentRoom()->Position());
  hole.Owner().SetPosition(hole.Position() + outwards * 4);
  hole.OnClick();
  PlayUntil("bonus room", 15, IsInBonusRoom);
}

TEST_F(BonusRoom, PortalOpensAfterTheHeroHasClimbedOut) {
  CustomDungeon().scrollsAmount = 0;  // the portal is open from the start
  WaitForState("GameState", 10);
  PlayUntil("hole", 120, FindEntrance);
  FindEntrance()->OnClick();
  PlayUntil("bonus room", 15, IsInBonusRoom);
  PlayUntil("return from the bonus room", 15, [] { return !IsInBonusRoom(); });
  for (const engine::Key key : {engine::Key::Digit1, engine::Key::E}) {
    // Replaces the last message, so that the second key can't pass on the text that the first one
    // caused.
    Gui().Notify("", "");
    Press(key);  // too early, but it must not block the next press
    EXPECT_EQ(engine::FindShown("Notification/Content/Text")->Need<engine::Label>().Text(), "One moment");
  }
  PlayUntil("landing", 2, [] { return Fighter().AcceptsInput(); });
  Press(engine::Key::E);
  EXPECT_EQ(Fighter().StateName(), "PortalState");
}
