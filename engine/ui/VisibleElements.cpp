#include "engine/ui/VisibleElements.h"

#include <array>
#include <map>
#include <memory_resource>

#include "engine/ui/Canvas.h"

namespace engine {

namespace {

struct VisibleCanvas {
  const Object* object;
  VisualState visual;
};

// Canvases by their order. Those of the same order stay in the order in which they were added.
struct SortedCanvases {
  void Add(const Object& object, const VisualState& visual) {
    canvases.emplace(visual.order, VisibleCanvas{&object, visual});
  }

  // Lists are made in every frame, which shouldn't allocate memory. So there is enough for about 40 canvases in here.
  std::array<std::byte, 4096> buffer;
  std::pmr::monotonic_buffer_resource memory{buffer.data(), buffer.size()};
  std::pmr::multimap<int, VisibleCanvas> canvases{&memory};
};

// An object is displayed like its parent, except for what its own components change.
VisualState VisualOf(const Object& object, const VisualState& parent) {
  VisualState visual = parent;
  visual.order = 0;  // isn't inherited: only the canvas itself is raised, together with everything inside
  for (auto& component : object.Components()) {
    if (const auto* modifier = dynamic_cast<const VisualModifier*>(component.get())) modifier->Apply(visual);
  }
  if (visual.alpha <= 0) visual.hidden = true;
  return visual;
}

// Adds the element of an object and those below it, except for raised canvases.
void AddTree(const Object& object, const VisualState& visual, std::vector<VisibleElement>& list,
             SortedCanvases& raised) {
  Element* element = object.Get<Element>();
  if (element && element->Enabled()) list.push_back({element, visual});

  for (auto& child : object.Children()) {
    if (!child->ActiveSelf()) continue;
    const VisualState childVisual = VisualOf(*child, visual);
    if (childVisual.hidden) continue;
    if (childVisual.order > 0)
      raised.Add(*child, childVisual);
    else
      AddTree(*child, childVisual, list, raised);
  }
}

void AddCanvases(const SortedCanvases& sorted, std::vector<VisibleElement>& list) {
  for (const auto& [order, canvas] : sorted.canvases) {
    SortedCanvases raised;  // inside this canvas
    AddTree(*canvas.object, canvas.visual, list, raised);
    AddCanvases(raised, list);
  }
}

}  // namespace

void FindVisibleElements(std::vector<VisibleElement>& list) {
  list.clear();
  SortedCanvases outermost;
  for (const Canvas* canvas : Canvas::AllEnabled()) {
    if (!canvas->IsOutermost()) continue;
    const VisualState visual = VisualOf(canvas->Owner(), {});
    if (!visual.hidden) outermost.Add(canvas->Owner(), visual);
  }
  AddCanvases(outermost, list);
}

}  // namespace engine
