/*
 * Launches attack payloads at creatures in a small room and checks whom they hit, how often and
 * when they end. MakeStrike wraps a payload in an attack and its execution, LaunchPayload starts
 * it, and Fly advances the fight and then the payloads for a number of frames. Each hit does 10
 * damage, so the damage taken tells the number of hits. A second has 60 frames, and the expected
 * distances and ticks follow from that.
 */
#include <fstream>

#include "engine/scene/ComponentClass.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/combat/SkillEffect.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/world/payloads/AttackPayloadManager.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestRooms.h"

using combat::AttackPart;
using combat::Payload;
using engine::Vector2;
using DurationTypes = Payload::DurationTypes;

namespace {

constexpr float knockback = 0.5f;

struct PayloadTest : testing::Test, CombatFixture {
  // Makes a strike with 10 damage that belongs to an attack of type `Attack`.
  template <class Attack = combat::Skill>
  std::shared_ptr<const combat::Strike> MakeStrike(Payload payload, creatures::BaseCreature& sender) {
    // Payloads that don't set a range get 9, so that tests need to name it only where it matters.
    payload.range = payload.range > 0 ? payload.range : 9;
    auto attack = std::make_shared<Attack>();
    // Decided at compile time, so other attack types needn't have a knockback at all.
    if constexpr (std::is_same_v<Attack, combat::BasicAttack>) attack->knockback = knockback;
    attack->parts = {{.payloads = {std::move(payload)}}};
    auto execution = std::make_shared<combat::AttackExecution>(attack, &sender);
    execution->strikes[0].damage = 10;
    // The payload was moved into the attack, so it is looked up there. The strike belongs to the
    // execution, a local here, so it is handed out through ShareStrike and not as a plain pointer.
    return combat::ShareStrike(execution, execution->attack->parts[0].payloads[0]);
  }
  auto MakeStrike(Payload payload) { return MakeStrike(std::move(payload), hero); }

  static std::shared_ptr<const combat::Area> Circle(float radius) {
    return std::make_shared<combat::CircularArea>(radius);
  }
  // Burns everything within 2 units at once and then every 0.4 seconds until the duration is over.
  static Payload Aura(float duration) {
    return {.durationType = DurationTypes::Constant, .duration = duration, .tick = 0.4f, .area = Circle(2)};
  }
  static float DamageTaken(const creatures::BaseCreature& creature) { return creature.Stats().damageTaken; }

  world::AttackPayloadManager& payloads = app::Session<world::AttackPayloadManager>();
  // In the game, the session updates the payloads in every frame.
  void Fly(int frames) {
    for (int i = 0; i < frames; ++i) {
      Frames();
      payloads.Update();
    }
  }
};

}  // namespace

TEST_F(PayloadTest, InstantPayloadHitsItsAreaImmediately) {
  Monster &near = Add({1.5f, 0}), &far = Add({5, 0});
  // No frames pass: the hit happens during the launch, and nothing is left to be updated.
  payloads.LaunchPayload(MakeStrike({.area = Circle(2)}), &near);
  EXPECT_EQ(DamageTaken(near), 10);
  EXPECT_EQ(DamageTaken(far), 0);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, PayloadHitsNoMoreTargetsThanItsLimit) {
  Monster &first = Add({1, 0}), &second = Add({0, 1}), &third = Add({-1, 0});
  payloads.LaunchPayload(MakeStrike({.area = Circle(2), .maxTargetsNumber = 2}), nullptr);
  // Which two are hit is left open, so just the sum is checked: 2 * 10.
  EXPECT_EQ(DamageTaken(first) + DamageTaken(second) + DamageTaken(third), 20);
}

