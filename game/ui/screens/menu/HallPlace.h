#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace ui {

// A place of the hall that leads on to a screen: <HallPlace place="Tower"/>. Some wait until the hero has reached their
// level.
class HallPlace : public View {
 public:
  enum class Places { Craft, Tower, Portals, Maze, Shop, Wheel, Arena };

  static void Describe(engine::Description<HallPlace>& d);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void Refresh() override;

  Places place{};
  int64_t written = 0;  // in which minute
  engine::Ref<engine::Label> line;
};

}  // namespace ui
