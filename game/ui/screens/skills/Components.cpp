/*
 * Registers the component classes of the skills screen and its window with the engine, so that a
 * single call is enough for the whole group.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/skills/SkillCardView.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillInfoWindow.h"
#include "game/ui/screens/skills/SkillPicture.h"
#include "game/ui/screens/skills/SkillPurchaseButton.h"
#include "game/ui/screens/skills/SkillSlot.h"
#include "game/ui/screens/skills/SkillsScreen.h"

void ui::RegisterSkills() {
  engine::Register<SkillCardView, SkillHandle, SkillInfoWindow, SkillPicture, SkillPurchaseButton, SkillSlot,
                   SkillsScreen>();
}
