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

  // The objects that take presses at a point of the screen, topmost first. A null entry is part of a popup that is
  // appearing or disappearing; it blocks the press.
  std::vector<Ref<Object>> HitTest(Vector2 screen);
  bool CanPress(const Object& object);          // whether a press on its centre would reach it
  Event<const std::string&> OnDisabledPressed;  // raised with the reason when something disabled is pressed
  const PointerEvent& Pointer() const { return pointer; }
  static void InvalidateHover();  // call when something else may be under the pointer although the pointer hasn't moved

  // Sets the object that receives pointer events where no element does: the view of the world.
  void SetBackground(Ref<Object> object) { background = std::move(object); }
  void SetPointerEnabled(bool value) { pointerEnabled = value; }

 private:
  struct Tree {
    const Object* root;
    VisualState visual;
  };

  void Collect();
  void Visit(const Object& object, VisualState visual);
  void AddTree(const Object& object, const VisualState& visual);
  void AddDeferredCanvases(size_t first);

  void HandlePointer();
  void Hover();
  void Press();
  void Drag();
  void Release();

  std::vector<VisibleElement> visibleElements;
  std::vector<Tree> deferredCanvases;  // outermost canvases, and those drawn after the rest of their outer canvas

  PointerEvent pointer;
  Ref<Object> background, hovered, clicked, dragged;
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
