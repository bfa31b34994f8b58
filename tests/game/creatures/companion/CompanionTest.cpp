/*
 * Checks how a companion follows the hero, hovers and breaks barrels. It is built from its prefab
 * in the content folder, so the tests depend on the values stored there. The fixture spawns it
 * beside the hero; each test then moves the hero, puts a barrel into the room or advances the
 * clock, and looks at the state and position that result.
 */
#include "game/creatures/companion/Companion.h"

#include "engine/assets/Assets.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/model/loot/RunLoot.h"
#include "game/world/items/RoomItem.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/GameTables.h"

using creatures::Companion;
using engine::Vector2;
using States = Companion::States;

namespace {

struct CompanionTest : testing::Test, CombatFixture {
  engine::Assets assets{{engine::ContentFolder()}};
  // Must stay below the assets, because MakeCompanion loads the prefab from them during
  // initialisation.
  Companion& companion = MakeCompanion();

  Companion& MakeCompanion() {
    // The component types must be registered before a prefab that contains them is instantiated.
    RegisterComponents();
    auto& newCompanion = engine::Instantiate(*assets.Template("Prefabs/Companions/cave_drake")).Need<Companion>();
    newCompanion.Spawn();
    return newCompanion;
  }

  void PutHero(Vector2 position) { hero.Owner().SetPosition({position.x, 0, position.y}); }
  float Distance() const { return engine::Distance(companion.Position2D(), hero.Position2D()); }
  void PutBarrel(Vector2 position) {
    game.services.Make<model::RunLoot>(GameTables(), game.gameRnd);
    const auto& barrel = *assets.Template("Prefabs/Levels/Items/Mineshaft/Destructible/Barrel");
    auto& item = engine::Instantiate(barrel).Need<world::RoomItem>();
    item.Owner().SetPosition({position.x, 0, position.y});
    item.SetCurrentRoom(&room);
    item.OnGetFromPool();
    room.items.push_back({{}, item});
    // Comes last, when the barrel is placed, belongs to the room and is in its list of items.
    room.OnItemsSpawnEnded();
  }
};

}  // namespace

// It sets off when the hero is 2 units away, and stops about 1 unit behind them.
TEST_F(CompanionTest, CompanionStaysCloseToTheHero) {
  EXPECT_NEAR(Distance(), 1, 0.01f) << "appears beside the hero, not inside";
  // Just below the 2 units at which the companion sets off, so it must stay idle.
  PutHero(companion.Position2D() + Vector2{1.9f, 0});
  Seconds(3);
  EXPECT_EQ(companion.State(), States::Idle);
  PutHero({6, 0});
  Seconds(0.5);
  EXPECT_EQ(companion.State(), States::Follow);
  Seconds(3);
  EXPECT_EQ(companion.State(), States::Idle);
  EXPECT_NEAR(Distance(), 1.1f, 0.05f);
}

TEST_F(CompanionTest, LostCompanionReappearsBesideTheHero) {
  PutHero({31, 0});  // it gives up at 30
  // Too short to fly the whole way: at 8 units per second, it would cover 12 of about 30 units.
  Seconds(1.5);
  EXPECT_LT(Distance(), 2);
}

TEST_F(CompanionTest, CompanionIsntBuriedUnderAFallenHero) {
  // The body moves on its own below the companion's object, so the height is read there.
  const auto height = [this] { return companion.Owner().Find("Body")->Position().y; };
  PutHero({1, 0});
  Seconds(1);
  const float before = height();
  hero.ChangeHealth(-1e6f);
  Seconds(1);
  EXPECT_GT(height(), before + 0.7f);
}

TEST_F(CompanionTest, CompanionHoversSmoothlyForWeeks) {
  // That is 1,209,600 seconds. A float can only hold times of this size in steps of 0.125, so time
  // kept in a float would stand still for several frames, and the hovering would jerk.
  constexpr double twoWeeks = 14 * 24 * 3600;  // in seconds
  while (engine::Time::Now() < twoWeeks) engine::Time::Advance(1);
  const engine::Object& body = *companion.Owner().Find("Body");
  for (int i = 0; i < 10; ++i) {
    const engine::Vector3 before = body.LocalPosition();
    Frames();
    EXPECT_NE(body.LocalPosition(), before);
  }
}

TEST_F(CompanionTest, CompanionBreaksBarrelsWithoutLosingSpeed) {
  PutBarrel({0, 3});
  Seconds(2.5);
  ASSERT_EQ(companion.State(), States::Attack);
  // The hero walks on during the attack, so the companion has a reason to hurry as soon as the
  // barrel is broken.
  PutHero({0, 8});
  while (companion.State() == States::Attack) Frames();
  EXPECT_FALSE(room.items.back().spawnedItem->IsAvailable());
  const float before = companion.Position2D().y;
  Seconds(0.1);
  // Half a unit in a tenth of a second is 5 units per second, too much for a companion that starts
  // again from rest.
  EXPECT_GT(companion.Position2D().y - before, 0.5f) << "it flies at up to 8 units per second";
}

TEST_F(CompanionTest, CompanionBreaksEveryBarrelOnTheWay) {
  // The second round puts another barrel at 8 while the broken one is still in the room, so a
  // finished target mustn't keep the companion from the next.
  for (const float walked : {0.0f, 5.0f}) {
    PutHero({0, walked});
    PutBarrel({0, walked + 3});
    Seconds(6);
    EXPECT_FALSE(room.items.back().spawnedItem->IsAvailable()) << "after " << walked << " metres";
  }
}
