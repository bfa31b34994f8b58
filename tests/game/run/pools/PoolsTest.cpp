/*
 * Checks the pools that create rooms, items and monsters ahead of a run and hand them out again
 * later. A test first describes its content with the Add methods, which write files and collect
 * lines of addresses. ProvideContent() then turns these into assets, and Load() runs the routine
 * of a pool through the loading queue until it finishes or fails. After that, the tests count the
 * children of the pools by name, and take and return objects to see which are reused. The order is
 * fixed: content added after ProvideContent() isn't in the list of addresses.
 */
#include <fstream>

#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/assets/Templates.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/loading/LoadingQueue.h"
#include "game/run/pools/MonsterPool.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/run/pools/RoomPool.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestSession.h"
#include "tests/support/TestWorld.h"

using config::Theme;
using world::ItemType;
using world::Room;
using world::RoomItem;
using world::RoomTypes;

namespace {

// The game's own items in rooms made by the test.
struct PoolsTest : testing::Test {
  // This is the content that the tests have in common. Each of them may add more before it calls
  // ProvideContent().
  PoolsTest() {
    RegisterComponents();
    StartTestSession(world.Add("Game").Add<app::Game>());
    AddRoom("mineshaft_room_end_MIN", RoomTypes::Common);
    AddRoom("mineshaft_room_boss", RoomTypes::Boss);
    AddItems("interactive", {"common/interactive/chest", "common/interactive/obelisk"});
    AddItems("destructible", {"mineshaft/destructible/barrel", "mineshaft/destructible/crate"});
    AddItems("obstacle", {"mineshaft/obstacle/crystal", "mineshaft/obstacle/cart"});
    AddItems("nonobstacle", {"mineshaft/nonobstacle/rocks"});
    AddItems("fullobstacle", {"common/fullobstacle/pillar"});
  }

  // All rooms have the same small outline and differ in name, type and placeholders. The label
  // names the theme, so a load for another theme finds none of them.
  void AddRoom(const std::string& name, RoomTypes type, std::vector<world::RoomItemPlaceholder> items = {}) {
    const auto room = RoomFromText(name, {"#00#", "#00#", "####"}, type);
    room->Items = std::move(items);
    world::WriteRoomFile(*room, content.path / "rooms" / (name + ".room"));
    addresses += fmt::format("Rooms/{0}.prefab rooms/{0} mineshaft_room_prefabs\n", name);
  }
  // No file is written here. The name serves as the address, and the path leads to a template in
  // the game's own content folder. Items from the common folder get the label of the mineshaft,
  // too, because the label decides where they are found.
  void AddItems(const std::string& type, const std::vector<std::string>& names) {
    for (const std::string& name : names)
      addresses += fmt::format("{0} prefabs/levels/items/{0} mineshaft_{1}_item_prefabs\n", name, type);
  }

  // Each monster is a bare goblin, whatever its name. With an empty label it can be found only by
  // its address, as a boss is.
  void AddMonster(const std::string& name, const std::string& label) {
    std::filesystem::create_directories(content.path / "templates");
    std::ofstream(content.path / "templates" / (name + ".xml"))
        << "<object><BaseMonster monsterClass=\"Goblin\"/></object>";
    addresses += fmt::format("Monsters/{0} {0} {1}\n", name, label);
  }

  // The folder of the game stays in the list because the items come from there; the test's folder
  // adds the rooms, the monsters and the addresses.
  void ProvideContent() {
    std::ofstream(content.path / "addresses.txt") << addresses;
    assets = std::make_unique<engine::Assets>(std::vector{engine::ContentFolder(), content.path});
    assets->AddFormat("rooms", ".room", world::ReadRoomTemplate);
    app::App::Services().Make<assets::Templates>(*assets);
  }

  // These return whether it succeeded.
  bool Load(std::function<engine::Routine()> fill) {
    // The queue is shared by the whole process. The connection is local because its callback
    // refers to hasFailed, which ends with this call.
    loading::LoadingQueue& queue = loading::LoadingQueue::Instance();
    bool hasFailed = false;
    const auto connection = queue.onFailed.Connect([&](const std::string&) { hasFailed = true; });
    queue.Add(1, "", std::move(fill));
    queue.Start();
    // A load takes several frames. The limit turns one that never ends into a failed test instead
    // of a hanging one.
    for (int i = 0; i < 300 && queue.IsLoading(); ++i) world.Frames();
    EXPECT_FALSE(queue.IsLoading()) << "loading must finish or fail";
    return !hasFailed;
  }
  bool LoadRooms(Theme theme = Theme::Mineshaft) {
    return Load([&] { return rooms.Load(theme, false); });
  }
  bool LoadMonsters(std::vector<config::MonsterSignature> kinds) {
    return Load([&] { return monsters.Load(kinds, {{config::MonsterType::Melee, 5}}); });
  }

