/*
 * Checks how loading a location fills the pools of rooms, items and monsters, and how these pools
 * hand objects out and take them back. The fixture writes room files and monster templates to a
 * temporary folder and collects an address line for each template. The first Load writes those
 * lines to a file, builds the assets from the game's content plus that folder, and then runs a
 * loading queue frame by frame. Templates must therefore be added before a test's first Load, and
 * later loads in the same test go through the same loader.
 */
#include "game/level/pools/LocationLoader.h"

#include <fstream>

#include "engine/core/Random.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/app/Game.h"
#include "game/assets/ResourceManager.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestSession.h"
#include "tests/support/TestWorld.h"

using config::LevelClass;
using world::ItemType;
using world::Room;
using world::RoomItem;
using world::RoomTypes;

namespace {

// The game's own items in rooms made by the test.
struct LocationLoaderTest : testing::Test {
  // A default location loads the mineshaft theme, so names and labels here carry that prefix. Each
  // test starts with one common room, one boss room and a few items of each type, and adds what
  // else it needs.
  LocationLoaderTest() {
    RegisterComponents();
    AddRoom("mineshaft_room_end_MIN", RoomTypes::Common);
    AddRoom("mineshaft_room_boss", RoomTypes::Boss);
    AddItems("interactive", {"common/interactive/chest", "common/interactive/obelisk"});
    AddItems("destructible", {"mineshaft/destructible/barrel", "mineshaft/destructible/crate"});
    AddItems("obstacle", {"mineshaft/obstacle/crystal", "mineshaft/obstacle/cart"});
    AddItems("nonobstacle", {"mineshaft/nonobstacle/rocks"});
    AddItems("fullobstacle", {"common/fullobstacle/pillar"});
  }

  // The address line has three parts. The name "mineshaft_room_tee" gives
  // "Rooms/mineshaft_room_tee.prefab", "rooms/mineshaft_room_tee" and the label
  // "mineshaft_room_prefabs". The path has no extension, because Load registers ".room" as a
  // format. The rooms share one small floor plan and differ in name, type and items.
  void AddRoom(const std::string& name, RoomTypes type, std::vector<world::RoomItemPlaceholder> items = {}) {
    const auto room = RoomFromText(name, {"#00#", "#00#", "####"}, type);
    room->Items = std::move(items);
    world::WriteRoomFile(*room, content.path / "rooms" / (name + ".room"));
    addresses += fmt::format("Rooms/{0}.prefab rooms/{0} mineshaft_room_prefabs\n", name);
  }
  // Writes addresses only, so each name must exist as a template in the game's own content. The
  // type ends up in the label: "destructible" gives "mineshaft_destructible_item_prefabs", and
  // items from the common folder get the mineshaft label too.
  void AddItems(const std::string& type, const std::vector<std::string>& names) {
    for (const std::string& name : names)
      addresses += fmt::format("{0} prefabs/levels/items/{0} mineshaft_{1}_item_prefabs\n", name, type);
  }

  // Unlike the items, the monster gets a template file of its own. With an empty label, it can be
  // asked for by its address but belongs to no group of monsters.
  void AddMonster(const std::string& name, const std::string& label) {
    std::filesystem::create_directories(content.path / "templates");
    std::ofstream(content.path / "templates" / (name + ".xml"))
        << "<object><BaseMonster monsterClass=\"Goblin\"/></object>";
    addresses += fmt::format("Monsters/{0} {0} {1}\n", name, label);
  }

  // Returns whether it succeeded.
  bool Load(const config::DungeonLocation& location = {}, std::optional<level::MonstersToLoad> monsters = {}) {
    // Built on the first call only. Addresses that are added after that are never written to the
    // file.
    if (!loader) {
      // The temporary stream is closed at the end of this statement, so the file is complete
      // before the assets are built.
      std::ofstream(content.path / "addresses.txt") << addresses;
      assets = std::make_unique<engine::Assets>(std::vector{engine::ContentFolder(), content.path});
      assets->AddFormat("rooms", ".room", world::ReadRoomTemplate);
      assets->ProvideScenesTo(world);
      resources = std::make_unique<assets::ResourceManager>(*assets);
      loader = std::make_unique<level::LocationLoader>(*resources, random);
    }
    const auto queue = loader->MakeQueue(location, std::move(monsters));
    bool hasFailed = false;
    // Connected before the start, so that a failure raised within LoadModule isn't missed.
    const auto connection = queue->OnLoadingFailed.Connect([&](const std::string&) { hasFailed = true; });
    queue->LoadModule();
    // The limit turns a load that never ends into a failed expectation instead of a test that
    // hangs.
    for (int i = 0; i < 300 && !hasFailed && !queue->IsLoaded(); ++i) world.Frames();
    EXPECT_TRUE(hasFailed || queue->IsLoaded()) << "loading must finish or fail";
    return !hasFailed;
  }

