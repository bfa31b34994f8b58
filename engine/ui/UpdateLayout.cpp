#include "engine/ui/UpdateLayout.h"

#include "engine/ui/Layout.h"

namespace engine {

void UpdateLayout(Object& object, const Rect& parentRect) {
  // Every change of an element resets `layoutValid` for its object and all those above it. So if it is still true here,
  // nothing below this object has changed either.
  Element* element = object.Get<Element>();
  const bool isUpToDate = object.layoutValid && element && element->lastParentRect == parentRect;
  if (isUpToDate) return;

  // Set it before this function changes any elements: if it does, the flag is reset again, for the next frame.
  object.layoutValid = true;

  if (element) {
    element->lastParentRect = parentRect;
    element->LocateIn(parentRect);
    const Layout* layout = object.Get<Layout>();
    if (layout && layout->Enabled()) {
      const Vector2 content = layout->ContentSize();
      if (layout->FitsWidth()) element->SetWidth(content.x);
      if (layout->FitsHeight()) element->SetHeight(content.y);
      element->LocateIn(parentRect);  // with the new size
      layout->Arrange();
    }
  }

  const Rect& childArea = element ? element->local : parentRect;
  for (auto& child : object.Children()) {
    if (child->ActiveSelf()) UpdateLayout(*child, childArea);
  }
}

}  // namespace engine
