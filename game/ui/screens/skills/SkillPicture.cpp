#include "game/ui/screens/skills/SkillPicture.h"

#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/presentation/ElementLook.h"
#include "game/ui/things/Stuff.h"

namespace ui {

void SkillPicture::Describe(engine::Description<SkillPicture>& d) {
  FIELDS(icon);
}

void SkillPicture::Show(const std::string& skill) {
  auto& frame = Owner().Need<engine::Panel>();
  if (skill.empty()) {
    frame.SetEdge(engine::colours::clear);
    frame.SetFill(engine::colours::clear, engine::colours::clear);
    return icon->SetIcon("");
  }
  const auto& group = Stuff().PlayerAttacks.GetSkillGroup(skill);
  const presentation::ElementLook& look = presentation::LookOf(group.DamageType);
  frame.SetEdge(look.edge);
  frame.SetFill(look.top, look.bottom);
  icon->SetIcon(group.UIID);
}

}  // namespace ui
