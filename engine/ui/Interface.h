#pragma once
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/Element.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Sight.h"

namespace engine {

// Manages all canvases of the world. It sends pointer events to the elements at the beginning of a frame, lays the
// elements out at the end of the frame's updates, and paints them.
class Interface {
 public:
  explicit Interface(World& world);
  ~Interface();
  static Interface& Current();

  void Layout();
  void Paint(Painter& painter);
  Event<Painter&> OnPainted;  // for painting on top of everything

  // All visible elements, in painting order.
  struct Seen {
    Element* element;
    Sight sight;
  };
  const std::vector<Seen>& Look();

  // The objects that take presses at a point of the screen, topmost first. A null entry is part of a popup that is
  // appearing or disappearing; it blocks the press.
  std::vector<Ref<Object>> Under(Vector2 screen);
  bool CanPress(const Object& object);  // whether a press on its centre would reach it
  Event<const std::string&> OnRefused;  // raised with the reason when something disabled is pressed
  const PointerEvent& Pointer() const { return pointer; }
  static void LookAgain();  // call when something else may be under the pointer although the pointer hasn't moved

  // Sets the object that receives pointer events where no element does: the view of the world.
  void SetBackground(Ref<Object> object) { background = std::move(object); }
  void SetPointerEnabled(bool value) { pointerEnabled = value; }

 private:
  struct Tree {
    const Object* root;
    Sight sight;
  };

  void Collect();
  void Visit(const Object& object, Sight sight);
  void Enter(const Object& object, const Sight& sight);
  void EnterWaiting(size_t first);

  void HandlePointer();
  void Hover();
  void Press();
  void Drag();
  void Release();

  std::vector<Seen> seen;
  std::vector<Tree> waiting;  // canvases drawn after the rest of their outer canvas

  PointerEvent pointer;
  Ref<Object> background, hovered, clicked, dragged;
  bool pointerEnabled = true, looksAgain = false;
  Connection onInput, onLayout;
};

// Calls the nearest click handlers at or above the object, as if the player had clicked it.
void Click(Object& object);

// Returns the first active element at the end of a path of objects, such as "Footer/Equipment"; `*` stands for the
// first child, whatever its name. Returns null if there is none, which isn't an error.
Object* FindShown(std::string_view path);

// Registers the components of this folder, for use in content.
void RegisterInterface();

}  // namespace engine
