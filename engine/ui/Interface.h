#pragma once
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/PointerInput.h"
#include "engine/ui/PressSeries.h"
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

  // The objects at a point of the screen that take presses, topmost first. Only the first one would receive a press
  // there. Null stands for part of a popup that is appearing or disappearing: it swallows the press.
  std::vector<Ref<Object>> HitTest(Vector2 screen, bool byKey = false);
  bool CanPress(const Object& object, bool byKey = false);  // whether a press on its centre would reach it
  Event<const Object&> onPressed;                           // raised after the action of a button
  Event<const std::string&> onDisabledPressed;              // raised with the reason when something disabled is pressed

  const PointerEvent& Pointer() const { return pointer.State(); }
  // Whether the player has just pressed something else than this object and what it contains. False for quick presses
  // after the first one, because they are meant for what that has hit: see PressSeries.h.
  bool WasPressedOutside(const Object& object) const;
  static void InvalidateHover();  // call when something else may be under the pointer although the pointer hasn't moved

  // Sets the object that receives pointer events where no element does: the view of the world.
  void SetBackground(Ref<Object> object) { background = std::move(object); }
  void SetPointerEnabled(bool value) { pointerEnabled = value; }  // if false, no element receives pointer events
  bool areHotkeysEnabled = true;                                  // false while a developer types into a panel
  PressSeries presses;                                            // of the mouse button and of hotkeys

 private:
  static void PaintOne(Element& element, Painter& painter);
  void HandlePointer();
  Ref<Object> ObjectUnderPointer();

  std::vector<VisibleElement> visibleElements;  // only kept to reuse its memory
  PointerInput pointer;
  Ref<Object> background;  // may be null
  bool pointerEnabled = true, hoverInvalid = false;
  Connection onInput, onLayout;
};

// Returns the first active object on a canvas whose path ends in `path`, such as "Footer/Equipment"; `*` stands for a
// first child, whatever its name. Returns null if there is none, which isn't an error.
Object* FindShown(std::string_view path);

// Registers the components of this folder, for use in content.
void RegisterInterface();

}  // namespace engine