TEST_F(PayloadTest, HitAppliesItsEffectsToTheTargetAndTheSender) {
  // Takes the effect by value, so decltype names its concrete type and one helper serves all kinds
  // of effects.
  const auto lasting = [](auto effect, float amount) {  // for a second
    effect.amount = amount;
    effect.duration = 1;
    return std::make_shared<decltype(effect)>(effect);
  };
  const auto haste = lasting(combat::MovementSpeedEffect(), 3);
  // Sends this effect to the hero instead of the target, which gets a different factor for the
  // same parameter.
  haste->isSelf = true;
  Monster& target = Add({1, 0});
  const float speed = target.Stats().MovementSpeed(), heroSpeed = hero.Stats().MovementSpeed();
  payloads.LaunchPayload(
      MakeStrike({.sideEffects = {lasting(combat::StunEffect(), 0), lasting(combat::DamageOverTimeEffect(), 20),
                                  lasting(combat::MovementSpeedEffect(), 0.5f), haste},
                  .area = Circle(2)}),
      &target);
  EXPECT_TRUE(target.IsInStunState());
  EXPECT_FLOAT_EQ(target.Stats().MovementSpeed(), speed / 2);
  EXPECT_FLOAT_EQ(hero.Stats().MovementSpeed(), heroSpeed * 3);
  // One second and a frame, so effects that last a second are over.
  Fly(61);
  // The strike did 10, and the damage over time added 20 during its second.
  EXPECT_NEAR(DamageTaken(target), 30, 0.5f);

  const auto push = lasting(combat::KnockbackEffect(), 2);
  push->stunDuration = 1;
  payloads.LaunchPayload(MakeStrike({.sideEffects = {push}, .area = Circle(2)}), &target);
  Fly(61);
  // The target stood at 1 and is pushed 2 units away from the hero.
  EXPECT_NEAR(target.Position().x, 3, 0.1f);
}

TEST_F(PayloadTest, OnlySkillsGetThePraiseForStoppingAHeavyBlow) {
  auto slam = std::make_shared<combat::BasicAttack>();
  slam->isHeavyBlow = true;
  slam->parts = {{.duration = 1}, {.payloads = {{.area = Circle(3)}}}};
  int praises = 0;
  const auto onStopped = game.onHeavyBlowStopped.Connect([&](const combat::ITargetable&) { ++praises; });
  const Payload hit{.area = Circle(2)},
      stun{.sideEffects = {std::make_shared<combat::StunEffect>()}, .area = Circle(2)};
  // The strike does 10 damage, so a troll with a life of 5 dies and one with 100 survives. The
  // last row kills as well, but with a basic attack.
  const struct {
    const char* what;
    std::shared_ptr<const combat::Strike> strike;
    float life;
    int praises;
  } cases[] = {{"a skill that stuns", MakeStrike(stun), 100, 1},
               {"a skill that kills", MakeStrike(hit), 5, 1},
               {"a skill that only hurts", MakeStrike(hit), 100, 0},
               {"an ordinary arrow that kills", MakeStrike<combat::BasicAttack>(hit, hero), 5, 0}};
  for (const auto& [what, strike, life, expected] : cases) {
    praises = 0;
    Monster& troll = Add({1, 0}, {{config::ParameterEnum::Life, life}});
    troll.Attacker().basicAttacks = {slam};
    troll.Send(creatures::Event::Attack);
    Frames(2);
    // Makes sure that the troll is winding up. Otherwise, the rows that expect no praise would
    // pass without testing anything.
    ASSERT_TRUE(troll.IsAnnouncingHeavyBlow());
    payloads.LaunchPayload(strike, &troll);
    EXPECT_EQ(praises, expected) << what;
    // The next troll appears at the same place, and a survivor would be hit along with it. This
    // comes after the check, so this death can't add to the count.
    if (troll.IsAlive()) troll.Die();
  }
}

