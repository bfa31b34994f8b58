/*
 * Sends a hero through a generated dungeon and checks which rooms, items and doors exist around
 * him. Dungeon assembles a game from test pools and starts a Run in it. WalkOn() moves the hero
 * into the next room of the main path, upon which the Run adds a room ahead and gives back the one
 * behind, while Seconds() lets the delayed items appear. The tests then compare room ids, the
 * numbers of objects taken from the pools, and the positions of chests.
 */
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/run/Run.h"

#include <gtest/gtest.h>

#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/assets/Templates.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/run/WorldGenerator.h"
#include "game/world/rooms/ExitDoor.h"
#include "tests/support/TestPools.h"
#include "tests/support/TestSession.h"
#include "tests/support/TestWorld.h"

using run::Run;
using world::ItemType;
using world::PlacedRooms;
using world::Room;

namespace {

// A dungeon with the rooms of TestRoomsPool, each with a barrel and four places for chests. That is more than a room
// gets at once, so some items appear later. The hero goes from exit to exit.
class Dungeon : public TestWorld {
 public:
  Dungeon() {
    RegisterComponents();
    auto location = std::make_shared<config::Location>();
    location->interactives[config::InteractiveType::Chest] = 0.5f;  // at each place; otherwise there is an obstacle
    game.SetLocation(location);
    StartTestSession(game);
    // The fixed seed gives each Dungeon the same random numbers. ItemsDontDependOnTheHerosSpeed
    // needs this, because it compares two of them.
    game.Seed(1);
    game.services.AddUnowned<creatures::HeroBody>(hero);
    game.services.AddUnowned(run);
    // These come before the barrel, so the first item of a room is at a place for a chest.
    // RoomsWithoutPacksOfMonstersHaveNoChests looks at items[0] for that reason.
    for (const float x : {1, 2, 3, 4})
      rooms.placeholders.push_back({.position = {x, 0, 3}, .itemType = ItemType::Interactive});
    rooms.placeholders.push_back({.position = {-3, 0, 3}, .itemType = ItemType::Destructible});
    run.Owner().Add<run::WorldGenerator>();
    // Init() comes last, when the location, the seed, the services, the placeholders and the
    // generator are in place.
    run.Init({game, templates, tables, gates, sound, rooms, items});
  }

  const world::PlacedRooms& PlacedRooms() const { return app::Session<world::PlacedRooms>(); }

  // The position alone doesn't change the room. FindCurrentRoom() derives it from the position,
  // and this is what counts as walking, unlike the direct SetCurrentRoom() in
  // PortalsDontAdvanceTheMainPath.
  void WalkOn() {
    Room* next = PlacedRooms().GetNextMainRoom(*hero.CurrentRoom());
    hero.Owner().SetPosition(next->HeroSpawn().Position());
    hero.FindCurrentRoom();
  }

  // Positions of the items that the hero can use.
  std::string Chests() const {
    // The result is plain text with one decimal, in the order of the path, so two dungeons can be
    // compared as strings and a failure shows the difference.
    std::string positions;
    for (auto& node : PlacedRooms().mainPath) {
      for (auto* chest : node->Room()->InteractiveItems())
        positions += fmt::format("{:.1f} {:.1f}, ", chest->Position().x, chest->Position().z);
    }
    return positions;
  }

  // The order of the members matters: templates is built from assets, and the components are added
  // to the world of the base class, which exists before the members.
  engine::Assets assets{{engine::ContentFolder()}};
  assets::Templates templates{assets};
  config::Tables tables;
  app::Gates gates;
  presentation::SoundHandler sound;
  app::Game& game = Add("Game").Add<app::Game>();
  TestRoomsPool& rooms = Add("Rooms").Add<TestRoomsPool>();
  TestItemsPool& items = Add("Items").Add<TestItemsPool>();
  creatures::HeroBody& hero = Add("Hero").Add<creatures::HeroBody>();
  Run& run = Add("Run").Add<Run>();
};

std::string Ids(const PlacedRooms& rooms) {
  std::string ids;
  for (auto& room : rooms.mainPath) ids += std::to_string(room->id) + " ";
  return ids;
}

}  // namespace

