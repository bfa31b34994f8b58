#pragma once
#include "game/ui/windows/Window.h"

namespace devtools {

// Every control in every state, to compare and to try. Each template in Prefabs/UI/Controls/ is a page; the arrow keys
// and a press beside the controls turn them.
class ControlPages : public ui::Window {
 public:
  static void Describe(engine::Description<ControlPages>& d);
  void OnUpdate() override;
  void Leave() override {}

  const std::string& Page() const { return names[page]; }
  size_t Count() const { return names.size(); }
  void Next() { Turn(1); }

 private:
  void Refresh() override;
  void Turn(int pages);

  std::vector<std::string> names;  // of templates
  size_t page = 0;
  engine::Ref<engine::Object> content;
};

// Opens the pages over the first dungeon that is loaded. Nothing moves there.
class ControlsShow : public engine::Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
};

// Shows the control beside it as if the pointer were there.
class Posed : public engine::Component {
 public:
  static void Describe(engine::Description<Posed>& d);
  void OnEnable() override;

 private:
  bool pressed = false;
};

}  // namespace devtools
