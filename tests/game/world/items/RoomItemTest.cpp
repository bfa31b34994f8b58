/*
 * Breaks a barrel in a running offscreen game and returns it through the pool hooks. The fixture
 * writes a small configuration to a temporary folder, starts the program on it and advances it by
 * hand, frame by frame. Make copies an item from its template and wakes it as a pool would, so the
 * test can follow one item through damage, OnPutToPool and OnGetFromPool.
 */
#include "game/world/items/RoomItem.h"

#include "engine/scene/Instantiate.h"
#include "game/Program.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/TempFolder.h"

using engine::Object;
using engine::Vector3;

namespace {

// Items make sounds, so this needs the whole game.
struct RoomItemTest : testing::Test {
  RoomItemTest() {
    // Has to happen before the program is created, because the program takes this folder as its
    // data.
    engine::Files(folder.path).Replace("Config", config::Pack(config::SmallData()));
    program = std::make_unique<Program>(Options{.offscreen = true, .data = folder.path, .start = {.dungeon = 1}});
    Frames(60);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) program->Frame();
  }
  world::RoomItem& Make(std::string_view path) {
    const auto& original = app::App::Service<assets::Templates>().Load<world::RoomItem>(path);
    // Works on a copy, so that breaking the item leaves the loaded template intact.
    auto& item = engine::Instantiate(original.Owner()).Need<world::RoomItem>();
    item.OnGetFromPool();
    return item;
  }
  // Declared before the program, so the folder outlasts it.
  const TempFolder folder;
  std::unique_ptr<Program> program;
};

}  // namespace

TEST_F(RoomItemTest, BarrelBreaksOnceAndIsRepairedByItsPool) {
  world::RoomItem& barrel = Make("Prefabs/Levels/Items/Mineshaft/Destructible/Barrel");
  const Object& solid = *barrel.Owner().Find("Solid");
  const Object& stave = *barrel.Owner().Find("Destruct/Stave1");
  const Vector3 start = stave.LocalPosition();
  int changes = 0;
  const auto connection = barrel.onAvailabilityChanged.Connect([&] { ++changes; });
  EXPECT_FALSE(stave.Active());

  barrel.TakeDamage(nullptr);
  barrel.TakeDamage(nullptr);
  EXPECT_EQ(changes, 1);
  EXPECT_FALSE(barrel.IsAvailable());
  EXPECT_FALSE(solid.Active());
  EXPECT_TRUE(stave.Active());
  Frames(30);
  EXPECT_GT(engine::Distance(stave.LocalPosition(), start), 0.5f);

  barrel.OnPutToPool();
  barrel.OnGetFromPool();
  EXPECT_TRUE(barrel.IsAvailable());
  EXPECT_TRUE(solid.Active());
  // Lets time pass after the repair, since a stave that was still flying would move away again.
  Frames(30);
  EXPECT_FALSE(stave.Active());
  EXPECT_EQ(stave.LocalPosition(), start);
}