TEST_F(PayloadTest, ProjectileHitsItsTargetOnce) {
  Monster& target = Add({6, 0});
  payloads.LaunchPayload(
      MakeStrike({.durationType = DurationTypes::SingleHitProjectile, .area = Circle(0.5f), .speed = 15}), &target);
  // At a speed of 15, 20 frames cover 5 of the 6 units. After 10 more it would be at 7.5, so it
  // must have hit in between.
  Fly(20);
  EXPECT_EQ(DamageTaken(target), 0);
  Fly(10);
  EXPECT_EQ(DamageTaken(target), 10);
  Fly(120);
  EXPECT_EQ(DamageTaken(target), 10);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, ProjectileFromAboveEndsWhereItHits) {
  Monster& target = Add({6, 0});
  payloads.LaunchPayload(MakeStrike({.durationType = DurationTypes::SingleHitProjectile,
                                     .area = Circle(0.5f),
                                     .speed = 15,
                                     .originType = config::ProjectileTargetingEnum::AboveTarget}),
                         &target);
  // Two frames are far too few to fly over from the hero, so the projectile has to start above its
  // target.
  Fly(2);
  EXPECT_EQ(DamageTaken(target), 10);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, ProjectileWithoutATargetEndsAtTheWall) {
  Monster& target = Add({6, 0});
  payloads.LaunchPayload(
      MakeStrike({.durationType = DurationTypes::SingleHitProjectile, .area = Circle(0.5f), .speed = 15}), &target);
  Fly(5);
  // The projectile has flown 5 * 15 / 60 = 1.25 units when its target is gone.
  target.SetAlive(false);
  // By now it has covered 6.25 units and passed the place of the dead target, but not yet reached
  // the wall.
  Fly(20);
  EXPECT_EQ(payloads.Count(), 1u);
  Fly(20);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, MissedProjectileIsHarmlessAndEndsAtTheWall) {
  hero.SetCurrentRoom(&AddRoom(std::vector<std::string>(6, "0000#0")));  // the wall is between x = 3 and 6
  Monster& target = Add({2, 0});
  payloads.LaunchPayload(MakeStrike({.durationType = DurationTypes::SingleHitProjectile,
                                     .area = Circle(0.5f),
                                     .speed = 15,
                                     .movementType = combat::PayloadMovementType::StraightForward}),
                         &target);
  // Reaches x = 1, which leaves the target at 2 just outside the radius of 0.5.
  Fly(4);
  target.Owner().SetPosition({2, 0, 3});  // dodges
  Fly(6);
  target.Owner().SetPosition({2, 0, 0});  // returns when the projectile has passed
  // The projectile is at 2.75 now: 0.75 beyond the target, and still short of the wall at 3. Three
  // more frames take it to 3.5, into the wall.
  Fly(1);
  EXPECT_EQ(payloads.Count(), 1u);
  Fly(3);
  EXPECT_EQ(payloads.Count(), 0u);
  EXPECT_EQ(DamageTaken(target), 0);
}

namespace {

// Hits its first target and then jumps twice, to one enemy within 2.5 units each time, so three
// are hit at most.
Payload Lightning(std::shared_ptr<const combat::Area> area) {
  return {.durationType = DurationTypes::SingleHitProjectile,
          .area = std::move(area),
          .speed = 15,
          .isUniqueTargeting = true,
          .jumps = {{.range = 2.5f, .chainLength = 2, .targets = 1}}};
}

}  // namespace

TEST_F(PayloadTest, ChainHitsNobodyTwice) {
  Monster &first = Add({3, 0}), &second = Add({5, 0}), &third = Add({7, 0});
  constexpr float radius = 2.1f;  // each link's area also covers the previous target
  payloads.LaunchPayload(MakeStrike(Lightning(Circle(radius))), &first);
  Fly(60);
  for (Monster* hit : {&first, &second, &third}) EXPECT_EQ(DamageTaken(*hit), 10);
}

TEST_F(PayloadTest, ChainSpreadsToNearbyEnemiesUpToItsLength) {
  Monster &first = Add({3, 0}), &second = Add({5, 0}), &third = Add({7, 0}), &next = Add({8.5f, 0});
  Monster& distant = Add({-6, 0});
  // With an area this small, neighbours can be hurt only by a jump and not by the hit beside them.
  payloads.LaunchPayload(MakeStrike(Lightning(Circle(0.1f))), &first);
  Fly(60);
  for (Monster* hit : {&first, &second, &third}) EXPECT_EQ(DamageTaken(*hit), 10);
  // It is just 1.5 units from the third target, well within reach, but both jumps are used up.
  EXPECT_EQ(DamageTaken(next), 0);
  EXPECT_EQ(DamageTaken(distant), 0);
}

