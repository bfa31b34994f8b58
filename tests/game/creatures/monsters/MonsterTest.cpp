/*
 * Runs real monsters against a hero at the origin and follows them from noticing to chasing,
 * attacking, dying and being reused from the pool. Put equips each monster with one harmless
 * attack and a known vision range, so that distances alone decide what it does. Tests change the
 * state directly and then let frames pass, because the monsters react while the simulation runs.
 * Tests that try several cases in the same room remove each monster before the next where it could
 * interfere.
 */
#include "engine/render/components/ModelView.h"
#include "engine/scene/ComponentClass.h"
#include "game/app/Session.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/monsters/RangedMonster.h"
#include "game/creatures/monsters/ZergMonster.h"
#include "game/presentation/effects/EliteLook.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "tests/support/CombatFixture.h"

using creatures::BaseMonster;
using creatures::Event;
using engine::Vector2;

namespace {

// Builds an attack with a wind-up of 0.5 seconds and a short second part that carries the payload.
// The payload does no damage, so the hero survives however long a test runs.
template <class Attack>
std::shared_ptr<Attack> MakeAttack(const char* id, float reach) {
  auto attack = std::make_shared<Attack>();
  attack->id = id;
  combat::Payload payload{.isNoDamage = true, .area = std::make_shared<combat::PointArea>(), .range = reach};
  attack->parts = {{.duration = 0.5f}, {.duration = 0.1f, .payloads = {payload}}};
  return attack;
}
std::shared_ptr<combat::Skill> MakeSkill(const char* id, float reach) {
  auto skill = MakeAttack<combat::Skill>(id, reach);
  skill->isTargetRequired = true;
  return skill;
}

// Drops no loot, because that would need the rest of the game.
template <class T>
struct WithoutLoot : T {
  void OnKilled() override {}
};

// Takes all decisions away from the opponent, so that it does only what a test sends to it.
struct IdleOpponent : creatures::ArenaOpponent {
  bool CanAct() override { return false; }
  void Chase() override {}
  void SetUpSounds() override {}
};

struct MonsterTest : testing::Test, CombatFixture {
  combat::Payload payload;
  // Points to the payload above, so both must live equally long. Hit overwrites the damage before
  // each use.
  combat::Strike strike{nullptr, &payload, 0};

  // The default reach of 2 is well below the vision range of 6, so a monster that sees the hero
  // usually has to walk before it can attack.
  template <class T = BaseMonster>
  T& Put(Vector2 position, float reach = 2) {
    T& monster = CombatFixture::Add<WithoutLoot<T>>(position);
    monster.Stats().visionRange = 6;
    monster.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("blow", reach)};
    return monster;
  }
  void Hit(BaseMonster& monster, float damage) {
    strike.damage = damage;
    monster.TakeDamage(strike, &hero, {});
  }
};

}  // namespace

TEST_F(MonsterTest, MonstersApproachAndAttackAHeroTheySee) {
  // With a vision range of 6, the monster at 5 sees the hero and the one at 7 doesn't.
  BaseMonster &near = Put({5, 0}), &far = Put({0, 7});
  Frames(2);
  EXPECT_TRUE(near.IsMoving());
  Seconds(2);
  EXPECT_TRUE(near.IsAttacking());
  EXPECT_LE(engine::Length(near.LocalPosition()), 2.1f);
  EXPECT_TRUE(far.IsIdling());
  EXPECT_EQ(far.LocalPosition(), Vector2(0, 7));
}

// They all come from the same side, where there is only room for three.
TEST_F(MonsterTest, WholePackFitsAroundTheHero) {
  std::vector<BaseMonster*> pack;
  for (float z : {-1.2f, 0.0f, 1.2f}) {
    for (float x : {4.0f, 5.2f}) pack.push_back(&Put({x, z}));
  }
  Seconds(8);
  // The limit is the reach of 2 with a small tolerance, so all six must have found a place to
  // strike from, not just a place in the crowd.
  for (BaseMonster* monster : pack) EXPECT_LE(engine::Length(monster->LocalPosition()), 2.1f);
}

TEST_F(MonsterTest, HurtMonsterAlertsItsPack) {
  const auto pack = std::make_shared<creatures::Pack>();
  // All three stand 8 units away, beyond their vision of 6. Only the hit and the shared pack can
  // wake them, and the stranger has no pack.
  BaseMonster &hurt = Put({8, 0}), &packmate = Put({-8, 0}), &stranger = Put({0, 8});
  for (BaseMonster* member : {&hurt, &packmate}) {
    member->pack = pack;
    pack->members.push_back(member);
  }
  Hit(hurt, 1);
  EXPECT_TRUE(packmate.IsMoving());
  EXPECT_TRUE(stranger.IsIdling());
}

TEST_F(MonsterTest, MonstersIgnoreADeadHero) {
  BaseMonster& monster = Put({5, 0});
  Frames(2);
  hero.SetAlive(false);
  Frames(2);
  EXPECT_TRUE(monster.IsIdling());
  hero.SetAlive(true);
  Frames(2);
  EXPECT_TRUE(monster.IsMoving());
}

