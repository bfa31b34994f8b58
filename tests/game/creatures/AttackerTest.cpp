/*
 * Lets the hero and monsters attack in a simulated fight and checks timing, damage, cooldowns,
 * movement and combos. A test first gives the creature its attacks, as basic attacks or as a
 * prepared skill, then sends Event::Attack and advances the game with Frames or Seconds; nothing
 * happens in between without them. The parts of an attack run one after another: a part without
 * payloads serves as the wind-up, and one with payloads strikes. Times are checked with some
 * margin, since the game moves in steps of a sixtieth of a second.
 */
#include "game/creatures/Attacker.h"

#include "engine/core/Time.h"
#include "game/creatures/hero/HeroAttacks.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/TestRooms.h"

using combat::AttackPart;
using config::ComboPose;
using config::ComboType;
using config::ParameterEnum;
using creatures::BaseCreature;
using creatures::Event;

namespace {

struct AttackerTest : testing::Test, CombatFixture {
  // Seconds until the creature's attack is over.
  double TimeOf(BaseCreature& creature) {
    const double start = engine::Time::Now();
    // Gives up after 600 frames, which are ten seconds, so that an attack that never ends gives a
    // wrong time instead of an endless loop.
    for (int i = 0; i < 600 && creature.IsAttacking(); ++i) Frames();
    return engine::Time::Now() - start;
  }
};

// Skills and basic attacks both have an id and parts, so one template makes either. Whatever is
// special to the type is set by the caller.
template <class Attack>
std::shared_ptr<Attack> MakeAttack(std::string id, std::vector<AttackPart> parts) {
  auto attack = std::make_shared<Attack>();
  attack->id = std::move(id);
  attack->parts = std::move(parts);
  return attack;
}

// A part with a single payload that strikes in a circle. Tests that need more damage or a second
// blow change the payloads of the result.
AttackPart Hit(float duration, float reach) {
  return {.duration = duration, .payloads = {{.area = std::make_shared<combat::CircularArea>(reach)}}};
}

// Replaces all skills of the creature, so the new one is at skillStates[0]. That doesn't start it:
// it must be passed to SetPreparedAttack before Event::Attack is sent.
std::shared_ptr<combat::Skill> GiveSkill(BaseCreature& creature, std::vector<AttackPart> parts) {
  auto skill = MakeAttack<combat::Skill>("whirl", std::move(parts));
  skill->cooldown = 10;
  creature.Attacker().skillStates = {{creature, skill}};
  return skill;
}

// Makes a combo attack with one part of 0.1 seconds. The poses are stored as plain integers, hence
// the casts.
std::shared_ptr<combat::BasicAttack> ComboAttack(std::string id, ComboType type, ComboPose start, ComboPose end) {
  auto attack = MakeAttack<combat::BasicAttack>(std::move(id), {Hit(0.1f, 3)});
  attack->comboType = type;
  attack->startPose = static_cast<int>(start);
  attack->endPose = static_cast<int>(end);
  return attack;
}

}  // namespace

TEST_F(AttackerTest, AttackLastsAsLongAsItsParts) {
  for (float speed : {1.0f, 2.0f}) {
    Monster& monster = Add({3, 0}, {{ParameterEnum::AttackSpeed, speed}});
    monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("swing", {{.duration = 0.5f}, Hit(0.1f, 2)})};
    monster.Send(Event::Attack);
    // One extra frame for the start of each part, and one to leave the attack.
    EXPECT_NEAR(TimeOf(monster), 0.6 / speed + 3 / 60.0, 1.5 / 60);
  }
}

// It hits five times a second, so a faster hero would otherwise do less damage with it.
TEST_F(AttackerTest, WhirlLastsEquallyLongAtAnyAttackSpeed) {
  for (float speed : {1.0f, 2.0f}) {
    Monster& monster = Add({3, 0}, {{ParameterEnum::AttackSpeed, speed}});
    AttackPart whirl = Hit(0.6f, 2);
    // Free movement is what exempts the attack from the speed. Otherwise the 0.6 seconds would
    // shrink to 0.3 in the second round.
    whirl.movementType = AttackPart::MovementTypes::Free;
    monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("whirl", {whirl})};
    monster.Send(Event::Attack);
    EXPECT_NEAR(TimeOf(monster), 0.6 + 2 / 60.0, 1.5 / 60);
  }
}

