/*
 * Plays attacks, leaps, stuns and spawns on a body with an animator, and checks the states and
 * timings that follow. The fixture puts the animator, a component that records the strike event
 * and the tested component on one object. Each fixture test triggers an action and then lets
 * frames or seconds pass before it reads the result. The test of a clip's travel needs no world
 * and builds its clip by hand.
 */
#include "game/creatures/CreatureAnimation.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/combat/Attack.h"
#include "tests/support/TestWorld.h"

using combat::AttackPart;
using creatures::CreatureAnimation;

namespace {

struct Blade : engine::Component {
  // Keeps the time of the latest strike. If an attack never strikes, the old value stays and
  // SecondsToStrike returns zero or less, which fails the checks.
  double struck = 0;
  void Strike() { struck = engine::Time::Now(); }
  // Clips mark the moment of the strike by the event "Empty".
  static void Describe(engine::Description<Blade>& d) { d.AddFunction("Empty", &Blade::Strike); }
};

struct CreatureAnimationTest : testing::Test, TestWorld {
  CreatureAnimationTest() { app::App::Services().Make<engine::Random>(0); }  // chooses one of the matching animations

  // The order of these members matters: MakeAnimator uses the body, so the body must be
  // initialised first.
  engine::Object& body = Add("dwarf");
  engine::Animator& animator = MakeAnimator();
  Blade& blade = body.Add<Blade>();
  CreatureAnimation& animation = body.Add<CreatureAnimation>();

  engine::Animator& MakeAnimator() {
    // The object is switched off during the setup, so the plan and the clips are in place when
    // it's switched on again.
    body.SetActive(false);
    auto& newAnimator = body.Add<engine::Animator>();
    newAnimator.plan = "creature";
    newAnimator.clips = {"dwarf", "biped"};
    body.SetActive(true);
    return newAnimator;
  }

  double SecondsToStrike(std::vector<AttackPart> parts, float attackSpeed) {
    combat::Attack attack;
    attack.parts = std::move(parts);
    const double start = engine::Time::Now();
    animation.PlayAttack(attack);
    // The speed changes after the attack has begun, so it must also affect an animation that is
    // already playing.
    animation.SetAttackSpeed(attackSpeed);
    Seconds(2);
    return blade.struck - start;
  }
};

// Time moves in frames of about 0.017 seconds, so a strike can't be measured more exactly than
// this.
constexpr double twoFrames = 0.034;

AttackPart Hit(float duration) {
  // The single default payload is what makes this part a hit. Parts without payloads only take up
  // time.
  return {.duration = duration, .payloads = {{}}};
}

}  // namespace

TEST_F(CreatureAnimationTest, AnimationIsTimedToTheHit) {
  EXPECT_NEAR(SecondsToStrike({{.duration = 0.6f}, Hit(0.3f)}, 1), 0.6, twoFrames);
  // At double speed, the wind-up of 0.6 seconds takes 0.3.
  EXPECT_NEAR(SecondsToStrike({{.duration = 0.6f}, Hit(0.3f)}, 2), 0.3, twoFrames);
  const double hitTime = animator.FindClip("attack00")->FindEvent("Empty")->time;
  EXPECT_NEAR(SecondsToStrike({Hit(1)}, 1), hitTime, twoFrames)
      << "an attack without a wind-up hits at the event of its animation";
}

TEST(AnimationInfoTest, ClipCanMoveTheBody) {
  using Easing = engine::Clip::Easing;
  const engine::Clip lunge{
      .length = 2,
      .events = {{.time = 0.5f, .function = "Empty"}},
      .tracks = {{.part = "travel",
                  .keys = {{.time = 0, .shift = {0, 0, 1}}, {.time = 1, .shift = {0, 5, 5}, .easing = Easing::Even}}}}};
  const creatures::AnimationInfo info(lunge);
  EXPECT_EQ(info.TravelAt(0), engine::Vector3());
  // Travel counts from the first key, and height is ignored. Halfway between the keys, at 0.5
  // seconds, z is 3, which is 2 more than at the start; at the end it's 5, so the total is 4.
  EXPECT_LT(engine::Distance(info.TravelUntilStrike(), {0, 0, 2}), 0.001f);
  EXPECT_LT(engine::Distance(info.TotalTravel(), {0, 0, 4}), 0.001f);
}

TEST_F(CreatureAnimationTest, LeapsUseTheJumpAnimation) {
  combat::Attack leap;
  leap.animationType = -1;  // selects the jump animation
  EXPECT_EQ(animation.PlayAttack(leap), nullptr) << "a leap has no clip with a strike";
  Frames();
  EXPECT_EQ(animator.State(), "base.jump");
  animation.Land();
  Frames();
  EXPECT_EQ(animator.State(), "base.land");

  animation.PlayAttack(leap);
  Frames();
  EXPECT_EQ(animator.State(), "base.jump");
  animation.StopFlying();
  Frames();
  EXPECT_EQ(animator.State(), "base.land") << "a portal may interrupt a leap";
}

TEST_F(CreatureAnimationTest, StunInterruptsAttackAnimations) {
  combat::Attack blow, leap;
  blow.parts = {Hit(1)};
  leap.animationType = -1;  // selects the jump animation
  for (const combat::Attack* attack : {&blow, &leap}) {
    animation.PlayAttack(*attack);
    Frames();
    animation.SetIsStunned(true);
    Frames();
    EXPECT_EQ(animator.State(), "base.stun");
    animation.SetIsStunned(false);
    Frames();
    EXPECT_EQ(animator.State(), "base.idle");
  }
}

TEST_F(CreatureAnimationTest, SpawnCallbackRunsOnlyAfterTheWholeAnimation) {
  double end = 0;
  animation.WaitForSpawn([&] { end = engine::Time::Now(); });
  Seconds(2);
  // The callback stores an absolute time, so this comparison needs a clock that is near zero when
  // the test begins.
  EXPECT_NEAR(end, animator.FindClip("spawn")->length, twoFrames);

  body.SetActive(false);
  body.SetActive(true);
  // This callback would set the end back to zero, so a positive value afterwards proves that it
  // never ran.
  animation.WaitForSpawn([&] { end = 0; });
  animation.InterruptSpawn();
  Seconds(2);
  EXPECT_EQ(animator.State(), "base.idle");
  EXPECT_GT(end, 0) << "the callback isn't called after an interruption";
}
