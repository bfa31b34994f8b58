#include "engine/ui/Group.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"

namespace engine {

void Group::Describe(Description<Group>& d) {
  d.Inherit<Switch>();
  FIELDS(alpha, takesPresses);
}

void Group::Apply(Sight& sight) const {
  if (!Enabled()) return;
  sight.alpha *= alpha;
  sight.takesPresses = sight.takesPresses && takesPresses;
}

const Group* Group::FindOff(const Object& object) {
  for (const Object* above = &object; above; above = above->Parent()) {
    for (auto& component : above->Components()) {
      const auto* group = dynamic_cast<const Group*>(component.get());
      if (group && group->Enabled() && !group->Interactable()) return group;
    }
  }
  return nullptr;
}

void Viewport::Apply(Sight& sight) const {
  const Element* element = Owner().Get<Element>();
  if (!Enabled() || !element) return;
  const auto corners = element->Corners();
  const float unit = Canvas::Unit();
  const Vector2 low{corners[0].x * unit, corners[0].y * unit}, high{corners[2].x * unit, corners[2].y * unit};
  const Rect own{low.x, low.y, high.x - low.x, high.y - low.y};
  sight.clip = sight.clip ? sight.clip->Common(own) : own;
}

}  // namespace engine