  // Declared first and thus destroyed last, so the folder outlives the assets that read from it.
  const TempFolder content;
  std::string addresses;  // a line for each template: its address, its path and a label to find it by
  TestWorld world;
  std::unique_ptr<engine::Assets> assets;
  run::RoomPool& rooms = world.Add("Location").Add<run::RoomPool>();
  // All three pools sit on the same object, so their children are side by side and CountChildren()
  // tells them apart only by name.
  run::RoomItemPool& items = rooms.Owner().Add<run::RoomItemPool>();
  run::MonsterPool& monsters = rooms.Owner().Add<run::MonsterPool>();
};

int CountChildren(const engine::Component& pool, std::string_view name) {
  return static_cast<int>(std::ranges::count(pool.Owner().Children(), name, [](auto& child) { return child->Name(); }));
}

}  // namespace

TEST_F(PoolsTest, RoomsAreCreatedAheadAndReused) {
  AddRoom("mineshaft_room_tee", RoomTypes::Common);
  AddRoom("mineshaft_room_MIN_tee", RoomTypes::Common);
  AddRoom("mineshaft_room_bonus", RoomTypes::Bonus);
  ProvideContent();
  ASSERT_TRUE(LoadRooms());
  // The smallest branch is used most often. Other rooms with MIN in their name may appear twice in a row.
  EXPECT_EQ(CountChildren(rooms, "mineshaft_room_end_MIN"), 8);
  EXPECT_EQ(CountChildren(rooms, "mineshaft_room_MIN_tee"), 2);
  EXPECT_EQ(CountChildren(rooms, "mineshaft_room_tee"), 1);
  EXPECT_EQ(CountChildren(rooms, "mineshaft_room_boss"), 1);
  EXPECT_EQ(CountChildren(rooms, "mineshaft_room_bonus"), 3) << "they take turns";
  EXPECT_EQ(rooms.CommonRooms().size(), 3u);
  EXPECT_EQ(rooms.MinimalRoom()->Name, "mineshaft_room_end_MIN");

  Room& tee = rooms.GetRoom("mineshaft_room_tee");
  EXPECT_TRUE(tee.Owner().Active());
  // Just one room of this name was created ahead, so the second request has to make another.
  Room& second = rooms.GetRoom("mineshaft_room_tee");
  EXPECT_NE(&tee, &second);
  rooms.PutRoom(tee);
  EXPECT_FALSE(tee.Owner().Active());
  // The returned room is preferred to a new one, which the comparison of addresses proves.
  EXPECT_EQ(&rooms.GetRoom("mineshaft_room_tee"), &tee);
  EXPECT_THROW(rooms.GetRoom("mineshaft_room_boss"), std::out_of_range) << "special rooms are found by their type";

  Room& boss = rooms.GetRoom(RoomTypes::Boss);
  Room& maze = rooms.GetRoom(RoomTypes::Maze);
  EXPECT_NE(&boss, &maze) << "the maze uses the boss room as well";
  // Both rooms come from the same template, but each has to be found under its own type after it
  // was returned.
  rooms.PutRoom(maze);
  rooms.PutRoom(boss);
  EXPECT_EQ(&rooms.GetRoom(RoomTypes::Boss), &boss);
  EXPECT_EQ(&rooms.GetRoom(RoomTypes::Maze), &maze);
}