TEST_F(PayloadTest, MonsterPayloadHitsOnlyTheHero) {
  Monster &sender = Add({1, 0}), &other = Add({0, 1});
  // The area is wide enough for the other monster too, so only the choice of targets spares it.
  const auto strike = MakeStrike({.durationType = DurationTypes::Channeling, .tick = 0.2f, .area = Circle(4)}, sender);
  payloads.LaunchPayload(strike, &hero);
  Fly(2);
  EXPECT_EQ(DamageTaken(hero), 10);
  EXPECT_EQ(DamageTaken(other), 0);
}

TEST_F(PayloadTest, AuraHitsAtEachTickUntilItEnds) {
  Monster& inside = Add({1, 0});
  payloads.LaunchPayload(MakeStrike(Aura(1)), &hero);
  Fly(100);
  // Hits at 0, 0.4 and 0.8 seconds. The next would be at 1.2, after the end.
  EXPECT_EQ(DamageTaken(inside), 30);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, AuraFollowsItsOwnerIntoTheNextRoom) {
  world::Room& next = AddRoom(std::vector<std::string>(6, "000000"));
  // Rooms of six cells are 18 units wide, so the two share the edge at x = 9.
  next.Place(next.File().rotations[1], {18, 0}, 0);  // beside the first room, level with it, and turned by 90 degrees
  payloads.LaunchPayload(MakeStrike(Aura(2)), &hero);
  Fly(10);

  Monster& beyond = Add({13, 1});
  beyond.SetCurrentRoom(&next);
  // Puts the monster on the list of the new room by hand, as the aura has to find its targets
  // there after the hero has moved.
  creatures::MonstersIn(next).ordinaryMonsters.push_back(beyond);
  hero.Owner().SetPosition({12, 0, 0});
  hero.SetCurrentRoom(&next);
  // With the 10 frames before, this makes 34, or 0.57 seconds. It includes the tick at 0.4 but not
  // the one at 0.8, hence a single hit.
  Fly(24);
  EXPECT_EQ(DamageTaken(beyond), 10);
}

// For example, on a gallery. Otherwise, players couldn't see what burns them there.
TEST_F(PayloadTest, BurningAreaIsVisibleOnARaisedFloor) {
  const TempFolder folder;
  std::filesystem::create_directories(folder.path / "templates/Prefabs/Common");
  std::ofstream(folder.path / "templates/Prefabs/Common/fire.xml")
      << R"(<object><ParticlesControl isProjectile="true" onFloor="true"/></object>)";
  engine::Register<presentation::ParticlesControl>();
  engine::Assets assets({folder.path});
  assets::Templates templates(assets);
  // The effect is loaded by its name when the payload is launched, so the manager needs its
  // templates before that.
  app::Session<presentation::ParticlesManager>().Init(templates);

  // Every cell is a 2, which raises the floor to the height expected below.
  hero.SetCurrentRoom(&AddRoom(std::vector<std::string>(6, "222222")));
  Payload aura = Aura(10);
  aura.projectileVisualEffect = "fire";
  payloads.LaunchPayload(MakeStrike(aura), &hero);
  const auto* fire = PersistentScene().Find("Pool")->GetInSubtree<presentation::ParticlesControl>();
  ASSERT_TRUE(fire);
  EXPECT_FLOAT_EQ(fire->Owner().Position().y, 2);
  // The fire follows the hero from now on, and must not sink to the ground while it does.
  Fly(2);
  EXPECT_FLOAT_EQ(fire->Owner().Position().y, 2);
}

