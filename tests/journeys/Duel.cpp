/*
 * Plays arena fights to their end and checks what follows: the state, the windows, the sounds and
 * the opponent's use of potions. The fixture starts the journey in the arena and returns from its
 * setup once the run has a boss, which the tests then reach as the opponent. A huge loss of health
 * cuts a fight short, and invulnerability on both sides draws it out. Sounds are heard through a
 * callback on the current audio, which is cleared before the local variables it captures are gone.
 */
#include <set>

#include "engine/audio/Audio.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/run/Run.h"
#include "tests/journeys/support/HeroJourney.h"

namespace {

// A fight in the arena against another hero.
struct Duel : HeroJourney {
  explicit Duel(int opponent = 1, config::PlayerClass hero = config::PlayerClass::Dwarf)
      : HeroJourney({.arena = opponent, .hero = hero, .level = 30}) {}

  void SetUp() override {
    HeroJourney::SetUp();
    // Boss() is null until the opponent has appeared, and Opponent() dereferences it unchecked, so
    // no test may start earlier.
    PlayUntil("opponent", 2, [] { return app::Session<run::Run>().Boss(); });
  }

  static creatures::ArenaOpponent& Opponent() {
    return dynamic_cast<creatures::ArenaOpponent&>(*app::Session<run::Run>().Boss());
  }
};
struct DuelWithADrow : Duel {
  DuelWithADrow() : Duel(2) {}
};
struct DuelOfTwoDrow : Duel {
  DuelOfTwoDrow() : Duel(2, config::PlayerClass::Drow) {}
};

}  // namespace

TEST_F(Duel, VictoryLeadsBackToTheArena) {
  Play(3);
  TakeScreenshots("duel");
  EXPECT_FALSE(Opponent().OppName().empty());
  Opponent().ChangeHealth(-1e6f);
  WaitForState("ArenaVictoryState", 5);
  WaitFor("VictoryWindow/Content/Buttons/Back");
  Play(2);
  TakeScreenshots("duel-victory");
  Tap("VictoryWindow/Content/Buttons/Back");
  WaitForState("ArenaState");
  EXPECT_EQ(app::App::Game().nextLocation, nullptr) << "the next battle is in the dungeon";
  Play(1);
  TakeScreenshots("duel-back");
}

TEST_F(DuelWithADrow, DefeatLeadsBackToTheArena) {
  Play(3);
  TakeScreenshots("duel-drow");
  Fighter().ChangeHealth(-1e6f);
  WaitForState("DefeatedByArenaState", 10);
  WaitFor("DefeatWindow/Content/Buttons/Back");
  TakeScreenshots("duel-defeat");
  Tap("DefeatWindow/Content/Buttons/Back");
  WaitForState("ArenaState");
}

TEST_F(Duel, DuelIsLostWhenTheTimeIsUp) {
  // Neither fighter can die now, so only the clock can end the fight.
  Fighter().Stats().invulnerable = Opponent().Stats().invulnerable = true;
  Play(28);  // the time limit is 30 seconds
  EXPECT_EQ(State(), "GameState");
  std::set<std::string> sounds;
  // Listening starts just before the limit, so that the set holds the sounds of the ending and not
  // those of the fight.
  engine::Audio::Current()->onPlayed = [&](const std::string& sound) { sounds.insert(sound); };
  WaitForState("DefeatedByArenaState", 10);
  engine::Audio::Current()->onPlayed = {};
  EXPECT_TRUE(sounds.contains("defeat"));
  EXPECT_FALSE(sounds.contains("hero_fall")) << "the hero stays on their feet";
  WaitFor("DefeatWindow/Content/Buttons/Back");
  TakeScreenshots("duel-over");
}

// Their arrows reach farther than the player can see.
TEST_F(DuelOfTwoDrow, OpponentIsVisible) {
  Fighter().Stats().invulnerable = Opponent().Stats().invulnerable = true;
  Play(4);
  const auto& camera = app::Session<presentation::CameraControl>();
  int hiddenFrames = 0;
  onFrame = [&] {
    hiddenFrames += !camera.Shows(Opponent().LocalToWorld(Opponent().LocalPosition()), Opponent().Height());
  };
  // At 60 frames a second this makes 900 frames, of which less than one second's worth may hide
  // the opponent.
  Play(15);
  onFrame = [] {};
  EXPECT_LT(hiddenFrames, 60) << "a leap may carry them off-screen for a moment";
}

TEST_F(Duel, OpponentDrinksNoPotionAfterItsVictory) {
  Play(1);
  int potionsHeard = 0;
  engine::Audio::Current()->onPlayed = [&](const std::string& sound) { potionsHeard += sound == "potion"; };
  // Half its life is the loss that makes it drink in the next test. The hero dies before another
  // frame is played, so a potion could only come after the victory.
  Opponent().ChangeHealth(-Opponent().Stats().MaximumLife() / 2);
  Fighter().ChangeHealth(-1e6f);
  Play(1);
  engine::Audio::Current()->onPlayed = {};
  EXPECT_EQ(potionsHeard, 0);
}

TEST_F(Duel, OpponentsPotionHasACooldown) {
  Play(1);
  const combat::CreatureStats& stats = Opponent().Stats();
  const float normal = stats.LifeRegeneration();
  int potionsHeard = 0;
  engine::Audio::Current()->onPlayed = [&](const std::string& sound) { potionsHeard += sound == "potion"; };
  Opponent().ChangeHealth(-stats.MaximumLife() / 2);
  Play(0.5);
  EXPECT_GT(stats.LifeRegeneration(), normal);
  Play(3);
  // Together with the first loss this is 1/2 + 1/3 = 5/6 of the maximum, which leaves the opponent
  // alive but wounded enough to want a second potion.
  Opponent().ChangeHealth(-stats.MaximumLife() / 3);
  Play(0.5);
  engine::Audio::Current()->onPlayed = {};
  EXPECT_EQ(potionsHeard, 1);
  ASSERT_TRUE(Opponent().IsAlive());
  // Exactly the normal value again: the first potion has worn off and no second one is working.
  EXPECT_EQ(stats.LifeRegeneration(), normal);
}
