/*
 * Checks how attacks, skills and their side effects are built from configured definitions. The
 * timing tests pass definitions with an animation straight to the builder functions and compare
 * the durations of the two parts, the wind-up and the rest. The factory tests start from tables
 * instead: WithSkill fills a small document, and AttackFactory looks up the skill in it by ID and
 * level.
 */
#include "game/combat/factories/AttackBuilder.h"

#include "game/combat/factories/AttackFactory.h"
#include "tests/game/config/SmallData.h"

using namespace config;
using combat::Payload;

namespace {

// The animation is static because the definition only holds a pointer to it, which has to stay
// valid after the return. There is one animation per Definition type and the next call overwrites
// it, so finish with one definition before making another of the same type.
template <class Definition>
Definition WithAnimation(float controlTime, float time) {
  static PlayerAttackAnimation animation;
  animation.Assign({.ControlTime = controlTime, .Time = time});
  Definition definition;
  definition.animation = &animation;
  return definition;
}

// Both lists are captured by reference. That works because SmallTables calls the lambda before it
// returns. The effect rows of a test name the groups stun, push and rage by ID.
Tables WithSkill(std::initializer_list<PlayerSkillsRow> levels, std::initializer_list<PlayerSkillEffectsRow> effects) {
  return SmallTables([&](TablesDocument& document) {
    Fill(document.PlayerSkillGroups,
         {{.SkillGroupID = "slam", .SkillClass = SkillClassEnum::MeleeInstant, .LocaleID = "slam_name"}});
    Fill(document.PlayerSkills, levels);
    Fill(document.CreatureSkillEffectGroups,
         {{.EffectGroupID = "stun", .Type = SkillEffectType::Stun, .ResourceID = "stars"},
          {.EffectGroupID = "push", .Type = SkillEffectType::KnockBack},
          {.EffectGroupID = "rage", .Type = SkillEffectType::Haste, .IsSelf = true}});
    Fill(document.PlayerSkillEffects, effects);
  });
}

}  // namespace

TEST(AttackBuilderTest, AttackSpeedShortensBothPartsOfAnAttack) {
  // At attack speed 2 the wind-up is 0.4 / 2 = 0.2 and the rest (1 - 0.4) / 2 = 0.3. Range 0 gives
  // an instant hit, range 5 a projectile.
  const struct {
    float attackSpeed, range, windUp, rest;
    Payload::DurationTypes kind;
    float speed;
  } cases[] = {{2, 0, 0.2f, 0.3f, Payload::DurationTypes::Instant, 0},
               {1, 5, 0.4f, 0.6f, Payload::DurationTypes::SingleHitProjectile, combat::projectileSpeed}};
  for (const auto& expected : cases) {
    auto definition = WithAnimation<PlayerAttack>(0.4f, 1);
    definition.AttackSpeed = expected.attackSpeed;
    definition.Range = expected.range;
    const auto attack = combat::BuildAttack(definition);
    EXPECT_FLOAT_EQ(attack->parts[0].duration, expected.windUp);
    EXPECT_FLOAT_EQ(attack->parts[1].duration, expected.rest);
    EXPECT_EQ(attack->parts[1].payloads[0].durationType, expected.kind);
    EXPECT_EQ(attack->parts[1].payloads[0].speed, expected.speed);
  }
}

// The wind-up is divided by the cast speed. The rest of the one-second animation is then divided by it again.
TEST(AttackBuilderTest, CastSpeedAppliesTwiceAfterTheWindUp) {
  // At cast speed 0.25 the wind-up takes 0.4 / 0.25 = 1.6 seconds, longer than the whole
  // animation, so the rest is 0 rather than negative.
  const struct {
    float castSpeed, windUp, rest;
  } cases[] = {{1, 0.4f, 1 - 0.4f}, {2, 0.2f, (1 - 0.2f) / 2}, {0.25f, 1.6f, 0}};
  for (const auto& [castSpeed, windUp, rest] : cases) {
    auto group = WithAnimation<PlayerSkillGroup>(0.4f, 1);
    group.SkillClass = SkillClassEnum::MeleeInstant;
    PlayerSkill skill;
    skill.CastSpeed = castSpeed;
    const auto built = combat::BuildSkill(group, skill, {});
    EXPECT_FLOAT_EQ(built->parts[0].duration, windUp) << castSpeed;
    EXPECT_FLOAT_EQ(built->parts[1].duration, rest) << castSpeed;
  }
}