TEST_F(PayloadTest, AuraEndsWhenItsOwnerDies) {
  Monster& owner = Add({6, 0});
  payloads.LaunchPayload(MakeStrike(Aura(9)), &owner);
  // A second is far less than the aura's 9, so it is the death below that ends it.
  Fly(60);
  EXPECT_EQ(payloads.Count(), 1u);
  owner.SetAlive(false);
  Fly(1);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, AuraDoesNotFollowItsOwnerIntoABonusRoom) {
  payloads.LaunchPayload(MakeStrike(Aura(9)), &hero);
  Fly(10);
  EXPECT_EQ(payloads.Count(), 1u);
  hero.SetCurrentRoom(&AddRoom(RoomFromText("bonus", std::vector<std::string>(6, "000000"), world::RoomTypes::Bonus)));
  Fly(1);
  EXPECT_EQ(payloads.Count(), 0u);
}

// For example, the player may open the portal to the boss while the ground burns below another monster.
TEST_F(PayloadTest, AuraLeftBehindHitsNobodyInTheHerosNewRoom) {
  payloads.LaunchPayload(MakeStrike(Aura(9)), &Add({3, 0}));
  world::Room& bossRoom = AddRoom(std::vector<std::string>(6, "000000"));
  bossRoom.Place(bossRoom.File().rotations[0], {0, -100}, 0);
  Monster& boss = Add({3, -100});  // at the same position in its own room
  boss.SetCurrentRoom(&bossRoom);
  creatures::MonstersIn(bossRoom).ordinaryMonsters.push_back(boss);
  // Positions in the scene have the height in the middle, so this is {0, -100} on the plan, the
  // centre of the boss room.
  hero.Owner().SetPosition({0, 0, -100});
  hero.SetCurrentRoom(&bossRoom);
  // Includes the ticks at 0.4 and 0.8 seconds, when a wrongly placed aura would burn the boss.
  Fly(60);
  EXPECT_EQ(DamageTaken(boss), 0);
}

TEST_F(PayloadTest, ChanneledPayloadEndsWithItsAttack) {
  Monster& inside = Add({1, 0});
  const auto first = MakeStrike({.durationType = DurationTypes::Channeling, .tick = 0.2f, .area = Circle(2)});
  const auto second = MakeStrike({.durationType = DurationTypes::Channeling, .tick = 0.2f, .area = Circle(2)});
  payloads.LaunchPayload(first, &hero);
  payloads.LaunchPayload(second, &hero);
  Fly(1);
  // Both strikes look alike, so the payload is found by the identity of its strike and the other
  // one goes on.
  payloads.DestroyPayload(*first);
  Fly(1);
  EXPECT_EQ(payloads.Count(), 1u);
  // Each payload hit once in the first frame. The second one's next tick is 0.2 seconds later,
  // beyond these two frames.
  EXPECT_EQ(DamageTaken(inside), 20);
  payloads.DestroyPayloadsImmediate();
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, ProjectileDisappearsWhenItsSenderDies) {
  Monster& sender = Add({6, 0});
  payloads.LaunchPayload(
      MakeStrike({.durationType = DurationTypes::SingleHitProjectile, .area = Circle(0.5f), .speed = 5}, sender),
      &hero);
  sender.SetAlive(false);
  // The hero is 6 units away, more than a second of flight at a speed of 5, so the projectile
  // can't have ended by hitting.
  Fly(1);
  EXPECT_EQ(payloads.Count(), 0u);
}

TEST_F(PayloadTest, BasicAttackPushesItsTarget) {
  // Keeps the push vector instead of passing the hit on, so the monster neither loses life nor
  // moves between the two strikes.
  struct PushRecorder : Monster {
    Vector2 push;
    void TakeDamage(const combat::Strike&, foundation::IPlaceable*, Vector2 gotHitVector) override {
      push = gotHitVector;
    }
  };
  PushRecorder& target = Add<PushRecorder>({1, 0});
  payloads.LaunchPayload(MakeStrike({.area = Circle(2)}), &target);
  EXPECT_EQ(target.push, Vector2{});
  payloads.LaunchPayload(MakeStrike<combat::BasicAttack>({.area = Circle(2)}, hero), &target);
  constexpr float pushWithoutCombo = 2.2f;
  // The target stands along the x axis from the hero, so the whole push of 0.5 * 2.2 = 1.1 is in
  // x.
  EXPECT_NEAR(target.push.x, knockback * pushWithoutCombo, 0.01f);
}
