/*
 * Sends events, blows and effects to creatures and checks the state, health, speed and position
 * that result. Send reaches the state machine directly, while TakeDamage, Stun and Knockback
 * change the state as a consequence of what they do. Monsters have 100 life unless a test says
 * otherwise, and time passes only in Seconds. The helpers make blows of known damage, a simple
 * attack with a wind-up, and effects with an amount and a duration.
 */
#include "game/creatures/BaseCreature.h"

#include <fstream>

#include "engine/animation/Animator.h"
#include "engine/scene/ComponentClass.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/combat/factories/AttackBuilder.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/TempFolder.h"

using config::ParameterEnum;
using creatures::BaseCreature;
using creatures::Event;
using engine::Vector2;

namespace {

// A strike whose damage has already been rolled.
struct Blow {
  combat::Payload payload;
  // Points to the payload above, so the strike is valid only as long as this Blow. A temporary one
  // lasts until the call that uses it returns.
  combat::Strike strike{nullptr, &payload, 0};
  explicit Blow(float damage) { strike.damage = damage; }
};

// The wind-up has no payload. It keeps the creature in its attack long enough for a test to
// interrupt it.
std::shared_ptr<combat::BasicAttack> Swing(float windUp, float hit) {
  auto attack = std::make_shared<combat::BasicAttack>();
  attack->id = "swing";
  attack->parts = {{.duration = windUp},
                   {.duration = hit, .payloads = {{.area = std::make_shared<combat::PointArea>()}}}};
  return attack;
}

// What the amount means depends on the effect: damage per second for poison, a factor for the
// movement speed, a distance for a push.
template <class Effect>
std::shared_ptr<Effect> MakeEffect(float amount, float duration) {
  auto effect = std::make_shared<Effect>();
  effect->amount = amount;
  effect->duration = duration;
  return effect;
}

struct BaseCreatureTest : testing::Test, CombatFixture {};

}  // namespace

TEST_F(BaseCreatureTest, StatesIgnoreUnrelatedEvents) {
  // The state is the one after the last event. Where an event is ignored, the earlier state
  // remains: a creature in a portal doesn't even die, and a dead one neither idles nor moves.
  const struct {
    std::vector<Event> events;
    const char* state;
  } cases[] = {
      {{Event::Move}, "MoveState"},
      {{Event::Move, Event::Idle}, "IdleState"},
      {{Event::Attack, Event::Attack}, "AttackState"},
      {{Event::Attack, Event::AttackEnded}, "IdleState"},
      {{Event::Move, Event::GotHit}, "GotHitState"},
      {{Event::GotHit, Event::AttackEnded}, "GotHitState"},
      {{Event::Stun, Event::Attack}, "StunState"},
      {{Event::Stun, Event::EnterPortal}, "StunState"},
      {{Event::Stun, Event::GotHit, Event::Stun}, "StunState"},
      {{Event::EnterPortal, Event::Die}, "PortalState"},
      {{Event::StartBonusHop, Event::GotHit, Event::EndBonusHop}, "IdleState"},
      {{Event::Die, Event::Idle, Event::Move}, "DieState"},
  };
  for (const auto& [sent, state] : cases) {
    // A new creature for each case, so no state is carried over from the one before.
    BaseCreature& creature = Add({2, 2});
    creature.Attacker().basicAttacks = {Swing(0.5f, 0.1f)};
    for (const Event event : sent) creature.Send(event);
    EXPECT_EQ(creature.StateName(), state) << engine::NameOf(sent.front()) << ", " << engine::NameOf(sent.back());
  }
}

TEST_F(BaseCreatureTest, StunsPortalsAndDeathInterruptEveryAction) {
  for (const Event action : {Event::Idle, Event::Move, Event::Attack, Event::GotHit}) {
    // The first pair gives the list its element type, which can't be deduced from the bare braces
    // after it.
    for (const auto& [event, state] :
         {std::pair{Event::Stun, "StunState"}, {Event::EnterPortal, "PortalState"}, {Event::Die, "DieState"}}) {
      BaseCreature& creature = Add({2, 2});
      creature.Attacker().basicAttacks = {Swing(0.5f, 0.1f)};
      creature.Send(action);
      creature.Send(event);
      EXPECT_EQ(creature.StateName(), state) << "during " << engine::NameOf(action);
    }
  }
}

TEST_F(BaseCreatureTest, StunnedCreaturesCanDie) {
  Monster& monster = Add({3, 0});
  monster.Send(Event::Stun);
  monster.TakeDamage(Blow(100).strike, &hero, {});
  EXPECT_EQ(monster.StateName(), "DieState");
}