TEST(AttackBuilderTest, EveryEffectTypeExceptStunImmunityCanBeBuilt) {
  // The loop runs over the enum itself, so a type that is added there must be buildable too or
  // this test fails.
  for (const auto& [name, type] : engine::Members<SkillEffectType>()) {
    PlayerSkillEffectGroup group;
    group.Type = type;
    const PlayerSkillEffectLevel level;
    if (type == SkillEffectType::StunImmunity)
      EXPECT_THROW(combat::BuildEffects({{group, level}}), std::runtime_error);
    else
      EXPECT_EQ(combat::BuildEffects({{group, level}}).size(), 1u) << name;
  }
}

// Three effect rows become two effects. The knockback keeps its amount of 3 and takes the stun's
// duration of 2, not the 1 from its own row. The haste stays an effect of its own.
TEST(AttackFactoryTest, StunIsMergedIntoAKnockback) {
  const Tables tables =
      WithSkill({{.SkillGroupID = "slam", .SkillLevel = 1, .CastSpeed = 1}},
                {{.SkillGroupID = "slam", .EffectGroupID = "stun", .SkillLevel = 1, .Duration = 2},
                 {.SkillGroupID = "slam", .EffectGroupID = "push", .SkillLevel = 1, .Duration = 1, .Amount = 3},
                 {.SkillGroupID = "slam", .EffectGroupID = "rage", .SkillLevel = 1}});
  const auto skill = combat::AttackFactory(tables).GetGameSkill("slam", 1);
  EXPECT_EQ(skill->localeID, "slam_name");
  const auto& effects = skill->parts[1].payloads[0].sideEffects;
  // Stops the test here on a wrong count, since the lines below index both elements.
  ASSERT_EQ(effects.size(), 2u);
  const auto& push = dynamic_cast<const combat::KnockbackEffect&>(*effects[0]);
  EXPECT_EQ(push.stunDuration, 2);
  EXPECT_EQ(push.amount, 3);
  // The push group has no resource, so the visuals have to be those of the stun.
  EXPECT_EQ(push.visuals, tables.playerAttacks.resources.Find("stars"));
  const auto& rage = dynamic_cast<const combat::ParameterEffect&>(*effects[1]);
  EXPECT_EQ(rage.type, ParameterEnum::Haste);
  EXPECT_TRUE(rage.isSelf);
}

TEST(AttackFactoryTest, MissingSkillLevelUsesTheOneBelow) {
  const auto level = [](int skillLevel) {
    return PlayerSkillsRow{
        .SkillGroupID = "slam", .SkillLevel = skillLevel, .DamageAmount = 10.0f * skillLevel, .CastSpeed = 1};
  };
  // Level 4 falls into the gap between 3 and 5 and gets the 30 damage of level 3. Gaps are filled
  // only inside the range: 0 and 6 lie outside it and throw.
  const Tables tables = WithSkill({level(1), level(3), level(5)}, {});
  const PlayerSkillGroup& slam = tables.playerAttacks.GetSkillGroup("slam");
  EXPECT_EQ(tables.playerAttacks.GetSkillStats(slam, 4).DamageAmount, 30);
  EXPECT_EQ(tables.playerAttacks.GetSkillStats(slam, 5).DamageAmount, 50);
  for (const int outside : {0, 6})
    EXPECT_THROW(tables.playerAttacks.GetSkillStats(slam, outside), std::invalid_argument);
  EXPECT_THROW(combat::AttackFactory(tables).GetGameSkill("slap", 1), std::invalid_argument);
}
