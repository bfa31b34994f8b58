#include "game/creatures/companion/Companion.h"

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/model/loot/Balance.h"
#include "game/world/things/RoomItem.h"
#include "tests/support/FightingRoom.h"
#include "tests/support/GameTables.h"

using creatures::Companion;
using engine::Vector2;
using States = Companion::States;

namespace {

struct Companions : testing::Test, FightingRoom {
  engine::Assets assets{{engine::ContentFolder()}};
  Companion& companion = MakeCompanion();

  Companion& MakeCompanion() {
    RegisterComponents();
    auto& made = engine::Instantiate(*assets.Template("Prefabs/Companions/cave_drake")).Need<Companion>();
    made.Spawn();
    return made;
  }

  void PutHero(Vector2 place) { hero.Owner().SetPosition({place.x, 0, place.y}); }
  float Distance() const { return engine::Distance(companion.Position2D(), hero.Position2D()); }
  void PutBarrel(Vector2 place) {
    game.Services.Make<model::Balance>(GameTables(), game.GameRnd);
    const auto& barrel = *assets.Template("Prefabs/Levels/Items/Mineshaft/Destructible/Barrel");
    auto& made = engine::Instantiate(barrel).Need<world::RoomItem>();
    made.Owner().SetPosition({place.x, 0, place.y});
    made.SetCurrentRoom(&room);
    made.OnGetFromPool();
    room.items.push_back({.SpawnedItem = made});
    room.OnItemsSpawnEnded();
  }
};

}  // namespace

TEST_F(Companions, StaysAStepBehindTheHero) {
  EXPECT_EQ(Distance(), 0);
  PutHero({1.9f, 0});
  Seconds(3);
  EXPECT_EQ(companion.State(), States::Idle);
  PutHero({6, 0});
  Seconds(0.5);
  EXPECT_EQ(companion.State(), States::Follow);
  Seconds(3);
  EXPECT_EQ(companion.State(), States::Idle);
  EXPECT_NEAR(Distance(), 1.1f, 0.05f);
}

TEST_F(Companions, AppearsAtTheHerosSideWhenItHasLostHim) {
  PutHero({31, 0});
  Seconds(1.5);
  EXPECT_LT(Distance(), 2);
}

TEST_F(Companions, BreaksWhatStandsAheadAndFliesOnAsFast) {
  PutBarrel({0, 3});
  Seconds(2.5);
  ASSERT_EQ(companion.State(), States::Attack);
  PutHero({0, 8});
  while (companion.State() == States::Attack) Frames();
  EXPECT_FALSE(room.items.back().SpawnedItem->IsAvailable());
  const float before = companion.Position2D().y;
  Seconds(0.1);
  EXPECT_GT(companion.Position2D().y - before, 0.5f);
}
