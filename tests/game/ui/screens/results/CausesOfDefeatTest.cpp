/*
 * Hits a hero with hand-made strikes of a boss and checks what is remembered about the fight: the
 * worst heavy blow, the life at its start and skills that were spent too early. The fight begins
 * when the hero enters the boss room, and Resurrect begins a new record. Blows and life are
 * fractions of the full life, which is 100 here, so 30 damage reads as 0.3.
 */
#include "game/ui/screens/results/CausesOfDefeat.h"

#include "engine/core/Time.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/TestRooms.h"

namespace {

struct CausesOfDefeatTest : testing::Test, CombatFixture {
  Monster& boss = Add({1.5f, 0});
  ui::CausesOfDefeat causes{hero};
  world::Room& throne = AddRoom(RoomFromText("throne", {"0"}, world::RoomTypes::Boss));

  template <class Attack>
  static std::shared_ptr<Attack> MakeAttack(const char* id, float windUp, bool isHeavyBlow) {
    auto attack = std::make_shared<Attack>();
    attack->id = id;
    attack->isHeavyBlow = isHeavyBlow;
    // The first part is a wind-up without a payload, so the payload of the second part yields
    // strikes[0], which Hit uses.
    attack->parts = {{.duration = windUp},
                     {.duration = 0.1f, .payloads = {{.area = std::make_shared<combat::CircularArea>(3.0f)}}}};
    return attack;
  }
  void Hit(float damage, bool isHeavyBlow) {
    combat::AttackExecution execution(MakeAttack<combat::Skill>("attack", 1, isHeavyBlow), &boss);
    execution.strikes[0].damage = damage;
    hero.TakeDamage(execution.strikes[0], &boss, {});
  }
};

}  // namespace

// The player can do something about heavy blows, but not about all other attacks.
TEST_F(CausesOfDefeatTest, OnlyTheWorstBlowCounts) {
  Hit(30, true);
  EXPECT_NEAR(causes.WorstBlow(), 0.3f, 0.001f) << "ordinary rooms have heavy monsters";
  // Entering the boss room drops the 0.3 from before; otherwise it would still beat the 0.2
  // expected below.
  hero.SetCurrentRoom(&throne);
  Hit(5, true);
  Hit(20, true);
  Hit(10, true);
  Hit(25, false);
  EXPECT_NEAR(causes.WorstBlow(), 0.2f, 0.001f);

  // The hits so far add up to 30 + 5 + 20 + 10 + 25 = 90, so this one can take just 10, which is
  // less than the blow of 20.
  Hit(1000, true);
  EXPECT_NEAR(causes.WorstBlow(), 0.2f, 0.001f) << "the hero only had a tenth of their life left";
  hero.Resurrect();
  EXPECT_EQ(causes.WorstBlow(), 0);
}

TEST_F(CausesOfDefeatTest, FightStartsWithTheLifeThatIsLeftFromTheWay) {
  Hit(70, false);
  hero.SetCurrentRoom(&throne);
  Hit(10, false);
  Hit(1000, false);
  EXPECT_NEAR(causes.LifeAtStart(), 0.3f, 0.001f);
  hero.Resurrect();
  // The hero is still in the boss room. Life is noted before this hit lands, so the result is 1
  // and not 0.9.
  Hit(10, false);
  EXPECT_NEAR(causes.LifeAtStart(), 1, 0.001f);
}

TEST_F(CausesOfDefeatTest, SkillIsSpentIfItWaitedForThePreviousBlow) {
  const auto forge = MakeAttack<combat::Skill>("forge", 0, false);
  forge->cooldown = 3;
  hero.Attacker().skillStates = {{hero, forge}};
  creatures::ActiveSkillState& skill = hero.Attacker().skillStates[0];
  boss.Attacker().basicAttacks = {MakeAttack<combat::BasicAttack>("mark", 1.5f, true)};

  // The order of the rows matters: the first and the third have equal numbers but different
  // results, because the earlier passes leave their mark on the skill.
  const struct {
    const char* use;
    double secondsReady;
    bool isBlowAnnounced, isSpent;
  } uses[] = {{"pressed immediately, which answered the blow by chance", 0.1, true, false},
              {"kept for the blow", 2, true, true},
              {"ready again just in time for the next blow", 0.1, true, true},
              {"wasted", 2, false, false}};
  // Backdates the cooldown. With a cooldown of 3 and 2 seconds of readiness, it started 5 seconds
  // ago.
  const auto setReadyFor = [&skill](double seconds) {
    skill.cooldownStartedTime = engine::Time::Now() - skill.ResultCooldown() - seconds;
  };
  for (const auto& [use, secondsReady, isBlowAnnounced, isSpent] : uses) {
    setReadyFor(secondsReady);
    if (isBlowAnnounced) boss.Send(creatures::Event::Attack);
    Frames(2);
    hero.ChooseSkill(skill);
    hero.Attacker().Reset();

    hero.SetCurrentRoom(&throne);
    skill.StartCooldown();
    Hit(20, true);
    EXPECT_EQ(causes.WasUsedForAnotherBlow("forge"), isSpent) << use;
    setReadyFor(2);
    Hit(30, true);
    EXPECT_FALSE(causes.WasUsedForAnotherBlow("forge")) << use << ": by now, the player could have used it again";
    hero.Resurrect();
    hero.SetCurrentRoom(&room);
    // Outlasts the boss's wind-up of 1.5 seconds, so an announced blow doesn't reach into the next
    // pass.
    Seconds(3);
  }
}
