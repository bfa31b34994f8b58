#include "game/app/Fight.h"

#include "engine/core/Time.h"
#include "game/config/Locations.h"

using app::Fight;

namespace {

std::string EndsOf(std::initializer_list<void (Fight::*)()> events) {
  Fight fight;
  std::string ends;
  const auto connection =
      fight.OnEnded.Connect([&](const config::DungeonLocation&, app::FightEnd end) { ends += engine::NameOf(end); });
  fight.Begin(std::make_shared<config::DungeonLocation>());
  for (const auto event : events) (fight.*event)();
  return ends;
}

}  // namespace

TEST(FightTest, FightEndsOnlyOnce) {
  EXPECT_EQ(EndsOf({&Fight::Win, &Fight::Win, &Fight::HeroDied, &Fight::GiveUp, &Fight::Leave}), "Won");
  EXPECT_EQ(EndsOf({&Fight::Leave, &Fight::Win, &Fight::Leave}), "Abandoned");
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::Win, &Fight::Leave}), "Lost");
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::GiveUp, &Fight::HeroResurrected, &Fight::Win}), "Lost");
}

TEST(FightTest, FightContinuesAfterAResurrection) {
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::HeroResurrected, &Fight::GiveUp}), "");
  EXPECT_EQ(EndsOf({&Fight::HeroDied, &Fight::HeroResurrected, &Fight::Win}), "Won");
}

TEST(FightTest, ClockStopsWhenTheFightEnds) {
  engine::Time::Restart(true);
  Fight fight;
  fight.Begin(std::make_shared<config::DungeonLocation>());
  EXPECT_FALSE(fight.TimeLeft()) << "this fight has no time limit";
  fight.Begin(std::make_shared<config::TowerLocation>());
  for (int i = 0; i < 40; ++i) engine::Time::Advance(0.25);
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 20);
  fight.Win();
  for (int i = 0; i < 100; ++i) engine::Time::Advance(0.25);
  EXPECT_FLOAT_EQ(*fight.TimeLeft(), 20);
  EXPECT_FALSE(fight.IsTimeOver());
}