TEST(RunTest, RunKeepsOneRoomBehindTheHeroAndOneAhead) {
  Dungeon dungeon;
  EXPECT_EQ(Ids(dungeon.PlacedRooms()), "0 100 200 ");
  EXPECT_EQ(dungeon.hero.CurrentRoom(), dungeon.PlacedRooms().mainPath[1].Room());
  EXPECT_EQ(dungeon.PlacedRooms().bossRoom->Room()->Position(), (engine::Vector3{0, 0, -100}));

  dungeon.WalkOn();
  EXPECT_EQ(Ids(dungeon.PlacedRooms()), "100 200 300 ");
  // Room 0 is gone, so room 100 must not keep a link to it.
  EXPECT_EQ(dungeon.PlacedRooms().mainPath[0].toPrevMainRoom.to, nullptr);
}

TEST(RunTest, RoomsAndItemsBehindTheHeroAreReleased) {
  Dungeon dungeon;
  for (int i = 0; i < 200; ++i) {
    dungeon.WalkOn();
    // Some items appear later, so the count below is complete only after a while.
    dungeon.Seconds(1);

    int roomCount = 1;  // the boss room
    for (auto& room : dungeon.PlacedRooms().mainPath) roomCount += 1 + static_cast<int>(room->AllBranches().size());
    ASSERT_EQ(dungeon.rooms.roomsOut, roomCount);
    // Each of these rooms has four items at the places for chests, whether chest or obstacle, and
    // one barrel. Rooms on branches count in roomsOut but must not add items.
    ASSERT_EQ(dungeon.items.itemsOut, 5 * 4);  // three rooms on the main path, and the boss room
  }
  dungeon.run.ReleaseRooms();
  EXPECT_EQ(dungeon.rooms.roomsOut, 1);
}

TEST(RunTest, ExitsLeadTheHeroFromRoomToRoom) {
  Dungeon dungeon;
  for (int i = 0; i < 20; ++i) {
    const Room& room = *dungeon.hero.CurrentRoom();
    const Room& next = *dungeon.PlacedRooms().GetNextMainRoom(room);
    // The door stands on the border, so its position belongs to both rooms and the lookup has to
    // prefer one of them.
    const engine::Vector2 exit = dungeon.run.DoorAhead()->Position2D();
    EXPECT_TRUE(room.Contains(exit));
    EXPECT_TRUE(next.Contains(exit));
    EXPECT_EQ(dungeon.PlacedRooms().GetRoom({exit.x, 0, exit.y}), &next);  // the later one of the two
    dungeon.WalkOn();
  }
}

TEST(RunTest, PortalsDontAdvanceTheMainPath) {
  Dungeon dungeon;
  // The hero is put into the room directly, as by a portal. The main path must keep its three
  // rooms, although he ends up in the last of them.
  dungeon.hero.SetCurrentRoom(dungeon.PlacedRooms().bossRoom->Room());
  EXPECT_EQ(dungeon.run.DoorAhead(), nullptr);
  dungeon.hero.SetCurrentRoom(dungeon.PlacedRooms().mainPath[2].Room());  // on foot, this step would count
  EXPECT_EQ(Ids(dungeon.PlacedRooms()), "0 100 200 ");
  EXPECT_NE(dungeon.run.DoorAhead(), nullptr);
}

TEST(RunTest, ItemsDontDependOnTheHerosSpeed) {
  std::string slow, quick;
  for (std::string* chests : {&slow, &quick}) {
    Dungeon dungeon;
    for (int i = 0; i < 12; ++i) {
      dungeon.WalkOn();
      // The slow hero sees the delayed items appear in each room, while the quick one is gone
      // before that. The two seconds after the loop let the quick one's rooms catch up.
      if (chests == &slow) dungeon.Seconds(2);
    }
    dungeon.Seconds(2);
    *chests = dungeon.Chests();
  }
  EXPECT_EQ(slow, quick);
  // Two dungeons without chests would be equal, too.
  EXPECT_NE(slow, "");
}

// The hero starts in the second room, and monsters appear from the third on. The boss is alone.
TEST(RunTest, RoomsWithoutPacksOfMonstersHaveNoChests) {
  Dungeon dungeon;
  dungeon.Seconds(1);
  for (const Room* room : {dungeon.PlacedRooms().mainPath[0].Room(), dungeon.PlacedRooms().mainPath[1].Room(),
                           dungeon.PlacedRooms().bossRoom->Room()}) {
    EXPECT_EQ(room->items[0].itemType, ItemType::Obstacle) << "instead of the chest";
    EXPECT_TRUE(room->items[0].spawnedItem);
  }
}
