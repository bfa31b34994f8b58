/*
 * Changes how an object and those below it are shown: a Group multiplies its opacity into the
 * VisualState it is given, and a Viewport narrows the clip area. Both build on what the state
 * already holds, so nested ones combine, and both leave it alone while disabled. FindDisabled
 * walks up the parents to find the group that blocks an object.
 */
#include "engine/ui/Group.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"

namespace engine {

void Group::Describe(Description<Group>& d) {
  d.Inherit<Disableable>();
  FIELDS(alpha);
}

void Group::Apply(VisualState& visual) const {
  if (Enabled()) visual.alpha *= alpha;
}

const Group* Group::FindDisabled(const Object& object) {
  for (const Object* above = &object; above; above = above->Parent()) {
    for (auto& component : above->Components()) {
      const auto* group = dynamic_cast<const Group*>(component.get());
      // A group that is itself disabled is passed over, so one further up can still be found.
      if (group && group->Enabled() && !group->Interactable()) return group;
    }
  }
  return nullptr;
}

void Viewport::Apply(VisualState& visual) const {
  const Element* element = Owner().Get<Element>();
  if (!Enabled() || !element) return;
  const auto corners = element->Corners();
  const float unitsPerPixel = Canvas::UnitsPerPixel();
  // Corners 0 and 2 are diagonally opposite, which is enough for an upright rectangle.
  const Vector2 low{corners[0].x * unitsPerPixel, corners[0].y * unitsPerPixel},
      high{corners[2].x * unitsPerPixel, corners[2].y * unitsPerPixel};
  const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
  visual.clip = visual.clip ? visual.clip->Intersection(area) : area;
}

}  // namespace engine