TEST_F(BaseCreatureTest, CreatureDiesOnlyOnce) {
  Monster& monster = Add({3, 0});
  monster.TakeDamage(Blow(60).strike, &hero, {});
  EXPECT_FLOAT_EQ(monster.Stats().CurrentLife(), 40);
  // The second blow exceeds the remaining 40, and life stops at 0 instead of going to -20. The
  // third blow and the healing meet a dead creature and change nothing.
  monster.TakeDamage(Blow(60).strike, &hero, {});
  monster.TakeDamage(Blow(60).strike, &hero, {});
  monster.ChangeHealth(50);
  EXPECT_EQ(monster.deaths, 1);
  EXPECT_FALSE(monster.IsAlive());
  EXPECT_EQ(monster.Stats().CurrentLife(), 0);
}

// Life leech only counts the health that the victim had left, while half of the full damage is reflected.
TEST_F(BaseCreatureTest, LifeLeechHealsAndReflectionHurtsTheAttacker) {
  Monster& vampire = Add({1, 0}, {{ParameterEnum::LifeLeach, 0.2f}});
  Monster& thorny = Add({2, 0}, {{ParameterEnum::Life, 30}, {ParameterEnum::Reflection, 0.5f}});
  // Leaves room for healing, which would be lost on a creature with full life.
  vampire.ChangeHealth(-50);
  thorny.TakeDamage(Blow(40).strike, &vampire, {});
  // Half of 40 is reflected, and a fifth of the victim's 30 is leeched, which leaves 36. If the
  // leech counted the full blow, it would be 38.
  EXPECT_FLOAT_EQ(vampire.Stats().CurrentLife(), 50 - 20 + 6);
  EXPECT_EQ(thorny.deaths, 1);
}

TEST_F(BaseCreatureTest, HurtCreaturesRegenerate) {
  Monster& monster = Add({3, 0}, {{ParameterEnum::LifeRegeneration, 5}});
  monster.ChangeHealth(-50);
  Seconds(2);
  EXPECT_NEAR(monster.Stats().CurrentLife(), 60, 0.2f);
}

TEST_F(BaseCreatureTest, DamageOverTimeRunsSeparatelyForEachCreature) {
  // Both monsters get the same effect object, so the time that has passed must be kept for each
  // creature and not in the effect.
  const auto poison = MakeEffect<combat::DamageOverTimeEffect>(10, 2);
  Monster &first = Add({3, 0}), &second = Add({5, 0});
  first.TakeDamageOverTime(poison);
  Seconds(1);
  second.TakeDamageOverTime(poison);
  // The poison has run out on both by now, after 2 seconds each. 10 per second makes 20 damage,
  // though the second began later.
  Seconds(3);
  EXPECT_NEAR(first.Stats().CurrentLife(), 80, 0.3f);
  EXPECT_NEAR(second.Stats().CurrentLife(), 80, 0.3f);
}

TEST_F(BaseCreatureTest, ReappliedBuffIsExtendedAndNotStacked) {
  const auto slowness = MakeEffect<combat::MovementSpeedEffect>(0.5f, 2);
  Monster& monster = Add({3, 0});
  monster.ApplyBuff(slowness);
  Seconds(1);
  monster.ApplyBuff(slowness);
  // Half of the normal speed 4. Stacked, the two buffs would leave only 1.
  EXPECT_FLOAT_EQ(monster.Stats().MovementSpeed(), 2);
  // The buff was renewed after 1 second and so lasts until second 3. These waits check just before
  // and just after that, at 2.9 and 3.1; without the extension it would have ended at 2.
  Seconds(1.9);
  EXPECT_FLOAT_EQ(monster.Stats().MovementSpeed(), 2);
  Seconds(0.2);
  EXPECT_FLOAT_EQ(monster.Stats().MovementSpeed(), 4);
}

TEST_F(BaseCreatureTest, SecondBowlDoesntAddToTheHasteOfTheFirst) {
  BaseCreature& creature = Add({2, 2});
  combat::GetBowlRoomItemEffect()->Apply(creature, {});
  // Already includes the haste of the first bowl, so an equal speed later means that the second
  // added nothing.
  const float speed = creature.Stats().MovementSpeed();
  combat::GetBowlRoomItemEffect()->Apply(creature, {});
  EXPECT_FLOAT_EQ(creature.Stats().MovementSpeed(), speed);
}

