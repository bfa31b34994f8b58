#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/skills/SkillCardView.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillInfoView.h"
#include "game/ui/screens/skills/SkillPicture.h"
#include "game/ui/screens/skills/SkillPurchaseButton.h"
#include "game/ui/screens/skills/SkillSlot.h"
#include "game/ui/screens/skills/SkillsInterface.h"

void ui::RegisterSkills() {
  engine::Register<SkillCardView, SkillHandle, SkillInfoView, SkillPicture, SkillPurchaseButton, SkillSlot,
                   SkillsInterface>();
}
