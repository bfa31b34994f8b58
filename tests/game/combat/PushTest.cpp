#include "game/combat/Push.h"

#include "game/combat/Attack.h"
#include "tests/support/CombatFixture.h"

namespace {
struct PushTest : testing::Test, CombatFixture {};
}  // namespace

// The hero stands at the origin. Each hit pushes its target by half of the distance that it could.
TEST_F(PushTest, TargetStaysInReachOfTheNextComboAttack) {
  const auto attack = std::make_shared<combat::BasicAttack>();
  attack->knockback = 0.5f;
  const struct {
    const char* why;
    std::optional<float> nextReach;
    float target, push;
  } cases[] = {
      {"no other attack follows", {}, 1, 1.1f},
      {"2 units to the edge of the reach", 3.0f, 1, 1},
      {"already out of reach", 3.0f, 4, 1.1f},
  };
  for (const auto& [why, nextReach, target, push] : cases) {
    combat::AttackExecution execution(attack, &hero);
    execution.nextReach = nextReach;
    EXPECT_NEAR(combat::PushOf({&execution}, {}, {}, {target, 0}).x, push, 1e-3f) << why;
  }
}
