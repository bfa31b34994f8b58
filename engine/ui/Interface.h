#pragma once
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/Element.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Sight.h"

namespace engine {

// All canvases of the world: lays them out at the end of a frame's updates, paints them, and tells elements of the
// pointer at its beginning.
class Interface {
 public:
  explicit Interface(World& world);
  ~Interface();
  static Interface& Current();

  void Layout();
  void Paint(Painter& painter);
  Event<Painter&> OnPainted;  // for what lies over everything

  // Every element that can be seen, in the order of painting.
  struct Seen {
    Element* element;
    Sight sight;
  };
  const std::vector<Seen>& Look();

  // What takes a press at a point of the screen, topmost first. None stands for a window that comes or goes.
  std::vector<Ref<Object>> Under(Vector2 screen);
  bool CanPress(const Object& object);  // with the pointer in its middle
  Event<const std::string&> OnRefused;  // something that is off was pressed: why it is
  const PointerEvent& Pointer() const { return pointer; }
  static void LookAgain();  // something else may lie under the pointer, though it rests

  // Hears of the pointer where no element takes it: the view into the world.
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
  std::vector<Tree> waiting;  // canvases that come after the rest of theirs

  PointerEvent pointer;
  Ref<Object> background, hovered, clicked, dragged;
  bool pointerEnabled = true, looksAgain = false;
  Connection onInput, onLayout;
};

// Clicks what answers clicks at or above the object, as if the player had.
void Click(Object& object);

// The first element in sight at the end of a path of objects, "Footer/Equipment"; `*` is the first child, whatever its
// name. None is a normal answer.
Object* FindShown(std::string_view path);

// The components of this folder, for content.
void RegisterInterface();

}  // namespace engine
