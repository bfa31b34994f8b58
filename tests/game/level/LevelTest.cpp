/*
 * Runs a whole level without a player: the hero is put from room to room while the level creates
 * rooms ahead and returns those behind to their pools. The fixture builds a seeded session with
 * test pools that count what is handed out. The tests then look at the rooms on the main path, the
 * doors between them and the items in them. Items appear over time, so a test lets some seconds
 * pass before it looks at them.
 */
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/level/Level.h"

#include <gtest/gtest.h>

#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/level/WorldGenerator.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/world/rooms/ExitDoor.h"
#include "tests/support/TestPools.h"
#include "tests/support/TestSession.h"
#include "tests/support/TestWorld.h"

using level::Level;
using world::Floor;
using world::ItemType;
using world::Room;

namespace {

// A dungeon with the rooms of TestRoomsPool, each with a barrel and four places for chests. That is more than a room
// gets at once, so some items appear later. The hero goes from exit to exit.
class Dungeon : public TestWorld {
 public:
  // The order matters. The location is chosen before the session starts, and the seed and the
  // placeholders are set before Init, because the first rooms exist as soon as the constructor is
  // done.
  Dungeon() {
    RegisterComponents();
    auto location = std::make_shared<config::DungeonLocation>();
    location->Interactives[config::InteractiveType::Chest] = 0.5f;  // at each place; otherwise there is an obstacle
    game.CustomLocation = location;
    StartTestSession(game);
    game.Seed(1);
    game.Services.AddUnowned<creatures::Player>(hero);
    game.Services.AddUnowned(level);
    // Four places for chests and one for a barrel make five items per room, a number the tests
    // rely on.
    for (const float x : {1, 2, 3, 4})
      rooms.placeholders.push_back({.position = {x, 0, 3}, .itemType = ItemType::Interactive});
    rooms.placeholders.push_back({.position = {-3, 0, 3}, .itemType = ItemType::Destructible});
    level.Owner().Add<level::WorldGenerator>();
    level.Init({game, resources, stuff, gates, sound, rooms, items});
  }

  const world::Floor& Floor() const { return app::Session<world::Floor>(); }

  // Puts the hero at the spawn point of the next main room and has the room looked up from the
  // position, which is what counts as a step on foot. The current room must have a successor.
  void WalkOn() {
    Room* next = Floor().GetNextMainRoom(*hero.CurrentRoom());
    hero.Owner().SetPosition(next->PlayerSpawn().Position());
    hero.FindCurrentRoom();
  }

  // Positions of the items that the hero can use.
  std::string Chests() const {
    std::string positions;
    for (auto& info : Floor().MainPath) {
      for (auto* chest : info->Room()->InteractiveItems())
        positions += fmt::format("{:.1f} {:.1f}, ", chest->Position().x, chest->Position().z);
    }
    return positions;
  }

  // Members are initialised in this order, so the assets must come before the resources that use
  // them. The references point to components in the world, which is the base class and therefore
  // ready before them.
  engine::Assets assets{{engine::ContentFolder()}};
  assets::ResourceManager resources{assets};
  config::StuffTables stuff;
  app::Gates gates;
  presentation::SoundHandler sound;
  app::Game& game = Add("Game").Add<app::Game>();
  TestRoomsPool& rooms = Add("Rooms").Add<TestRoomsPool>();
  TestItemsPool& items = Add("Items").Add<TestItemsPool>();
  creatures::Player& hero = Add("Hero").Add<creatures::Player>();
  Level& level = Add("Level").Add<Level>();
};

// Lists the main path from back to front, so a test sees which rooms are kept and in which order.
std::string Ids(const Floor& floor) {
  std::string ids;
  for (auto& room : floor.MainPath) ids += std::to_string(room->ID) + " ";
  return ids;
}

}  // namespace

TEST(LevelTest, LevelKeepsOneRoomBehindTheHeroAndOneAhead) {
  Dungeon dungeon;
  // The hero starts in the middle room, 100. One step releases room 0 and adds 300, and the hero
  // is in the middle again.
  EXPECT_EQ(Ids(dungeon.Floor()), "0 100 200 ");
  EXPECT_EQ(dungeon.hero.CurrentRoom(), dungeon.Floor().MainPath[1].Room());
  EXPECT_EQ(dungeon.Floor().BossRoom->Room()->Position(), (engine::Vector3{0, 0, -100}));

  dungeon.WalkOn();
  EXPECT_EQ(Ids(dungeon.Floor()), "100 200 300 ");
  // The room before it has been released, so the link back must be cleared as well.
  EXPECT_EQ(dungeon.Floor().MainPath[0].ToPrevMainRoom.To, nullptr);
}