TEST_F(AttackerTest, AttackHitsAfterItsWindUp) {
  for (float speed : {1.0f, 2.0f}) {
    // The hero is the same in both rounds, so the factors add up: times 1 first, then times 2.
    dynamic_cast<combat::MonsterStats&>(hero.Stats()).MultiplyParameter(ParameterEnum::AttackSpeed, speed);
    hero.Stats().UpdateValues();
    hero.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("swing", {{.duration = 0.5f}, Hit(0.1f, 2)})};
    Monster &near = Add({1.5f, 0}), &far = Add({4, 0});
    hero.Send(Event::Attack);
    // This is exactly the wind-up. The strike belongs to the next part, which begins within the
    // three frames below.
    Seconds(0.5 / speed);
    EXPECT_EQ(near.Stats().CurrentLife(), 100);
    Frames(3);
    constexpr float damagePerSecond = 10, duration = 0.6f;  // of the whole attack at normal speed
    // The damage is 10 * 0.6 = 6 at both speeds: a faster attack isn't weaker, it just comes
    // sooner.
    EXPECT_FLOAT_EQ(near.Stats().CurrentLife(), 100 - damagePerSecond * duration);
    EXPECT_EQ(far.Stats().CurrentLife(), 100);
    Seconds(1);
    // The next round adds another monster at the same spot, so this one has to go.
    near.Die();
  }
}

TEST_F(AttackerTest, HeroTurnsToTheTargetButMonstersDont) {
  // The sector is too narrow to cover both monsters, which stand at a right angle as seen from the
  // hero. So a hit tells which way the attacker was facing.
  const AttackPart narrow{.duration = 0.1f, .payloads = {{.area = std::make_shared<combat::SectorArea>(3, 70)}}};
  const auto swing = MakeAttack<combat::BasicAttack>("swing", {{.duration = 0.5f}, narrow});
  Monster &beside = Add({2, 0}, {{ParameterEnum::DamagePerSecond, 10}}), &ahead = Add({0, 2});
  const auto strike = [&](BaseCreature& attacker, BaseCreature& target) {
    attacker.SetCurrentTarget(&target);
    attacker.Attacker().basicAttacks = {swing};
    attacker.Send(Event::Attack);
    // The attack takes 0.6 seconds, so it is over before the next strike begins.
    Seconds(0.7);
  };
  strike(hero, beside);
  EXPECT_LT(beside.Stats().CurrentLife(), 100);
  EXPECT_EQ(ahead.Stats().CurrentLife(), 100);
  // The monster has the hero as its target, and the hero is within its radius of 3. It misses only
  // because it doesn't turn.
  strike(beside, hero);
  EXPECT_EQ(hero.Stats().CurrentLife(), 100);
}

TEST_F(AttackerTest, AttackKeepsItsDirectionIfTheTargetIsLost) {
  hero.SetCurrentTarget(&Add({2, 0}));
  hero.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("swing", {{.duration = 0.3f}, Hit(0.3f, 2)})};
  hero.Send(Event::Attack);
  Seconds(0.25);
  // The hero is still winding up here and has turned to the target. After the next wait, the
  // strike has begun, so the direction must hold across both parts.
  const engine::Vector3 facing = hero.Owner().Forward();
  hero.SetCurrentTarget(nullptr);
  Seconds(0.25);
  EXPECT_NEAR(engine::Distance(hero.Owner().Forward(), facing), 0, 0.01f);
}

TEST_F(AttackerTest, MonsterHitsIfItsAreaTouchesTheHero) {
  // The hero's centre is 2.3 away and the radius is 2. The hit counts because the hero's body
  // reaches into the circle.
  Monster& monster = Add({2.3f, 0}, {{ParameterEnum::DamagePerSecond, 10}});
  monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("swing", {Hit(0.1f, 2)})};
  monster.Send(Event::Attack);
  Frames(3);
  EXPECT_LT(hero.Stats().CurrentLife(), 100);
}

