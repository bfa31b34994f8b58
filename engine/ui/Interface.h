#pragma once
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/PointerInput.h"
#include "engine/ui/VisibleElements.h"

namespace engine {

// Manages all canvases of the world. It handles pointer input at the beginning of a frame, lays the elements out at the
// end of the frame's updates, and paints them.
class Interface {
 public:
  explicit Interface(World& world);
  ~Interface();
  static Interface& Current();

  void UpdateLayouts();
  // Call UpdateLayouts before if anything may have changed. Elements are shown on their way from one world frame to the
  // next. `progress` is that of FramePacer.
  void Paint(Painter& painter, float progress = 1);
  Event<Painter&> onPainted;  // for painting on top of everything

  const std::vector<VisibleElement>& VisibleElements();  // in the order in which they are painted

  Object* HitTest(Vector2 screen);              // the element that would receive a press there; null if there is none
  Ref<Object> ObjectAt(Vector2 screen);         // the same, but the background if there is none
  bool CanPress(const Object& object);          // whether a press on its centre would reach it
  Event<const Object&> onPressed;               // raised after the action of a button
  Event<const std::string&> onDisabledPressed;  // raised with the reason when something disabled is pressed

  const PointerEvent& Pointer() const { return pointer.State(); }
  // Call this if a button now does something else, or if everything below an object does: see Surprise.h.
  static void MarkAsNew(const Object& object);
  // Whether the player has just pressed something else than this object and what it contains, and could see it.
  bool WasPressedOutside(const Object& object) const;

  // Sets the object that receives pointer events where no element does: the view of the world.
  void SetBackground(Ref<Object> object) { background = std::move(object); }
  void SetPointerEnabled(bool value) { pointerEnabled = value; }  // if false, no element receives pointer events
  bool areHotkeysEnabled = true;                                  // false while a developer types into a panel

 private:
  static void PaintOne(Element& element, Painter& painter);
  void HandlePointer();

  std::vector<VisibleElement> visibleElements;  // only kept to reuse its memory
  PointerInput pointer;
  Ref<Object> background;  // may be null
  bool pointerEnabled = true;
  Connection onInput, onLayout;
};

// Returns the first active object on a canvas whose path ends in `path`, such as "Footer/Equipment"; `*` stands for a
// first child, whatever its name. Returns null if there is none, which isn't an error.
Object* FindShown(std::string_view path);

// Registers the components of this folder, for use in content.
void RegisterInterface();

}  // namespace engine
