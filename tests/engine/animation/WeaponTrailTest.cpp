/*
 * Checks when a weapon trail is visible and what it looks like while attacks follow each other.
 * The fixture activates a goblin once its animator and trail are set up, and waits until it has
 * spawned. Strike leaves the goblin in the middle of a blow with a visible trail, which is where
 * each test begins its own changes.
 */
#include "engine/animation/WeaponTrail.h"

#include "engine/animation/Animator.h"
#include "tests/support/TestWorld.h"

namespace {

// Phases of the goblin's attack at half speed, in seconds.
constexpr double windUp = 0.3, blow = 0.15, recovery = 0.35;

struct WeaponTrailTest : testing::Test {
  TestWorld world;
  engine::Object& goblin = world.Add("Goblin");
  engine::Object& body = goblin.AddChild("Body");
  engine::Animator* animator = nullptr;
  engine::WeaponTrail* trail = nullptr;

  WeaponTrailTest() {
    goblin.SetActive(false);
    animator = &goblin.Add<engine::Animator>();
    animator->plan = "creature";
    animator->clips = {"biped"};
    body.Add<engine::ModelView>().path = "monsters/goblin_melee";
    trail = &body.Add<engine::WeaponTrail>();
    trail->weapon = "blade";
    goblin.SetActive(true);
    world.Seconds(1);
  }

  // The trail is visible if it adds anything to an empty draw list.
  bool IsVisible() {
    engine::DrawList list;
    trail->Draw(list);
    return list != engine::DrawList();
  }

  void Strike() {
    // The phases above hold only at this speed, so it is set before the trigger.
    animator->Set("attack_speed", 0.5f);
    animator->SetTrigger("attack");
    world.Seconds(windUp);
    EXPECT_FALSE(IsVisible()) << "no trail during the wind-up";
    world.Seconds(blow);
    EXPECT_TRUE(IsVisible());
  }
};

}  // namespace

TEST_F(WeaponTrailTest, TrailEndsBeforeTheAttackAnimation) {
  EXPECT_FALSE(IsVisible());
  Strike();
  world.Seconds(recovery);
  EXPECT_EQ(animator->State(), "base.attack");
  EXPECT_FALSE(IsVisible());
  Strike();  // interrupts the rest of that animation
  Strike();  // interrupts the blow
}

TEST_F(WeaponTrailTest, TrailDisappearsWithItsOwner) {
  Strike();
  animator->SetTrigger("dead");
  // Waits a little longer than the trail's life, so that what was drawn before death has had time
  // to fade.
  world.Seconds(trail->life + 0.02f);
  EXPECT_FALSE(IsVisible());

  goblin.SetActive(false);
  goblin.SetActive(true);
  world.Seconds(1);
  Strike();
  goblin.SetActive(false);
  EXPECT_FALSE(IsVisible()) << "no trail once the creature is back in its pool";
}

TEST_F(WeaponTrailTest, TrailKeepsItsColourWhenTheNextAttackHasAnother) {
  Strike();
  engine::DrawList before, after;
  trail->Draw(before);
  trail->tint = engine::Colour::FromHex("#FF8A1E");
  // No frame passes between the two drawings, so only the new tint could make them differ.
  trail->Draw(after);
  EXPECT_EQ(before, after);
}

TEST_F(WeaponTrailTest, TrailStaysVisibleWhenTheNextAttackBegins) {
  Strike();
  // 500 frames of 0.002 seconds make one second, so the old trail with its life of 5 seconds can't
  // run out during the loop.
  trail->life = 5;
  animator->SetTrigger("attack");
  for (int i = 0; i < 500; ++i) {
    world.Frame(0.002);  // so short that the new trail begins with a single point, which is invisible by itself
    ASSERT_TRUE(IsVisible()) << i;
  }
}