TEST_F(AttackerTest, DamageIsRolledWhenTheAttackStarts) {
  Monster& monster = Add({3, 0}, {{ParameterEnum::DamagePerSecond, 10}});
  monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("swing", {{.duration = 0.4f}, Hit(0.1f, 2)})};
  monster.Send(Event::Attack);
  auto& stats = dynamic_cast<combat::MonsterStats&>(monster.Stats());
  stats.MultiplyParameter(ParameterEnum::DamagePerSecond, 3);
  stats.UpdateValues();
  // Stops within the second part, which runs from 0.4 to 0.5 seconds, while the execution and its
  // strikes still exist.
  Seconds(0.45);
  // 10 damage per second over 0.5 seconds make 5. With the tripled value it would be 15.
  EXPECT_FLOAT_EQ(monster.Attacker().Execution()->strikes.at(0).damage, 5);
}

TEST_F(AttackerTest, EveryHitOfASkillDealsDamage) {
  AttackPart hit = Hit(0.5f, 3);
  hit.payloads[0].baseDamage = 2;  // times the hero's damage per second
  // The same part twice, so the skill strikes twice within one second.
  const auto skill = GiveSkill(hero, {hit, hit});
  Monster& enemy = Add({2, 0});
  hero.Attacker().SetPreparedAttack(skill);
  hero.Send(Event::Attack);
  Seconds(1.2);
  // Each hit deals 2 * 10 damage per second over the skill's whole second, which is 20. The two
  // hits leave 60.
  EXPECT_FLOAT_EQ(enemy.Stats().CurrentLife(), 100 - 2 * 20);
}

TEST_F(AttackerTest, CooldownStartsWhenTheSkillEndsOrIsInterrupted) {
  Monster& monster = Add({3, 0});
  GiveSkill(monster, {{.duration = 1}, Hit(0.1f, 2)});
  creatures::ActiveSkillState& state = monster.Attacker().skillStates[0];
  EXPECT_TRUE(state.IsAvailable());
  monster.Attacker().SetPreparedAttack(state.skill);
  // The skill is taken as soon as it is prepared, before the attack begins, so it can't be chosen
  // a second time.
  EXPECT_FALSE(state.IsAvailable());
  monster.Send(Event::Attack);
  Seconds(0.5);
  EXPECT_TRUE(state.isBlocked);
  // The hit ends the attack after half of its wind-up. The block is lifted and the full cooldown
  // of 10 begins at this moment, not when the skill started.
  monster.Send(Event::GotHit);
  EXPECT_FALSE(state.isBlocked);
  EXPECT_FLOAT_EQ(state.TimeLeftToReload(), 10);
  // Together with the wait below, this brackets the end of the cooldown: 9.9 seconds are too few,
  // 10.1 are enough.
  Seconds(9.9);
  EXPECT_FALSE(state.IsAvailable());
  Seconds(0.2);
  EXPECT_TRUE(state.IsAvailable());
}

TEST_F(AttackerTest, CooldownReductionMakesSkillsReadyEarlier) {
  // A reduction of 0.2 shortens the cooldown from 10 to 8 seconds, so the skill is still loading
  // after 7.9 and ready after 8.1.
  Monster& monster = Add({3, 0}, {{ParameterEnum::CooldownReduction, 0.2f}});
  GiveSkill(monster, {Hit(0.1f, 2)});
  creatures::ActiveSkillState& state = monster.Attacker().skillStates[0];
  state.StartCooldown();
  Seconds(7.9);
  EXPECT_FALSE(state.IsAvailable());
  Seconds(0.2);
  EXPECT_TRUE(state.IsAvailable());
}

// The first blow kills the hero. That stops the attack in the middle of its update, before the second blow.
TEST_F(AttackerTest, AttackEndsWhenAReflectedBlowKillsTheHero) {
  AttackPart hit = Hit(0.5f, 3);
  hit.payloads[0].baseDamage = 2;  // times the hero's damage per second
  // Both payloads are in the same part, so they strike in the same update. Two parts wouldn't do,
  // as the hero's death would come between their updates.
  hit.payloads.push_back(hit.payloads[0]);
  Monster& thorny = Add({2, 0}, {{ParameterEnum::Life, 100}, {ParameterEnum::Reflection, 10}});
  hero.Attacker().SetPreparedAttack(GiveSkill(hero, {hit}));
  hero.Send(Event::Attack);
  Seconds(1);
  EXPECT_FALSE(hero.IsAlive());
  // One blow deals 2 * 10 * 0.5 seconds = 10. Ten times that is reflected, which is the hero's
  // whole life of 100. A second blow would leave the monster with 80.
  EXPECT_FLOAT_EQ(thorny.Stats().CurrentLife(), 100 - 10);
}

