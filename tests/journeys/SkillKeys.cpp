#include "game/creatures/hero/HeroBody.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct SkillKeys : Journey {};

}  // namespace

TEST_F(SkillKeys, HeroUsesTheSkillOfThePressedKey) {
  EnterLocation();
  const auto& skills = *Gui().Owner().GetInSubtree<ui::ActiveSkillsPanel>();
  PlayUntil("the first skill can be used", 60, [&] { return skills.CanPress(0); });
  Press(engine::Key::Digit1);
  PlayUntil("the skill was used", 10, [&] { return skills.Skill(0)->TimeLeftToReload() > 0; });
}
