/*
 * Passes presses and drags to the SkillsScreen above it, together with the skill set by SetSkill.
 * The handle keeps no state of the drag itself.
 */
#include "game/ui/screens/skills/SkillHandle.h"

#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "game/ui/screens/skills/SkillsScreen.h"

namespace ui {

void SkillHandle::Describe(engine::Description<SkillHandle>& d) {
  FUNCTIONS(Press);
}

SkillsScreen& SkillHandle::Screen() const {
  // The result is dereferenced at once, so a handle has to be placed somewhere below a
  // SkillsScreen.
  return *Owner().GetInAncestors<SkillsScreen>();
}

// A skill that is dragged and released over its own handle wasn't pressed.
void SkillHandle::Press() {
  if (!engine::Interface::Current().Pointer().dragging) Screen().Press(skill);
}

void SkillHandle::OnBeginDrag(const engine::PointerEvent&) {
  Screen().BeginDrag(skill);
}
void SkillHandle::OnDrag(const engine::PointerEvent& pointer) {
  Screen().Drag(pointer.position);
}
void SkillHandle::OnEndDrag(const engine::PointerEvent& pointer) {
  Screen().EndDrag(pointer.under.Get());
}

}  // namespace ui