TEST_F(PoolsTest, ItemPoolMatchesTheThreeFullestRooms) {
  const world::RoomItemPlaceholder barrel{.size = {1, 1}, .itemType = ItemType::Destructible};
  const world::RoomItemPlaceholder cart{.size = {1.75f, 2.25f}, .itemType = ItemType::Obstacle};
  AddRoom("mineshaft_room_tee", RoomTypes::Common, {barrel, barrel, barrel, barrel});
  AddRoom("mineshaft_room_corner", RoomTypes::Common, {barrel, cart});
  AddRoom("mineshaft_room_cross", RoomTypes::Common, {barrel, barrel, barrel});
  AddRoom("mineshaft_room_straight", RoomTypes::Common, {barrel, barrel});
  ProvideContent();
  ASSERT_TRUE(LoadRooms());
  ASSERT_TRUE(Load([&] { return items.Load(); }));
  // The corner room has the fourth largest number of barrels, one, so it doesn't count. The other
  // rooms need 9 destructible items, which two templates share in turn: 5 and 4.
  EXPECT_EQ(CountChildren(items, "Barrel"), 5) << "of 4 + 3 + 2";
  EXPECT_EQ(CountChildren(items, "Crate"), 4) << "alternating with the barrels";
  // The fullest rooms are determined for each kind of slot separately. For this size it is the
  // corner room, although it has the fewest barrels.
  EXPECT_EQ(CountChildren(items, "Cart"), 1);
  EXPECT_EQ(CountChildren(items, "Crystal"), 0) << "no room has a slot of that size";

  RoomItem& first = *items.GetItem(ItemType::Destructible, {3, 3});
  EXPECT_EQ(first.Owner().Name(), "Barrel") << "falls back to the standard size";
  // Available means that the item is in use in a room, not that it is free in the pool: it is true
  // after GetItem() and false after PutItem().
  EXPECT_TRUE(first.IsAvailable());
  items.PutItem(first);
  EXPECT_FALSE(first.IsAvailable());
  // No room has a place for the pillar, so there is none in the pool. The result is null, whereas
  // an unknown room or monster throws.
  EXPECT_FALSE(items.GetItem(ItemType::FullObstacle, {1, 1}));
}

TEST_F(PoolsTest, MissingContentFailsTheLoad) {
  // The address is listed, but the template doesn't exist. The second load fails earlier, since no
  // address has the label of its theme. The messages are announced before each load because they
  // are logged during it.
  addresses += "Rooms/gone.prefab rooms/gone mineshaft_room_prefabs\n";
  ProvideContent();
  ExpectLog("Could not load asset. \nMsg: there is no template \"rooms/gone\"");
  EXPECT_FALSE(LoadRooms());
  ExpectLog("the rooms of the theme \"Sewers\"");
  EXPECT_FALSE(LoadRooms(Theme::Sewers));
}

TEST_F(PoolsTest, BossIsCreatedByItsAddress) {
  AddMonster("mole", "");
  ProvideContent();
  // The results are filled in while frames pass, so they are read only after Frames(). The barrel
  // is a valid template without a monster, and the last address isn't listed at all.
  const auto boss = monsters.SpawnBoss("Monsters/mole");
  const auto barrel = monsters.SpawnBoss("mineshaft/destructible/barrel");
  const auto nobody = monsters.SpawnBoss("Monsters/nobody");
  world.Frames(3);
  ASSERT_TRUE(boss.Succeeded());
  // The boss waits inactive below the pool until somebody activates it.
  EXPECT_FALSE(boss.Value()->Owner().Active());
  EXPECT_TRUE(boss.Value()->Owner().IsWithin(monsters.Owner()));
  EXPECT_EQ(barrel.Error(), "Obtained asset is not a monster!");
  EXPECT_TRUE(nobody.Failed());
}

TEST_F(PoolsTest, MonsterPoolMatchesTheLargestPacks) {
  const config::MonsterSignature goblins{config::MonsterClass::Goblin, config::MonsterType::Melee};
  AddMonster("green", "goblin_melee");
  AddMonster("grey", "goblin_melee");
  ProvideContent();
  ASSERT_TRUE(LoadMonsters({goblins}));
  // LoadMonsters() asks for five melee monsters. The two templates with this label take turns,
  // which makes 3 and 2.
  EXPECT_EQ(CountChildren(monsters, "green"), 3);
  EXPECT_EQ(CountChildren(monsters, "grey"), 2);

  std::vector<creatures::BaseMonster*> pack;
  for (int i = 0; i < 6; ++i) pack.push_back(&monsters.GetMonster(goblins.monsterClass, goblins.type));
  EXPECT_EQ(monsters.Owner().ChildCount(), 6) << "one more had to be created";
  EXPECT_TRUE(pack[5]->Owner().Active());
  monsters.Put(*pack[5]);
  EXPECT_FALSE(pack[5]->Owner().Active());
  // Five monsters are still taken, so the one just returned is the only one free.
  EXPECT_EQ(&monsters.GetMonster(goblins.monsterClass, goblins.type), pack[5]);
  EXPECT_THROW(monsters.GetMonster(config::MonsterClass::Rat, goblins.type), std::out_of_range);

  // A kind without a template already fails while loading. Asking for a kind that was never
  // loaded, as above, throws instead.
  ExpectLog("the monsters \"rat_zerg\"");
  EXPECT_FALSE(LoadMonsters({{config::MonsterClass::Rat, config::MonsterType::Zerg}}));
  ExpectLog("Monster signatures is null or empty");
  EXPECT_FALSE(LoadMonsters({}));
}
