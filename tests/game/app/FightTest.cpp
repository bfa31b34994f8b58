#include "game/app/Fight.h"

#include "game/config/Locations.h"
#include "tests/support/TestWorld.h"

using app::Fight;

namespace {

std::string EndsOf(std::initializer_list<void (Fight::*)()> events) {
  Fight fight;
  std::string ends;
  const auto connection =
      fight.onEnded.Connect([&](const config::Location&, app::FightEnd end) { ends += engine::NameOf(end); });
  fight.Begin(std::make_shared<config::Location>());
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
  const auto location = std::make_shared<config::Location>();
  fight.Begin(location);
  EXPECT_FALSE(fight.TimeLeft()) << "this fight has no time limit";
  location->fightTime = 30;
  fight.Begin(location);
  world.Seconds(10);
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 20);
  fight.HeroDied();
  world.Seconds(5);
  fight.HeroResurrected();
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 20);
  world.Seconds(2);
  fight.Win();
  world.Seconds(25);
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 18);
  EXPECT_FALSE(fight.IsTimeOver());
}