TEST_F(MonsterTest, SkillsWaitForTheirInitialCooldown) {
  const struct {
    const char* why;
    bool isBossSkill, isBoss;
    double after;
    const char* next;
  } cases[] = {
      {"too early", false, false, 3.9, "blow"},
      {"ready", false, false, 4.2, "skill"},
      {"a boss skill of an ordinary monster", true, false, 4.2, "blow"},
      {"a boss skill of a boss", true, true, 4.2, "skill"},
  };
  // Each case isolates one condition for using a skill: the initial cooldown of 4 seconds, tested
  // on both sides at 3.9 and 4.2, and the rule that boss skills are for bosses.
  for (const auto& [why, isBossSkill, isBoss, after, next] : cases) {
    BaseMonster& monster = Put({8, 0});
    monster.isBoss = isBoss;
    const auto skill = MakeSkill("skill", 2);
    skill->isBoss = isBossSkill;
    skill->initialCooldown = 4;
    monster.Attacker().skillStates.emplace_back(monster, skill);
    monster.Attacker().skillStates.back().cooldownStartedTime = -100;  // its normal cooldown is over
    // The wait counts from here, so this has to come before the time passes.
    monster.NoticeHero();
    hero.SetAlive(false);  // so that the monsters stay where they are
    Seconds(after);
    hero.SetAlive(true);
    monster.Attacker().SetPreparedAttack(nullptr);  // so that it chooses again
    EXPECT_EQ(monster.Attacker().GetOrChooseAttack()->id, next) << why;

    // A new life starts the initial cooldown again, so even the cases that had their skill ready
    // fall back to the blow.
    monster.OnGetFromPool();
    monster.NoticeHero();
    EXPECT_EQ(monster.Attacker().GetOrChooseAttack()->id, "blow") << why << ", but it starts a new life";
    monster.Owner().DestroyNow();
  }
}

TEST_F(MonsterTest, ReusedMonstersLiveAgainWithTheAttacksOfTheirNewKind) {
  auto& monster = Put<creatures::RangedMonster>({8, 0});
  monster.Attacker().skillStates.emplace_back(monster, MakeSkill("web", 2));
  Hit(monster, 1000);
  // Just past the 0.5 seconds after which a small body may disappear.
  Seconds(0.6);
  ASSERT_TRUE(monster.HasFinishedDying());

  const auto goblin = std::make_shared<combat::MonsterStats>();
  goblin->attacks = {MakeAttack<combat::BasicAttack>("stab", 2)};
  // The order matters: the monster is first reset, then given its new kind, and only then put into
  // the room.
  monster.OnGetFromPool();
  monster.SetStats(goblin);
  monster.Spawn(room);
  EXPECT_TRUE(monster.IsAlive());
  EXPECT_FALSE(monster.HasFinishedDying());
  EXPECT_EQ(monster.Attacker().GetOrChooseAttack()->id, "stab");
  // The skill of its former life must be gone, or the goblin could still cast it.
  EXPECT_TRUE(monster.Attacker().skillStates.empty());
}

// `HasFinishedDying` becomes true when the body may disappear: for small monsters after 0.5 seconds, for heavy ones and
// bosses after 3. From 1.5 seconds on, heavy ones sink into the ground.
TEST_F(MonsterTest, DeadMonstersDisappearAfterAWhile) {
  BaseMonster& small = Put({4, 0});
  Hit(small, 1000);
  Seconds(0.6);
  EXPECT_TRUE(small.HasFinishedDying());

  for (bool isBoss : {false, true}) {
    BaseMonster& monster = Put({8, 0});
    engine::ComponentClass::Of<BaseMonster>().FindField("type")->Read(monster, "Heavy");  // as a template does
    monster.isBoss = isBoss;
    Hit(monster, 1000);
    // The dead leave the room's list at once, long before their bodies disappear.
    EXPECT_TRUE(creatures::MonstersIn(room).ordinaryMonsters.empty());
    // The waits add up to 1.4, 2.9 and 3.1 seconds, just before the sinking starts and on either
    // side of the 3 second limit.
    Seconds(1.4);
    EXPECT_EQ(monster.Position().y, 0);
    Seconds(1.5);
    EXPECT_FALSE(monster.HasFinishedDying());
    Seconds(0.2);
    EXPECT_TRUE(monster.HasFinishedDying());
    constexpr float sinkingTime = 1.5f, sinkingSpeed = 0.7f;
    // Sinking from 1.5 to 3 seconds gives 1.5 * 0.7 = 1.05 units. The tolerance of 0.03 is smaller
    // than the 0.07 units of another 0.1 seconds, so the body must also stop sinking at the limit.
    // Bosses stay on the ground.
    EXPECT_NEAR(monster.Position().y, isBoss ? 0 : -sinkingTime * sinkingSpeed, 0.03f);
  }
}

