#include "game/combat/Attack.h"

#include "game/combat/factories/SkillClasses.h"

using combat::AttackPart;
using combat::Payload;
using config::SkillClassEnum;

namespace {

constexpr float range = 5, hitRadius = 3;

// A wind-up and then a hit, as built from the tables.
combat::Skill MakeSkill() {
  combat::Skill skill;
  skill.Parts.resize(2);
  skill.Parts[0].Duration = 0.5f;
  skill.Parts[1].Duration = 0.1f;
  Payload& payload = skill.Parts[1].Payloads.emplace_back();
  payload.Area = std::make_shared<combat::CircularArea>(hitRadius);
  payload.Range = range;
  return skill;
}

combat::Skill MakeSkillOfClass(SkillClassEnum kind, config::SkillSpreading spreading = {}) {
  constexpr float duration = 4;
  combat::Skill skill = MakeSkill();
  ApplySkillClass(skill, kind, duration, spreading);
  return skill;
}

}  // namespace

TEST(AttackTest, AttackReachIncludesMovement) {
  combat::Attack attack;
  attack.Parts.resize(3);
  attack.Parts[0] = {.Duration = 0.4f, .Movement = 2};
  attack.Parts[1].Payloads.push_back({.Area = std::make_shared<combat::CircularArea>(3.0f)});
  attack.Parts[2].Movement = 1;
  EXPECT_EQ(attack.Reach(), 2 + 3 + 1) << "movement after the hit counts as well";
  EXPECT_EQ(attack.DamageDelay(), 0.4f);
}

TEST(PlayerSkillTest, SkillClassDeterminesMovementAndPayload) {
  using MovementTypes = AttackPart::MovementTypes;
  using DurationTypes = Payload::DurationTypes;
  const struct {
    SkillClassEnum kind;
    size_t partThatHits;
    MovementTypes movement;  // of the first part
    DurationTypes duration;
    bool unique;  // hits no target twice
    float reach;  // without the movement of a part that hits
  } cases[] = {
      {SkillClassEnum::DashStart, 0, MovementTypes::Dash, DurationTypes::Instant, false, hitRadius},
      {SkillClassEnum::DashDuring, 0, MovementTypes::Dash, DurationTypes::Channeling, true, hitRadius},
      {SkillClassEnum::LeapEnd, 1, MovementTypes::Leap, DurationTypes::Instant, false, range + hitRadius},
      {SkillClassEnum::MeleeFreeMovement, 0, MovementTypes::Free, DurationTypes::Channeling, false, hitRadius},
      {SkillClassEnum::RangeInstant, 1, MovementTypes::Root, DurationTypes::SingleHitProjectile, false, range},
      {SkillClassEnum::MeleeAura, 1, MovementTypes::Root, DurationTypes::Constant, false, range},
  };
  for (const auto& expected : cases) {
    const combat::Skill skill = MakeSkillOfClass(expected.kind);
    const std::string name(engine::NameOf(expected.kind));
    ASSERT_TRUE(skill.Parts[expected.partThatHits].HasPayloads()) << name;
    EXPECT_FALSE(skill.Parts[1 - expected.partThatHits].HasPayloads()) << name;
    const Payload& payload = skill.Parts[expected.partThatHits].Payloads[0];
    EXPECT_EQ(skill.Parts[0].MovementType, expected.movement) << name;
    EXPECT_EQ(payload.DurationType, expected.duration) << name;
    EXPECT_EQ(payload.IsUniqueTargeting, expected.unique) << name;
    EXPECT_EQ(skill.Reach(), expected.reach) << name;
  }
}

TEST(PlayerSkillTest, SpreadingAuraBecomesAProjectile) {
  const combat::Skill skill = MakeSkillOfClass(SkillClassEnum::MeleeAura, {.Range = 4, .Count = 1, .Length = 2});
  const Payload& payload = skill.Parts[1].Payloads[0];
  EXPECT_EQ(payload.DurationType, Payload::DurationTypes::SingleHitProjectile);
  EXPECT_TRUE(payload.IsSpreading);
}

TEST(AttackExecutionTest, StrikesInFlightKeepTheirAttackAlive) {
  auto skill = std::make_shared<combat::Skill>(MakeSkill());
  const Payload& payload = skill->Parts[1].Payloads[0];
  auto execution = std::make_shared<combat::AttackExecution>(skill, nullptr);
  execution->Strikes[0].Damage = 7;
  const std::shared_ptr<const combat::Strike> strike = combat::ShareStrike(execution, payload);
  execution.reset();
  skill.reset();
  EXPECT_EQ(strike->Damage, 7);
  EXPECT_EQ(strike->Payload->Range, range);
  EXPECT_EQ(strike->execution->Attack->Parts.size(), 2u);
}