  // Members are destroyed from last to first: the loader goes before the resource manager, the
  // assets and the random generator it was built from, and the folder goes last.
  const TempFolder content;
  std::string addresses;  // a line for each template: its address, its path and a label to find it by
  TestWorld world;
  engine::Random random{1};
  std::unique_ptr<engine::Assets> assets;
  std::unique_ptr<assets::ResourceManager> resources;
  std::unique_ptr<level::LocationLoader> loader;
};

// The pools keep what they create below their own object, so counting names there tells how many
// copies of a template were made.
int CountChildren(const engine::Component& pool, std::string_view name) {
  return static_cast<int>(std::ranges::count(pool.Owner().Children(), name, [](auto& child) { return child->Name(); }));
}

}  // namespace

TEST_F(LocationLoaderTest, RoomsAreCreatedAheadAndReused) {
  AddRoom("mineshaft_room_tee", RoomTypes::Common);
  AddRoom("mineshaft_room_MIN_tee", RoomTypes::Common);
  AddRoom("mineshaft_room_bonus", RoomTypes::Bonus);
  ASSERT_TRUE(Load());
  level::LocationLocalPool& pool = loader->GetLocationLocalPool();
  // The smallest branch is used most often. Other rooms with MIN in their name may appear twice in a row.
  EXPECT_EQ(CountChildren(pool, "mineshaft_room_end_MIN"), 8);
  EXPECT_EQ(CountChildren(pool, "mineshaft_room_MIN_tee"), 2);
  EXPECT_EQ(CountChildren(pool, "mineshaft_room_tee"), 1);
  EXPECT_EQ(CountChildren(pool, "mineshaft_room_boss"), 1);
  EXPECT_EQ(CountChildren(pool, "mineshaft_room_bonus"), 3) << "they take turns";
  // Three templates, although 8 + 2 + 1 = 11 common rooms have been created from them.
  EXPECT_EQ(pool.CommonRooms().size(), 3u);
  EXPECT_EQ(pool.MinimalRoom()->Name, "mineshaft_room_end_MIN");

  Room& tee = pool.GetRoom("mineshaft_room_tee");
  EXPECT_TRUE(tee.Owner().Active());
  // Only one such room was created ahead and it is in use, so the pool has to create another.
  Room& second = pool.GetRoom("mineshaft_room_tee");
  EXPECT_NE(&tee, &second);
  pool.PutRoom(tee);
  EXPECT_FALSE(tee.Owner().Active());
  // The second room is still in use, so the returned one is the only candidate.
  EXPECT_EQ(&pool.GetRoom("mineshaft_room_tee"), &tee);
  EXPECT_THROW(pool.GetRoom("mineshaft_room_boss"), std::out_of_range) << "special rooms are found by their type";

  Room& boss = pool.GetRoom(RoomTypes::Boss);
  Room& maze = pool.GetRoom(RoomTypes::Maze);
  EXPECT_NE(&boss, &maze) << "the maze uses the boss room as well";
  // Both come from the same template, yet each has to be handed out again for the type it was
  // taken for.
  pool.PutRoom(maze);
  pool.PutRoom(boss);
  EXPECT_EQ(&pool.GetRoom(RoomTypes::Boss), &boss);
  EXPECT_EQ(&pool.GetRoom(RoomTypes::Maze), &maze);
}

// The three fullest rooms are chosen for each kind of slot separately. For barrel slots these are
// tee, cross and straight with 4 + 3 + 2 = 9, split into 5 barrels and 4 crates. The corner room
// adds no barrel slot to that sum, but its cart slot still counts, as it is the only one of its
// kind.
TEST_F(LocationLoaderTest, ItemPoolMatchesTheThreeFullestRooms) {
  const world::RoomItemPlaceholder barrel{.size = {1, 1}, .itemType = ItemType::Destructible};
  const world::RoomItemPlaceholder cart{.size = {1.75f, 2.25f}, .itemType = ItemType::Obstacle};
  AddRoom("mineshaft_room_tee", RoomTypes::Common, {barrel, barrel, barrel, barrel});
  AddRoom("mineshaft_room_corner", RoomTypes::Common, {barrel, cart});
  AddRoom("mineshaft_room_cross", RoomTypes::Common, {barrel, barrel, barrel});
  AddRoom("mineshaft_room_straight", RoomTypes::Common, {barrel, barrel});
  ASSERT_TRUE(Load());
  level::LocationLocalPool& pool = loader->GetLocationLocalPool();
  EXPECT_EQ(CountChildren(pool, "Barrel"), 5) << "of 4 + 3 + 2";
  EXPECT_EQ(CountChildren(pool, "Crate"), 4) << "alternating with the barrels";
  EXPECT_EQ(CountChildren(pool, "Cart"), 1);
  EXPECT_EQ(CountChildren(pool, "Crystal"), 0) << "no room has a slot of that size";

  // No room has a slot of 3 by 3, so the item comes from those made for 1 by 1.
  RoomItem& first = *pool.GetRoomItem(ItemType::Destructible, {3, 3});
  EXPECT_EQ(first.Owner().Name(), "Barrel") << "falls back to the standard size";
  EXPECT_TRUE(first.IsAvailable());
  pool.PutRoomItem(first);
  EXPECT_FALSE(first.IsAvailable());
  // There is a pillar template, but no room has a slot for it. The result is then null, not an
  // exception.
  EXPECT_FALSE(pool.GetRoomItem(ItemType::FullObstacle, {1, 1}));
}