TEST_F(MonsterTest, PooledMonstersLoseTheirEliteTint) {
  BaseMonster& monster = Put({4, 0});
  const auto& body = monster.Owner().Add<engine::ModelView>();
  const presentation::EliteMaterial elite{.tint = engine::colours::white, .glow = 1, .rim = 2};
  constexpr float ringScale = 1;
  presentation::ShowAsElite(monster.Owner(), elite, ringScale, app::Session<presentation::ParticlesManager>());
  EXPECT_EQ(body.tint.a, 1);
  monster.OnPutToPool();
  // An alpha of 0 means that no tint is left, so the next user of this body doesn't look like an
  // elite.
  EXPECT_EQ(body.tint.a, 0);
}

TEST_F(MonsterTest, SelfTargetedAttacksTargetTheMonsterItself) {
  using Types = combat::AttackPart::TargetingTypes;
  BaseMonster& monster = Put({4, 0});
  EXPECT_EQ(monster.GetPayloadTargets(payload, Types::Self), combat::Area::Targets{&monster});
  EXPECT_EQ(monster.GetPayloadTargets(payload, Types::Closest), combat::Area::Targets{&hero});
}

TEST_F(MonsterTest, HitsStaggerMonstersButNotBosses) {
  for (bool isBoss : {false, true}) {
    BaseMonster& monster = Put({8, 0});
    monster.isBoss = isBoss;
    Hit(monster, 1);
    // The boss still reacts to the hit, but by setting out for the hero instead of being
    // interrupted.
    EXPECT_EQ(monster.StateName(), isBoss ? "MoveState" : "GotHitState");
  }
}

TEST_F(MonsterTest, RangedMonstersRetreatToTheirFullReach) {
  const struct {
    const char* why;
    Vector2 from;
    float reach, to;
  } cases[] = {
      {"too near", {3, 0}, 6, 6},
      {"near enough", {0, 5.6f}, 6, 5.6f},
      {"a wall behind it", {0, -5}, 12, edge},
  };
  for (const auto& [why, from, reach, to] : cases) {
    auto& shooter = Put<creatures::RangedMonster>(from, reach);
    Seconds(5);
    EXPECT_NEAR(engine::Length(shooter.LocalPosition()), to, 0.2f) << why;
    EXPECT_TRUE(shooter.IsAttacking()) << why;
    // The next shooter gets the room to itself.
    shooter.Owner().DestroyNow();
  }
}

TEST_F(MonsterTest, InterruptedRetreatGoesOnWhenTheHeroIsResurrected) {
  auto& shooter = Put<creatures::RangedMonster>({3, 0}, 6);
  while (!shooter.IsMoving()) Frames();
  hero.SetAlive(false);
  Seconds(2);
  EXPECT_TRUE(shooter.IsIdling());
  // Taken while the retreat is interrupted, so that only the movement after the resurrection
  // counts.
  const float before = engine::Length(shooter.LocalPosition());
  hero.SetAlive(true);
  Seconds(1);
  EXPECT_GT(engine::Length(shooter.LocalPosition()), before + 0.5f);
}

TEST_F(MonsterTest, BlockedRangedMonstersGiveUpTheirRetreat) {
  auto& shooter = Put<creatures::RangedMonster>({3, 0}, 6);
  while (!shooter.IsMoving()) Frames();
  // Set only once the retreat has begun, so that the monster is stuck in the middle of it.
  shooter.Stats().baseMovementSpeed = 0;  // as if something were in its way
  // Gives the monster at most 240 frames, or 4 seconds, to give up, so a failure ends the test
  // instead of hanging it.
  for (int i = 0; i < 240 && !shooter.IsAttacking(); ++i) Frames();
  EXPECT_TRUE(shooter.IsAttacking());
}

TEST_F(MonsterTest, BossDoesntGreetAResurrectedHeroWithItsSkills) {
  BaseMonster& boss = Put({4, 0});
  const auto skill = MakeSkill("web", 2);
  skill->cooldown = 10;
  // Refers to the state inside the attacker, so the check below sees what ContinueFight changes.
  const creatures::ActiveSkillState& state = boss.Attacker().skillStates.emplace_back(boss, skill);
  ASSERT_TRUE(state.IsAvailable());
  boss.ContinueFight();
  EXPECT_FALSE(state.IsAvailable());
}

TEST_F(MonsterTest, ArenaOpponentsStayInTheAirIfTheyLeapOnTheSpot) {
  auto& opponent = Add<IdleOpponent>({2, 0});
  using combat::AttackPart;
  const auto leap = std::make_shared<combat::BasicAttack>();
  leap->parts = {{.duration = 1, .movement = 4, .movementType = AttackPart::MovementTypes::Leap}};
  opponent.Attacker().basicAttacks = {leap};
  Seconds(0.2);
  opponent.NoticeHero();
  // Moved after it has noticed the hero and just before the attack, so that it has no time to step
  // away.
  opponent.Owner().SetPosition({0.5f, 0, 0});  // touches the hero, so it has nowhere to leap to
  opponent.Send(Event::Attack);
  // Only a tenth of the leap's one second has passed, yet the opponent must already be more than 1
  // unit up.
  Seconds(0.1);
  EXPECT_GT(opponent.Position().y, 1);
}
