#include "game/combat/Duel.h"

#include "game/combat/HeroStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "tests/support/GameTables.h"

// A whirl hits on every tick, but a dash hits each enemy only once.
TEST(DuelTest, DamageOfASkillCountsAllHitsOnOneTarget) {
  const auto hero = combat::StatsFactory(GameTables()).CreateHero("dwarf_male", 1);
  combat::Skill skill;
  skill.parts = {
      {.duration = 1,
       .payloads = {{.durationType = combat::Payload::DurationTypes::Channeling, .tick = 0.25f, .baseDamage = 10}}}};
  const double ofWhirl = SkillDamage(*hero, skill);
  skill.parts[0].payloads[0].isUniqueTargeting = true;
  EXPECT_DOUBLE_EQ(ofWhirl, 5 * SkillDamage(*hero, skill));
}