TEST_F(LocationLoaderTest, LoadingALocationReplacesThePreviousOne) {
  ASSERT_TRUE(Load());
  // The reference turns false when its object is gone, which shows that the old pool was destroyed
  // and not just forgotten by the loader.
  const engine::Ref<level::LocationLocalPool> old = loader->GetLocationLocalPool();
  ASSERT_TRUE(Load());
  EXPECT_FALSE(old);
  EXPECT_EQ(world.All<level::LocationLocalPool>().size(), 1u);
}

TEST_F(LocationLoaderTest, MissingContentFailsTheLoad) {
  // An address without a room file behind it.
  addresses += "Rooms/gone.prefab rooms/gone mineshaft_room_prefabs\n";
  ExpectLog("Could not load asset. \nMsg: there is no template \"rooms/gone\"");
  EXPECT_FALSE(Load());

  config::DungeonLocation sewers;
  // The rooms of this test are all labelled for the mineshaft, so this theme finds none.
  sewers.LevelClass = LevelClass::Sewers;
  ExpectLog("the rooms of the level theme \"Sewers\"");
  EXPECT_FALSE(Load(sewers));

  config::DungeonLocation nowhere;
  nowhere.LevelClass = LevelClass::MineshaftDeep;
  ExpectLog("MineshaftDeepScene");
  EXPECT_FALSE(Load(nowhere));
}

TEST_F(LocationLoaderTest, BossIsCreatedByItsAddress) {
  AddMonster("mole", "");
  ASSERT_TRUE(Load());
  level::LocationLocalPool& pool = loader->GetLocationLocalPool();
  const auto boss = pool.SpawnBoss("Monsters/mole");
  const auto barrel = pool.SpawnBoss("mineshaft/destructible/barrel");
  const auto nobody = pool.SpawnBoss("Monsters/nobody");
  // Spawning takes some frames, so the results may only be read after these.
  world.Frames(3);
  ASSERT_TRUE(boss.Succeeded());
  // A new boss stays inactive below the pool until somebody needs it.
  EXPECT_FALSE(boss.Value()->Owner().Active());
  EXPECT_TRUE(boss.Value()->Owner().IsWithin(pool.Owner()));
  // The address is valid and the template loads, but it contains no monster. An unknown address
  // fails as well.
  EXPECT_EQ(barrel.Error(), "Obtained asset is not a monster!");
  EXPECT_TRUE(nobody.Failed());
}

TEST_F(LocationLoaderTest, MonsterPoolMatchesTheLargestPacks) {
  const config::MonsterSignature goblins{config::MonsterClass::Goblin, config::MonsterType::Melee};
  StartTestSession(world.Add("Game").Add<app::Game>());
  AddMonster("green", "goblin_melee");
  AddMonster("grey", "goblin_melee");
  // Asks for a pack of five. Two templates share the label, so they take turns: 3 green and 2
  // grey.
  ASSERT_TRUE(Load({}, level::MonstersToLoad{{goblins}, {{config::MonsterType::Melee, 5}}}));
  level::MonstersLocalPool& pool = *loader->GetMonstersLocalPool();
  EXPECT_EQ(CountChildren(pool, "green"), 3);
  EXPECT_EQ(CountChildren(pool, "grey"), 2);

  std::vector<creatures::BaseMonster*> pack;
  for (int i = 0; i < 6; ++i) pack.push_back(&pool.GetMonster(goblins.Class, goblins.Type));
  EXPECT_EQ(pool.Owner().ChildCount(), 6) << "one more had to be created";
  EXPECT_TRUE(pack[5]->Owner().Active());
  pool.Put(*pack[5]);
  EXPECT_FALSE(pack[5]->Owner().Active());
  // The other five are still in use, so the one that was put back must be reused.
  EXPECT_EQ(&pool.GetMonster(goblins.Class, goblins.Type), pack[5]);
  EXPECT_THROW(pool.GetMonster(config::MonsterClass::Rat, goblins.Type), std::out_of_range);

  const engine::Ref<level::MonstersLocalPool> old = pool;
  ASSERT_TRUE(Load()) << "without monsters";
  EXPECT_FALSE(old);
  // Loading without monsters leaves no monster pool at all, not an empty one.
  EXPECT_FALSE(loader->GetMonstersLocalPool());

  // The label is made of class and type, like "goblin_melee" above, and no template has this one.
  ExpectLog("the monsters \"rat_zerg\"");
  EXPECT_FALSE(Load({}, level::MonstersToLoad{{{config::MonsterClass::Rat, config::MonsterType::Zerg}}, {}}));
  ExpectLog("Monster signatures is null or empty");
  // Passing an empty list of signatures is an error, whereas passing no monsters at all, as above,
  // is fine.
  EXPECT_FALSE(Load({}, level::MonstersToLoad{}));
}