TEST_F(AttackerTest, PooledMonstersForgetTheirAttack) {
  Monster& monster = Add({3, 0});
  const auto skill = GiveSkill(monster, {{.duration = 1}, Hit(0.1f, 2)});
  monster.Attacker().SetPreparedAttack(skill);
  monster.Send(Event::Attack);
  // Prepares the skill again while it is running, so that there is both a current and a prepared
  // attack to forget.
  monster.Attacker().SetPreparedAttack(skill);
  monster.OnGetFromPool();
  EXPECT_EQ(monster.Attacker().CurrentAttack(), nullptr);
  EXPECT_EQ(monster.Attacker().PreparedAttack(), nullptr);
}

TEST_F(AttackerTest, TargetedHeroSkillNeedsATargetInReach) {
  GiveSkill(hero, {Hit(0.1f, 4)})->isTargetRequired = true;
  // A reference to the hero's own state, so each question below is answered for the present
  // position and life of the monster.
  const creatures::ActiveSkillState& state = hero.Attacker().skillStates[0];
  EXPECT_FALSE(state.IsAvailable());
  Monster& monster = Add({5, 0});
  EXPECT_FALSE(state.IsAvailable());
  // The skill reaches 4 units: the monster was too far away at 5 and is close enough at 3.9. A
  // dead one doesn't count, however near.
  monster.Owner().SetPosition({3.9f, 0, 0});
  EXPECT_TRUE(state.IsAvailable());
  monster.Die();
  EXPECT_FALSE(state.IsAvailable());
}

// Halfway through the leap, the monster is two units above the ground. It lands where it touches the hero, not behind
// them.
TEST_F(AttackerTest, LeapRisesAndLandsAtTheHero) {
  Monster& monster = Add({-3, 0});
  // The full movement would carry the monster from -3 to 1, past the hero at 0. It stops at -1,
  // where the bodies meet.
  AttackPart leap{.duration = 1, .movement = 4, .movementType = AttackPart::MovementTypes::Leap};
  monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("leap", {leap})};
  monster.Send(Event::Attack);
  Seconds(0.5);
  EXPECT_NEAR(monster.Position().y, 2, 0.02f);
  Seconds(0.6);
  EXPECT_EQ(monster.Position().y, 0);
  EXPECT_NEAR(engine::Distance(monster.Position2D(), {-1, 0}), 0, 0.1f);
}

TEST_F(AttackerTest, DashUpAStairDoesntLeadThroughItsSteps) {
  // Each of the six rows is low on the left and one unit higher on the right.
  const auto file = RoomFromText("hall", std::vector<std::string>(6, "000111"));
  // Puts a stair into column 2 of every row, rising to the right, so there is no way around it.
  for (int y = 0; y < 6; ++y) {
    const world::Cell cell{2, y};
    file->Grid.floors[file->Grid.Index(cell)] = -1;
    file->Grid.StairAt(cell) = {.direction = {1, 0}, .state = world::StairInfo::State::Stair};
  }
  world::Room& stairway = AddRoom(file);
  Monster& monster = Add({-3.5f, 0});
  hero.Owner().SetPosition({4, 1, 0});
  hero.SetCurrentRoom(&stairway);
  monster.SetCurrentRoom(&stairway);

  AttackPart dash{.duration = 1, .movement = 7, .movementType = AttackPart::MovementTypes::Dash};
  monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("dash", {dash})};
  monster.Send(Event::Attack);
  while (monster.IsAttacking()) {
    Frames();
    // The room's own height below the monster, which grows along the stair. The monster may be
    // above it at times but never below.
    const float floor = stairway.LocalToWorld(monster.LocalPosition()).y;
    // An assertion rather than an expectation, so the first step that cuts through the stair ends
    // the test instead of reporting every frame after it.
    ASSERT_GE(monster.Position().y, floor) << monster.Position().x;
  }
  // Shows that the dash really went up. A monster stopped in front of the stair would pass the
  // check in the loop.
  EXPECT_GT(monster.Position().x, 2);
}

