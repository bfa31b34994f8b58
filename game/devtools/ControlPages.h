#pragma once
#include "game/ui/windows/Window.h"

namespace devtools {

// Shows every UI control in every state, to compare and try out. Each template in Prefabs/UI/Controls/ is a page. Turn
// the pages with the arrow keys or by clicking beside the controls.
class ControlPages : public ui::Window {
 public:
  static void Describe(engine::Description<ControlPages>& d);
  void OnUpdate() override;
  void Leave() override {}  // ignores Escape, the close button and clicks outside

  const std::string& Page() const { return names[page]; }
  size_t Count() const { return names.size(); }
  void Next() { Turn(1); }

 private:
  void Refresh() override;
  void Turn(int pages);

  std::vector<std::string> names;  // template paths
  size_t page = 0;
  engine::Ref<engine::Object> content;
};

// Opens the control pages over the first dungeon that is loaded, and pauses it.
class ControlPagesOpener : public engine::Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
};

// Shows the control on this object as if the pointer were over it, or pressing it.
class ForcedPointerState : public engine::Component {
 public:
  static void Describe(engine::Description<ForcedPointerState>& d);
  void OnEnable() override;

 private:
  bool pressed = false;
};

}  // namespace devtools
