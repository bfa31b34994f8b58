/*
 * Places monsters at chosen points around the hero, who stands at the origin, and checks which of
 * them the targeting functions pick. The simple search goes by distance, the search for skills
 * counts hits per aim, and the payload search also looks at what the monsters are doing. Dead
 * monsters are passed over in all of this, and a listed arena opponent overrides the rest.
 */
#include "game/creatures/hero/Targets.h"

#include "tests/support/CombatFixture.h"

using creatures::FindMonsterInReach;
using creatures::Preference;

namespace {
struct TargetsTest : testing::Test, CombatFixture {};
}  // namespace

TEST_F(TargetsTest, NearestOrFarthestTargetWithinADistanceIsFound) {
  Monster &near = Add({2, 0}), &far = Add({0, 5}), &dead = Add({1, 0});
  dead.Die();
  EXPECT_EQ(FindMonsterInReach(hero, 9, Preference::Closest), &near);
  EXPECT_EQ(FindMonsterInReach(hero, 9, Preference::Farthest), &far);
  EXPECT_EQ(FindMonsterInReach(hero, 4, Preference::Farthest), &near);
  // Within 1.5 units there is only the dead monster at distance 1, so nothing is found.
  EXPECT_EQ(FindMonsterInReach(hero, 1.5f, Preference::Closest), nullptr);
  // The payload's range is compared with squared distances: near gives 4, which is within 9, but
  // far gives 25. The volley has room for five targets, so it is the range that leaves far out.
  constexpr float squaredDistance = 3 * 3;
  const combat::Payload volley{.range = squaredDistance, .volleySize = 5};
  EXPECT_EQ(creatures::FindPayloadTargets(hero, volley, {}), (combat::Area::Targets{&near}));
}

TEST_F(TargetsTest, SkillsAreAimedWhereTheyHitTheMostEnemies) {
  Add({1, 0});
  Monster& first = Add({0, 3});
  Add({0, 4});
  // Aimed at {1, 0}, the 60 degree sector hits one monster; aimed along the other axis, it hits
  // both at 3 and 4. The nearest monster therefore loses.
  const combat::Payload fan{.baseDamage = 1, .area = std::make_shared<combat::SectorArea>(5.0f, 60)};
  EXPECT_EQ(creatures::FindTargetWithMostHits(hero, fan, 5), &first);
  const combat::Payload blast{.baseDamage = 1, .area = std::make_shared<combat::CircularArea>(1.0f), .range = 5};
  EXPECT_EQ(creatures::FindTargetWithMostHits(hero, blast, 5), &first);
}

TEST_F(TargetsTest, SkillsAreForWhoeverIsAboutToStrikeAHeavyBlow) {
  Monster &near = Add({2, 0}), &troll = Add({4, 0});
  const auto point = std::make_shared<combat::PointArea>();
  // The two payloads differ only in base damage, and only the one with damage is redirected to the
  // troll.
  const combat::Payload arrow{.area = point, .range = 8}, skill{.baseDamage = 1, .area = point, .range = 8};
  const auto targetOf = [&](const combat::Payload& payload) {
    return creatures::FindPayloadTargets(hero, payload, combat::AttackPart::TargetingTypes::Closest);
  };
  EXPECT_EQ(targetOf(skill), (combat::Area::Targets{&near}));

  const auto slam = std::make_shared<combat::BasicAttack>();
  slam->isHeavyBlow = true;
  slam->parts = {{.duration = 1.5f}, {.payloads = {{.area = std::make_shared<combat::CircularArea>(3.0f)}}}};
  troll.Attacker().basicAttacks = {slam};
  troll.Send(creatures::Event::Attack);
  // The slam has a first part of 1.5 seconds without a payload, so after two frames the blow is
  // still to come.
  Frames(2);
  EXPECT_EQ(targetOf(skill), (combat::Area::Targets{&troll}));
  EXPECT_EQ(targetOf(arrow), (combat::Area::Targets{&near}));
}

TEST_F(TargetsTest, ArenaOpponentHidesAllOtherTargets) {
  Monster& opponent = Add({4, 0});
  Add({2, 0});
  creatures::MonstersIn(room).arenaOpponents.push_back(opponent);
  EXPECT_EQ(FindMonsterInReach(hero, 9, Preference::Closest), &opponent);
  opponent.Die();
  // The dead opponent is still listed and goes on hiding the living monster at distance 2.
  EXPECT_EQ(FindMonsterInReach(hero, 9, Preference::Closest), nullptr);
}
