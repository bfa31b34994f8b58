#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/world/level/Level.h"
#include "tests/journeys/support/Workbench.h"

namespace {

// A fight in the arena, with another player's hero in the middle.
struct Duel : Workbench {
  explicit Duel(int opponent = 1) : Workbench({.arena = opponent, .level = 30}) {}

  void SetUp() override {
    Workbench::SetUp();
    PlayUntil("opponent", 2, [] { return app::App::Game().Level()->Boss(); });
  }

  static creatures::Player& Mine() { return *app::App::Game().Player(); }
  static creatures::ArenaOpponent& His() {
    return dynamic_cast<creatures::ArenaOpponent&>(*app::App::Game().Level()->Boss());
  }
};
struct DuelWithADrow : Duel {
  DuelWithADrow() : Duel(2) {}
};

}  // namespace

TEST_F(Duel, IsWonForTheWayBackToTheArena) {
  Play(3);
  TakePicture("duel");
  EXPECT_FALSE(His().OppName().empty());
  His().ChangeHealth(-1e6f);
  WaitForState("ArenaVictoryState", 5);
  WaitFor("VictoryInterface/Content/Buttons/Back");
  Play(2);
  TakePicture("duel-victory");
  Tap("VictoryInterface/Content/Buttons/Back");
  WaitForState("ArenaState");
  EXPECT_EQ(app::App::Game().CustomLocation, nullptr) << "the next battle is in the dungeon";
}

TEST_F(DuelWithADrow, IsLost) {
  Play(3);
  TakePicture("duel-drow");
  Mine().ChangeHealth(-1e6f);
  WaitForState("DefeatedByArenaState", 10);
  WaitFor("DefeatedInterface/Content/Buttons/Back");
  TakePicture("duel-defeat");
  Tap("DefeatedInterface/Content/Buttons/Back");
  WaitForState("ArenaState");
}

TEST_F(Duel, IsLostWhenTheTimeIsUp) {
  Mine().Parameters().Invulnerable = His().Parameters().Invulnerable = true;
  Play(28);
  EXPECT_EQ(State(), "GameState");
  WaitForState("DefeatedByArenaState", 10);
  WaitFor("DefeatedInterface/Content/Buttons/Back");
  TakePicture("duel-over");
}

TEST_F(Duel, HisPotionHelpsHimOnceInAWhile) {
  Play(1);
  const combat::Creature& numbers = His().Parameters();
  const float usual = numbers.LifeRegeneration();
  His().ChangeHealth(-numbers.MaximumLife() / 2);
  Play(0.5);
  EXPECT_GT(numbers.LifeRegeneration(), usual);
  Play(3);
  His().ChangeHealth(-numbers.MaximumLife() / 3);
  Play(0.5);
  ASSERT_TRUE(His().IsAlive());
  EXPECT_EQ(numbers.LifeRegeneration(), usual);
}
