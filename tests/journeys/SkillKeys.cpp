/*
 * Checks that the first skill can be chosen by key or button shortly before it has reloaded. The
 * choice is highlighted until the skill is used or the boss portal opens.
 */
#include "engine/core/Time.h"
#include "engine/ui/Interface.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct SkillKeys : Journey {
  void SetUp() override { EnterLocation(); }

  static creatures::ActiveSkillState& FirstSkill() { return Fighter().Attacker().skillStates.front(); }
  static bool IsHighlighted() { return engine::FindShown("ActiveSkills/Skill1/Chosen"); }

  // Plays until the first skill has an enemy and will have reloaded in half a second.
  void WaitUntilNearlyReady() {
    const auto& skills = *Gui().Owner().GetInSubtree<ui::ActiveSkillsPanel>();
    // With the cooldown out of the way, the wait below is for an enemy and not for the reload.
    FirstSkill().EndCooldown();
    PlayUntil("the first skill can be used", 60, [&] { return skills.CanPress(0); });
    // Moves the start of the cooldown into the past: one of 8 seconds would have begun 7.5 seconds
    // ago, which leaves 0.5.
    FirstSkill().cooldownStartedTime = engine::Time::Now() - FirstSkill().ResultCooldown() + 0.5;
  }
};

}  // namespace

TEST_F(SkillKeys, KeyAndButtonAlreadyWorkAMomentBeforeTheSkillIsReady) {
  const std::function<void()> presses[] = {[this] { Press(engine::Key::Digit1); },
                                           [this] { Tap("ActiveSkills/Skill1"); }};
  for (const auto& press : presses) {
    WaitUntilNearlyReady();
    press();
    EXPECT_TRUE(IsHighlighted());
    TakeScreenshot("skill-chosen-early");
    // Only half a second was left, so more than 5 can only mean that a new cooldown has begun.
    PlayUntil("the skill was used", 10, [&] { return FirstSkill().TimeLeftToReload() > 5; });
    EXPECT_FALSE(IsHighlighted());
  }
}

TEST_F(SkillKeys, HeroForgetsTheChosenSkillInThePortal) {
  WaitUntilNearlyReady();
  Press(engine::Key::Digit1);
  ASSERT_TRUE(IsHighlighted());
  Fighter().BossPortal().Open();
  Play(0.1);
  EXPECT_FALSE(IsHighlighted());
}
