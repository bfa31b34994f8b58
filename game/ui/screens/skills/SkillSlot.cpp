/*
 * Fills a slot with an equipped skill and tells its handle what the slot holds.
 */
#include "game/ui/screens/skills/SkillSlot.h"

#include "engine/scene/Description.h"
#include "game/ui/screens/skills/SkillHandle.h"

namespace ui {

void SkillSlot::Describe(engine::Description<SkillSlot>& d) {
  FIELDS(picture, level, offer, chosen);
}

void SkillSlot::Show(const model::Skill* skill, bool isOffered) {
  // Without a skill the handle still gets the index, so an empty slot can be a target.
  const std::string id = skill ? skill->id : "";
  picture->Show(id);
  level->SetText(skill ? std::to_string(skill->Level()) : "");
  offer->SetActive(isOffered);
  Owner().Need<SkillHandle>().SetSkill({id, Index()});
}

}  // namespace ui
