/*
 * Checks what follows from the parts of an attack: its reach, its wind-up and, for skills, what
 * the skill class makes of them. The skill tests start from the same two parts, which
 * ApplySkillClass then changes in place. The last test is about ownership, because a strike can
 * outlive the code that started the attack.
 */
#include "game/combat/Attack.h"

#include "game/combat/factories/SkillClasses.h"

using combat::AttackPart;
using combat::Payload;
using config::SkillClassEnum;

namespace {

// The two differ so that a reach of 3, 5 or 8 shows which of them were counted.
constexpr float range = 5, hitRadius = 3;

// A wind-up and then a hit, as built from the tables.
combat::Skill MakeSkill() {
  combat::Skill skill;
  skill.parts.resize(2);
  skill.parts[0].duration = 0.5f;
  skill.parts[1].duration = 0.1f;
  Payload& payload = skill.parts[1].payloads.emplace_back();
  payload.area = std::make_shared<combat::CircularArea>(hitRadius);
  payload.range = range;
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
  attack.parts.resize(3);
  attack.parts[0] = {.duration = 0.4f, .movement = 2};
  attack.parts[1].payloads.push_back({.area = std::make_shared<combat::CircularArea>(3.0f)});
  attack.parts[2].movement = 1;
  EXPECT_EQ(attack.Reach(), 2 + 3 + 1) << "movement after the hit counts as well";
  // The wind-up is the time before the first part with a payload, here only the 0.4 of the first
  // part.
  EXPECT_EQ(attack.WindUpDuration(), 0.4f);
}

TEST(PlayerSkillTest, SkillClassDeterminesMovementAndPayload) {
  using MovementTypes = AttackPart::MovementTypes;
  using DurationTypes = Payload::DurationTypes;
  const struct {
    SkillClassEnum kind;
    // 0 means that the class has moved the payload from the second part to the first, so that it
    // hits during the movement. The other part must then be empty.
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
    // This has to stop the test on failure, because payloads[0] is read below.
    ASSERT_TRUE(skill.parts[expected.partThatHits].HasPayloads()) << name;
    EXPECT_FALSE(skill.parts[1 - expected.partThatHits].HasPayloads()) << name;
    const Payload& payload = skill.parts[expected.partThatHits].payloads[0];
    EXPECT_EQ(skill.parts[0].movementType, expected.movement) << name;
    EXPECT_EQ(payload.durationType, expected.duration) << name;
    EXPECT_EQ(payload.isUniqueTargeting, expected.unique) << name;
    EXPECT_EQ(skill.Reach(), expected.reach) << name;
  }
}

TEST(PlayerSkillTest, SpreadingAuraBecomesAProjectile) {
  // Without spreading, the same class keeps a Constant payload, as the table above shows.
  const combat::Skill skill = MakeSkillOfClass(SkillClassEnum::MeleeAura, {.range = 4, .count = 1, .length = 2});
  const Payload& payload = skill.parts[1].payloads[0];
  EXPECT_EQ(payload.durationType, Payload::DurationTypes::SingleHitProjectile);
  EXPECT_TRUE(payload.jumps);
}

TEST(AttackExecutionTest, StrikesInFlightKeepTheirAttackAlive) {
  auto skill = std::make_shared<combat::Skill>(MakeSkill());
  const Payload& payload = skill->parts[1].payloads[0];
  auto execution = std::make_shared<combat::AttackExecution>(skill, nullptr);
  execution->strikes[0].damage = 7;
  // The strike lies inside the execution and points to a payload inside the skill. The returned
  // pointer therefore has to keep the execution alive, and that in turn the skill. After both
  // resets it is the only owner left in the test.
  const std::shared_ptr<const combat::Strike> strike = combat::ShareStrike(execution, payload);
  execution.reset();
  skill.reset();
  EXPECT_EQ(strike->damage, 7);
  EXPECT_EQ(strike->payload->range, range);
  EXPECT_EQ(strike->execution->attack->parts.size(), 2u);
}
