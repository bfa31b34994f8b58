/*
 * Checks that a fight ends once, with the first final event, and that its clock only runs while
 * the hero is alive.
 */
#include "game/app/Fight.h"

#include "engine/core/Enumeration.h"
#include "tests/support/TestWorld.h"

using app::Fight;

namespace {

// Plays the events in order and joins the names of all ends, so a second end would show up as
// "WonLost".
std::string EndsOf(std::initializer_list<void (Fight::*)()> events) {
  Fight fight;
  std::string ends;
  const auto connection = fight.onEnded.Connect([&](app::FightEnd end) { ends += engine::NameOf(end); });
  fight.Begin(0);
  for (const auto event : events) (fight.*event)();
  return ends;
}

}  // namespace

TEST(FightTest, FightEndsOnlyOnce) {
  EXPECT_EQ(EndsOf({&Fight::Win, &Fight::Win, &Fight::HeroDied, &Fight::Leave}), "Won");
  EXPECT_EQ(EndsOf({&Fight::Leave, &Fight::Win, &Fight::Leave}), "Lost");
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::Win, &Fight::Leave}), "Lost");
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::Leave, &Fight::HeroResurrected, &Fight::Win}), "Lost");
}

TEST(FightTest, FightContinuesAfterAResurrection) {
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::HeroResurrected, &Fight::Win}), "Won");
}

TEST(FightTest, ClockStopsWhileTheHeroIsDeadAndWhenTheFightEnds) {
  TestWorld world;
  Fight fight;
  fight.Begin(0);
  EXPECT_FALSE(fight.TimeLeft()) << "this fight has no time limit";
  fight.Begin(30);
  world.Seconds(10);
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 20);
  fight.HeroDied();
  world.Seconds(5);
  fight.HeroResurrected();
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 20);
  world.Seconds(2);
  // After 10 and 2 seconds of fighting, 30 - 12 = 18 remain; the 5 seconds of death don't count.
  // The 25 seconds that follow would exceed the limit if the clock still ran.
  fight.Win();
  world.Seconds(25);
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 18);
  EXPECT_FALSE(fight.IsTimeOver());
}