TEST_F(AttackerTest, MonsterKilledInALeapFallsDown) {
  Monster& monster = Add({-3, 0});
  AttackPart leap{.duration = 1, .movement = 4, .movementType = AttackPart::MovementTypes::Leap};
  monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("leap", {leap})};
  monster.Send(Event::Attack);
  Seconds(0.5);
  // The monster is at the top of its leap, two units up. Its attack ends here, so the fall has to
  // come from elsewhere.
  monster.Die();
  Seconds(0.4);
  EXPECT_EQ(monster.Position().y, 0);
}

// Combos

// A combo consists of a `Static` attack, an `Inact` attack and up to three `Act` attacks. Each starts in the pose where
// the last one ended; after `Free`, any pose will do.
TEST_F(AttackerTest, ComboAttacksHaveMatchingPoses) {
  using enum ComboPose;
  const auto first = ComboAttack("first", ComboType::Static, Left, Right);
  // The first attack ends in Right. In case one, "in" fits and ends in Free, so "act" follows and
  // can repeat until the limit of three. In case two, "act" needs Right but "in" ends in Left. In
  // case three, "in" itself needs Left, so nothing follows.
  const struct {
    combat::ComboSeries attacks;
    std::string series;
  } cases[] = {
      {{ComboAttack("in", ComboType::Inact, Right, Free), ComboAttack("act", ComboType::Act, Left, Free)},
       "in act act act "},
      {{ComboAttack("in", ComboType::Inact, Right, Left), ComboAttack("act", ComboType::Act, Right, Left)}, "in "},
      {{ComboAttack("in", ComboType::Inact, Left, Left), ComboAttack("act", ComboType::Act, Right, Left)}, ""},
  };
  for (const auto& [attacks, expected] : cases) {
    std::string series;
    // There is one attack of each type, so the random generator has nothing to choose between.
    for (auto& attack : creatures::PrepareComboAttackSeries(*first, attacks, game.gameRnd)) series += attack->id + " ";
    EXPECT_EQ(series, expected);
  }
}

TEST_F(AttackerTest, ComboContinuesIfTheTargetCantBePushed) {
  for (bool canBePushed : {false, true}) {
    Monster& target = Add({2, 0});
    target.Stats().canBePushed = canBePushed;
    hero.Attacker().basicAttacks = {ComboAttack("first", ComboType::Static, ComboPose::Left, ComboPose::Right),
                                    ComboAttack("in", ComboType::Inact, ComboPose::Right, ComboPose::Left)};
    hero.SetCurrentTarget(&target);
    hero.Owner().LookAt(target.Position());
    hero.Send(Event::Attack);
    // The first attack is over after about 0.1 seconds, so this moment lies within the second one,
    // if there is one.
    Seconds(0.17);  // each attack takes 0.1
    const combat::Attack* follower = hero.Attacker().CurrentAttack();
    EXPECT_EQ(follower ? follower->id : "none", canBePushed ? "none" : "in");
    Seconds(0.2);
    EXPECT_TRUE(hero.IsIdling());
    // Takes the target out of the fight. The next round puts a new one at the same place, and the
    // old one could be hit or chosen instead.
    target.Owner().SetActive(false);
    target.SetAlive(false);
  }
}

// The current target is beside the hero, so the combo can only go on with one in front of them.
TEST_F(AttackerTest, ComboDoesntGoThroughATargetThatHidesTheNext) {
  hero.Attacker().basicAttacks = {ComboAttack("first", ComboType::Static, ComboPose::Left, ComboPose::Right)};
  const auto next = ComboAttack("in", ComboType::Inact, ComboPose::Right, ComboPose::Left);
  // The last two stand in one line with the hero, at 0.8 and 2.5. The first is at a right angle to
  // them.
  Monster &beside = Add({0, 2}), &tooClose = Add({0.8f, 0}), &behind = Add({2.5f, 0});
  dynamic_cast<combat::MonsterStats&>(beside.Stats()).canBePushed = false;
  hero.SetCurrentTarget(&beside);
  hero.Owner().LookAt(behind.Position());
  hero.Send(Event::Attack);
  // The near monster is no target for the combo, yet it stands in the way of the one behind it, so
  // there is none at all.
  EXPECT_EQ(creatures::GetComboTarget(hero, *next), nullptr);
  tooClose.SetAlive(false);
  EXPECT_EQ(creatures::GetComboTarget(hero, *next), &behind);
}
