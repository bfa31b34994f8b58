#include "game/creatures/companion/Companion.h"

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "tests/support/FightingRoom.h"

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
