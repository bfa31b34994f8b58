/*
 * Checks when the arc behind a goblin's blade is drawn. The fixture sets up the goblin while it is
 * inactive, then waits for a second so that the spawn animation is over. Strike plays an attack at
 * half speed up to the blow, and the tests go on from there to the end of the blow, death or
 * deactivation.
 */
#include "engine/animation/SwingArc.h"

#include "engine/animation/Animator.h"
#include "tests/support/TestWorld.h"

namespace {

struct SwingArcTest : testing::Test {
  TestWorld world;
  engine::Object& goblin = world.Add("Goblin");
  engine::Object& body = goblin.AddChild("Body");
  engine::Animator* animator = nullptr;
  engine::SwingArc* arc = nullptr;

  SwingArcTest() {
    goblin.SetActive(false);
    animator = &goblin.Add<engine::Animator>();
    animator->plan = "creature";
    animator->clips = {"biped"};
    body.Add<engine::ModelView>().path = "monsters/goblin_melee";
    arc = &body.Add<engine::SwingArc>();
    arc->weapon = "blade";
    goblin.SetActive(true);
    world.Seconds(1);
  }

  // Draws into a new list, so anything in it comes from this arc.
  bool IsSeen() {
    engine::DrawList list;
    arc->Draw(list);
    return list != engine::DrawList();
  }

  void Strike() {
    animator->Set("attack_speed", 0.5f);
    animator->SetTrigger("attack");
    world.Seconds(0.3);
    EXPECT_FALSE(IsSeen()) << "no trail during the wind-up";
    world.Seconds(0.15);
    EXPECT_TRUE(IsSeen());
  }
};

}  // namespace

TEST_F(SwingArcTest, EndsWithTheBlow) {
  EXPECT_FALSE(IsSeen());
  Strike();
  // 0.3 + 0.15 + 0.35 = 0.8 seconds after the trigger, the attack still plays but the arc has to
  // be gone.
  world.Seconds(0.35);
  EXPECT_EQ(animator->State(), "base.attack");
  EXPECT_FALSE(IsSeen());
  Strike();
  // Starts in the middle of the previous blow, whose arc must not be visible during the new
  // wind-up.
  Strike();
}

TEST_F(SwingArcTest, EndsWithItsBearer) {
  Strike();
  animator->SetTrigger("dead");
  world.Seconds(arc->life + 0.02f);
  EXPECT_FALSE(IsSeen());

  goblin.SetActive(false);
  goblin.SetActive(true);
  world.Seconds(1);
  Strike();
  goblin.SetActive(false);
  EXPECT_FALSE(IsSeen()) << "no trail once the creature is back in its pool";
}
