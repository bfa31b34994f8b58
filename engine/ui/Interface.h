#pragma once
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/Element.h"
#include "engine/ui/PointerInput.h"
#include "engine/ui/VisualState.h"

namespace engine {

// Manages all canvases of the world. It handles pointer input at the beginning of a frame, lays the elements out at the
// end of the frame's updates, and paints them.
class Interface {
 public:
  explicit Interface(World& world);
  ~Interface();
  static Interface& Current();

  void UpdateLayouts();
  void Paint(Painter& painter);
  Event<Painter&> OnPainted;  // for painting on top of everything

  // All visible elements, in the order in which they are painted: each may cover those before it.
  struct VisibleElement {
    Element* element;
    VisualState visual;
  };
  const std::vector<VisibleElement>& VisibleElements();

  // The objects at a point of the screen that would take a press there, topmost first. The press only reaches the first
  // one. Null stands for part of a popup that is appearing or disappearing: there, a press does nothing.
  std::vector<Ref<Object>> HitTest(Vector2 screen);
  bool CanPress(const Object& object);          // whether a press on its centre would reach it
  Event<const std::string&> OnDisabledPressed;  // raised with the reason when something disabled is pressed

  const PointerEvent& Pointer() const { return pointer.State(); }
  static void InvalidateHover();  // call when something else may be under the pointer although the pointer hasn't moved

  // Sets the object that receives pointer events where no element does: the view of the world.
  void SetBackground(Ref<Object> object) { background = std::move(object); }
  void SetPointerEnabled(bool value) { pointerEnabled = value; }  // if false, no element receives pointer events

 private:
  void Collect();  // updates `visibleElements`
  void AddTree(const Object& object, const VisualState& visual);
  void SortWaiting(size_t first);

  void HandlePointer();
  Ref<Object> ObjectUnderPointer();

  std::vector<VisibleElement> visibleElements;

  // Canvases that Collect still has to add. The next one is at the end.
  struct WaitingCanvas {
    const Object* object;
    VisualState visual;
    size_t index;  // where it was added; decides between canvases of the same order
  };
  std::vector<WaitingCanvas> waiting;

  PointerInput pointer;
  Ref<Object> background;  // may be null
  bool pointerEnabled = true, hoverInvalid = false;
  Connection onInput, onLayout;
};

// Returns the first active element whose path ends in `path`, such as "Footer/Equipment"; `*` stands for a first child,
// whatever its name. Returns null if there is none, which isn't an error.
Object* FindShown(std::string_view path);

// Registers the components of this folder, for use in content.
void RegisterInterface();

}  // namespace engine