TEST_F(BaseCreatureTest, PushedMonsterStunsThoseItTouches) {
  const auto push = MakeEffect<combat::KnockbackEffect>(2, 0.3f);
  push->stunDuration = 1;
  // The push carries the first monster from 3 to 5, next to the second one but not straight into
  // it. The third is far from the whole path.
  Monster &pushed = Add({3, 0}), &near = Add({5.5f, 0.6f}), &far = Add({3, 6});
  // The animator is set up by hand so that the animation can be compared with the creature's state
  // below.
  auto& body = pushed.Owner().Need<engine::Animator>();
  body.plan = "creature";
  body.clips = {"biped"};
  body.OnEnable();
  pushed.Knockback(push, {1, 0});
  Seconds(0.35);
  EXPECT_NEAR(pushed.Position().x, 5, 0.1f);
  EXPECT_TRUE(near.IsInStunState());
  EXPECT_FALSE(far.IsInStunState());
  // 0.95 seconds after the push began, the monster is still stunned, and at 1.05 it is not. So its
  // stun of 1 second includes the 0.3 seconds of the push.
  Seconds(0.6);
  EXPECT_TRUE(pushed.IsInStunState());
  EXPECT_EQ(body.State(), "base.stun");
  Seconds(0.1);
  EXPECT_TRUE(pushed.IsIdling());
  EXPECT_EQ(body.State(), "base.idle");
}

TEST_F(BaseCreatureTest, HitsDontEndAStun) {
  Monster& monster = Add({3, 0});
  monster.Stun(MakeEffect<combat::StunEffect>(0, 2));
  for (int hit = 1; hit <= 4; ++hit) {
    monster.TakeDamage(Blow(1).strike, &hero, {});
    EXPECT_FALSE(monster.IsInStunState()) << "it staggers";
    // Longer than the stagger, so the monster has returned to its stun by then.
    Seconds(0.4);
    EXPECT_TRUE(monster.IsInStunState()) << "after hit " << hit;
  }
  // The four hits took 1.6 seconds, so this makes 2.1. The stun of 2 seconds kept running during
  // the staggers; if they had paused it, the monster would still be stunned.
  Seconds(0.5);
  EXPECT_FALSE(monster.IsInStunState());
}

TEST_F(BaseCreatureTest, StaggerInterruptsOnlyInterruptibleAttacks) {
  for (bool isInterruptible : {true, false}) {
    const auto swing = Swing(0.5f, 0.1f);
    swing->isInterruptible = isInterruptible;
    Monster& monster = Add({3, 0});
    monster.Attacker().basicAttacks = {swing};
    monster.Send(Event::Attack);
    // A blow without damage doesn't make the monster stagger, even if its attack can be
    // interrupted.
    monster.TakeDamage(Blow(0).strike, &hero, {1, 0});
    EXPECT_TRUE(monster.IsAttacking()) << "the hit did no damage";
    monster.TakeDamage(Blow(10).strike, &hero, {1, 0});
    EXPECT_EQ(monster.StateName(), isInterruptible ? "GotHitState" : "AttackState");
    if (!isInterruptible) continue;
    Seconds(0.3);
    constexpr float staggerShare = 0.7f;  // of the hit's push
    // The hit pushes by 1 along x, and a stagger takes 0.7 of it, from 3 to 3.7.
    EXPECT_NEAR(monster.Position().x, 3 + staggerShare, 0.01f);
    Seconds(0.1);
    EXPECT_TRUE(monster.IsIdling());
  }
}

TEST_F(BaseCreatureTest, BloodFliesInTheDirectionOfTheHitInATurnedRoom) {
  Monster& monster = Add({3, 0});
  const TempFolder folder;
  const auto effects = folder.path / "templates/Prefabs/Common/effect/others";
  std::filesystem::create_directories(effects);
  // A minimal template at the path of the blood effect, with nothing but the component that the
  // test looks for.
  std::ofstream(effects / "vfx_others_standartblood.xml") << "<object><ParticlesControl/></object>";
  // The component's class must be registered before the template is used, since the file refers to
  // it by name.
  engine::Register<presentation::ParticlesControl>();
  engine::Assets assets({folder.path});
  assets::Templates templates(assets);
  app::Session<presentation::ParticlesManager>().Init(templates);

  // In an unturned room, local and world directions are equal, and a missing conversion between
  // them would go unnoticed.
  room.Place(room.File().rotations[1], {}, 0);  // turned by 90 degrees, in the same place
  monster.ShowHit({.damage = 1}, {1, 0});
  // The effect isn't attached to the monster but is found under the pool in the persistent scene.
  const auto* blood = PersistentScene().Find("Pool")->GetInSubtree<presentation::ParticlesControl>();
  ASSERT_TRUE(blood);
  EXPECT_NEAR(engine::Distance(blood->Owner().Forward(), room.DirLocalToWorld({1, 0})), 0, 1e-4f);
}