TEST(LevelTest, RoomsAndItemsBehindTheHeroAreReleased) {
  Dungeon dungeon;
  for (int i = 0; i < 200; ++i) {
    dungeon.WalkOn();
    // Gives the delayed items time to appear. Without it the count below would come too early.
    dungeon.Seconds(1);

    int roomCount = 1;  // the boss room
    // Side branches belong to their main room and have to be returned together with it. They add
    // to the rooms but not to the items.
    for (auto& room : dungeon.Floor().MainPath) roomCount += 1 + static_cast<int>(room->AllBranches().size());
    ASSERT_EQ(dungeon.rooms.roomsOut, roomCount);
    ASSERT_EQ(dungeon.items.itemsOut, 5 * 4);  // three rooms on the main path, and the boss room
  }
  dungeon.level.ReleaseRooms();
  // ReleaseRooms leaves one room out.
  EXPECT_EQ(dungeon.rooms.roomsOut, 1);
}

TEST(LevelTest, ExitsLeadTheHeroFromRoomToRoom) {
  Dungeon dungeon;
  for (int i = 0; i < 20; ++i) {
    const Room& room = *dungeon.hero.CurrentRoom();
    const Room& next = *dungeon.Floor().GetNextMainRoom(room);
    // The door lies on the border that both rooms share, so both contain it. The lookup has to
    // settle on the next room there, or a hero in the doorway would still count as being in the
    // old one.
    const engine::Vector2 exit = dungeon.level.DoorAhead()->Position2D();
    EXPECT_TRUE(room.Contains(exit));
    EXPECT_TRUE(next.Contains(exit));
    EXPECT_EQ(dungeon.Floor().GetRoom({exit.x, 0, exit.y}), &next);  // the later one of the two
    dungeon.WalkOn();
  }
}

TEST(LevelTest, PortalsDontAdvanceTheLevel) {
  Dungeon dungeon;
  // Sets the room directly, as opposed to WalkOn. The boss room has no door ahead.
  dungeon.hero.SetCurrentRoom(dungeon.Floor().BossRoom->Room());
  EXPECT_EQ(dungeon.level.DoorAhead(), nullptr);
  dungeon.hero.SetCurrentRoom(dungeon.Floor().MainPath[2].Room());  // on foot, this step would count
  // The hero is now in the last room of the path, yet no room was added or released.
  EXPECT_EQ(Ids(dungeon.Floor()), "0 100 200 ");
  EXPECT_NE(dungeon.level.DoorAhead(), nullptr);
}

TEST(LevelTest, ItemsDontDependOnTheHerosSpeed) {
  std::string slow, quick;
  // Each run builds a new dungeon with the same seed. The slow hero lets items appear in every
  // room, while the quick one leaves before they do. If the choice between chest and obstacle were
  // drawn when an item appears, the two runs would differ.
  for (std::string* chests : {&slow, &quick}) {
    Dungeon dungeon;
    for (int i = 0; i < 12; ++i) {
      dungeon.WalkOn();
      if (chests == &slow) dungeon.Seconds(2);
    }
    // Lets the items still pending in the last rooms appear in both runs before they are compared.
    dungeon.Seconds(2);
    *chests = dungeon.Chests();
  }
  EXPECT_EQ(slow, quick);
  // Two runs without chests would be equal too and prove nothing.
  EXPECT_NE(slow, "");
}

// The hero starts in the second room, and monsters appear from the third on. The boss is alone.
TEST(LevelTest, RoomsWithoutPacksOfMonstersHaveNoChests) {
  Dungeon dungeon;
  dungeon.Seconds(1);
  for (const Room* room :
       {dungeon.Floor().MainPath[0].Room(), dungeon.Floor().MainPath[1].Room(), dungeon.Floor().BossRoom->Room()}) {
    // The first item stands at the first placeholder, which is a place for a chest.
    EXPECT_EQ(room->items[0].itemType, ItemType::Obstacle) << "instead of the chest";
    EXPECT_TRUE(room->items[0].SpawnedItem);
  }
}
