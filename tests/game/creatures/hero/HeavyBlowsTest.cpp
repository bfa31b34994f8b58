/*
 * Checks which skills count as an answer to a heavy blow, and where the hero leaps while one is
 * coming. A troll stands 2 units from the hero, AnnounceSlam starts its blow, and Skill and Around
 * build the possible answers. CanAnswerHeavyBlows looks at the skill alone, while
 * SavesFromHeavyBlow also depends on the moment: whether a blow threatens the hero, whether the
 * skill reaches the troll, and whether an answer is already prepared.
 */
#include "game/creatures/hero/HeavyBlows.h"

#include "game/creatures/AttackMovement.h"
#include "tests/support/CombatFixture.h"

using combat::AttackPart;
using combat::CircularArea;
using combat::Payload;
using creatures::SavesFromHeavyBlow;

namespace {

struct HeavyBlowsTest : testing::Test, CombatFixture {
  // All members are initialised before this body runs, so the troll exists here although it's
  // declared at the end.
  HeavyBlowsTest() {
    hero.AttachAgent();
    troll.AttachAgent();
    constexpr float speed = 1;
    hero.Movement().AttachedAgent()->MoveTo(troll.Movement().AttachedAgent(), speed);
    hero.SetCurrentTarget(&troll);
  }

  // The troll strikes everything within 3 units, after 1.5 seconds.
  void AnnounceSlam(bool isInterruptible = false) {
    const auto slam = std::make_shared<combat::BasicAttack>();
    slam->isHeavyBlow = true;
    slam->isInterruptible = isInterruptible;
    slam->parts = {{.duration = 1.5f}, {.payloads = {{.area = std::make_shared<CircularArea>(3.0f)}}}};
    troll.Attacker().basicAttacks = {slam};
    troll.Send(creatures::Event::Attack);
    // The troll needs a moment to begin the attack. Before that, there is no blow to answer.
    Frames(2);
  }
  static combat::Skill Skill(Payload payload, AttackPart windUp = {.duration = 0.5f}) {
    combat::Skill skill;
    skill.parts = {std::move(windUp), {.payloads = {std::move(payload)}}};
    return skill;
  }
  static Payload Around(float reach, std::shared_ptr<combat::SkillEffect> effect = nullptr) {
    Payload payload{.baseDamage = 1, .area = std::make_shared<CircularArea>(reach)};
    if (effect) payload.sideEffects.push_back(std::move(effect));
    return payload;
  }
  static std::shared_ptr<combat::SkillEffect> Armour() {
    const auto armour = std::make_shared<combat::ParameterEffect>();
    armour->type = config::ParameterEnum::Armour;
    // The armour goes to whoever uses the skill, not to those it hits, which makes the skill a
    // shield.
    armour->isSelf = true;
    return armour;
  }

  const AttackPart leap{.targetingType = AttackPart::TargetingTypes::Farthest,
                        .duration = 0.5f,
                        .movement = 6,
                        .movementType = AttackPart::MovementTypes::Leap};
  Monster& troll = Add({2, 0});
};

}  // namespace

TEST_F(HeavyBlowsTest, SkillSavesTheHeroIfItStopsTheBlowOrTakesThemAwayFromIt) {
  const auto stun = std::make_shared<combat::StunEffect>();
  Payload shot = Around(0, stun);
  // The area itself has no size, so only the range lets this stun reach the troll.
  shot.range = 8;
  const struct {
    const char* what;
    combat::Skill skill;
    // The first value says whether the skill can answer blows at all, the second whether it does
    // so from here. A stun with a reach of 1 can, but the troll is 2 units away.
    bool helps, saves;
  } skills[] = {{"damage", Skill(Around(3)), false, false},
                {"a stun", Skill(Around(3, stun)), true, true},
                {"a stun that doesn't reach the troll", Skill(Around(1, stun)), true, false},
                {"a stun from afar", Skill(shot), true, true},
                {"a shield", Skill(Around(2, Armour())), true, true},
                {"a leap", Skill(Around(2), leap), true, true}};
  const auto expectAll = [&](bool isBlowComing) {
    for (const auto& [what, skill, helps, saves] : skills) {
      EXPECT_EQ(creatures::CanAnswerHeavyBlows(skill), helps) << what;
      EXPECT_EQ(SavesFromHeavyBlow(hero, skill), isBlowComing && saves) << what << ", " << isBlowComing;
    }
  };
  expectAll(false);
  AnnounceSlam();
  expectAll(true);
  // The hero is now 5 units from the troll and outside the area of 3, so there is nothing to be
  // saved from.
  hero.Owner().SetPosition({-3, 0, 0});
  expectAll(false);
}

TEST_F(HeavyBlowsTest, AnyHitEndsACurse) {
  AnnounceSlam(true);
  // Plain damage is enough if the blow is interruptible, but it must reach the troll at 2 units.
  EXPECT_TRUE(SavesFromHeavyBlow(hero, Skill(Around(3))));
  EXPECT_FALSE(SavesFromHeavyBlow(hero, Skill(Around(1)))) << "doesn't reach the caster";
}

// Otherwise, they land right behind an enemy.
TEST_F(HeavyBlowsTest, HeroLeapsOffTheMark) {
  const combat::Skill skill = Skill(Around(2), leap);
  const auto distanceFromTroll = [&] {
    // Part 0 is the wind-up, which is also the part that leaps.
    return engine::Distance(creatures::FindLanding(hero, skill, skill.parts[0]), troll.LocalPosition());
  };
  Frames(2);
  EXPECT_LT(distanceFromTroll(), 1.1f);
  AnnounceSlam();
  // The area ends at 3 units, and the hero's body needs some space beyond it.
  EXPECT_GT(distanceFromTroll(), 3.4f);
}

TEST_F(HeavyBlowsTest, OneAnswerIsEnough) {
  const auto shield = std::make_shared<combat::Skill>(Skill(Around(2, Armour())));
  AnnounceSlam();
  EXPECT_TRUE(SavesFromHeavyBlow(hero, *shield));
  // The prepared shield already answers this blow, so using a second skill, even the same one,
  // would be a waste.
  hero.Attacker().SetPreparedAttack(shield);
  EXPECT_FALSE(SavesFromHeavyBlow(hero, *shield));
}
