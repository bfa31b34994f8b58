#pragma once
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/Element.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/VisualState.h"

namespace engine {

// Manages all canvases of the world. It sends pointer events to the elements at the beginning of a frame, lays the
// elements out at the end of the frame's updates, and paints them.
class Interface {
 public:
  explicit Interface(World& world);
  ~Interface();
  static Interface& Current();

  void UpdateLayouts();
  void Paint(Painter& painter);
  Event<Painter&> OnPainted;  // for painting on top of everything

  // All visible elements, in painting order.
  struct VisibleElement {
    Element* element;
    VisualState visual;
  };
  const std::vector<VisibleElement>& VisibleElements();

  // The objects that take presses at a point of the screen, topmost first. A null entry is something that ignores
  // presses, but keeps them from everything behind it: part of a popup that is appearing or disappearing.
  std::vector<Ref<Object>> HitTest(Vector2 screen);
  bool CanPress(const Object& object);          // whether a press on its centre would reach it
  Event<const std::string&> OnDisabledPressed;  // raised with the reason when something disabled is pressed
  const PointerEvent& Pointer() const { return pointer; }
  static void InvalidateHover();  // call when something else may be under the pointer although the pointer hasn't moved

  // Sets the object that receives pointer events where no element does: the view of the world.
  void SetBackground(Ref<Object> object) { background = std::move(object); }
  void SetPointerEnabled(bool value) { pointerEnabled = value; }

 private:
  struct PostponedCanvas {
    const Object* object;
    VisualState visual;
  };

  // Fill `visibleElements`.
  void Collect();
  void AddCanvas(const Object& object, const VisualState& visual);
  void AddPostponed(size_t first);
  void AddTree(const Object& object, const VisualState& visual);

  void HandlePointer();
  void Hover();
  void Press();
  void Drag();
  void BeginDrag();
  void Release();

  std::vector<VisibleElement> visibleElements;
  std::vector<PostponedCanvas> postponed;  // while collecting; see AddCanvas

  PointerEvent pointer;
  Ref<Object> background;  // may be null
  Ref<Object> hovered;     // was told that the pointer is on it

  // What the current press may become: a click or a drag, often of different objects, such as a button in a list. Both
  // are null while nothing is pressed, as is `pointer.pressed`, the object that took the press itself.
  Ref<Object> clickTarget, dragTarget;
  bool pointerEnabled = true, hoverInvalid = false;
  Connection onInput, onLayout;
};

// Calls the nearest click handlers at or above the object, as if the player had clicked it.
void Click(Object& object);

// Returns the first active element whose path ends in `path`, such as "Footer/Equipment"; `*` stands for a first child,
// whatever its name. Returns null if there is none, which isn't an error.
Object* FindShown(std::string_view path);

// Registers the components of this folder, for use in content.
void RegisterInterface();

}  // namespace engine
