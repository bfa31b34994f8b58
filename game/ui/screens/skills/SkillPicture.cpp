/*
 * Draws a skill's icon in a frame with the colours of its damage type, and can announce the
 * skill's name. Show remembers the id for ShowName, so it has to be called first.
 */
#include "game/ui/screens/skills/SkillPicture.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/config/SkillDefinitions.h"
#include "game/presentation/ElementLook.h"
#include "game/ui/common/Tables.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void SkillPicture::Describe(engine::Description<SkillPicture>& d) {
  FIELDS(icon);
  FUNCTIONS(ShowName);
}

void SkillPicture::Show(const std::string& skill) {
  shown = skill;
  auto& frame = Owner().Need<engine::Panel>();
  // An empty slot has an empty id. It gets a transparent frame and no icon, and returns before the
  // lookup, which needs a real skill.
  if (skill.empty()) {
    frame.SetEdge(engine::colours::clear);
    frame.SetFill(engine::colours::clear, engine::colours::clear);
    return icon->SetIcon("");
  }
  const auto& group = Tables().playerAttacks.GetSkillGroup(skill);
  const presentation::ElementLook& look = presentation::LookOf(group.DamageType);
  frame.SetEdge(look.edge);
  frame.SetFill(look.top, look.bottom);
  icon->SetIcon(group.UIID);
}

void SkillPicture::ShowName() {
  const auto& group = Tables().playerAttacks.GetSkillGroup(shown);
  Owner().GetInAncestors<GuiManager>()->Notify(engine::Translate(group.LocaleID), group.UIID);
}

}  // namespace ui
