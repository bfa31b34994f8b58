#pragma once
#include "engine/ui/Label.h"
#include "game/app/States.h"
#include "game/ui/windows/View.h"

namespace ui {

// A place in the hall that leads to another screen: <HallPlace place="Tower"/>. Some only open at a certain hero level.
class HallPlace : public View {
 public:
  enum class Places { Craft, Tower, Portals, Maze, Shop, Wheel, Arena };

  static void Describe(engine::Description<HallPlace>& d);
  void OnCreate() override;
  void OnUpdate() override;

  void AttractAttention(app::State state);  // until the game enters that state

 private:
  void Refresh() override;

  Places place{};
  int64_t shownMinute = 0;  // minute of the last update
  engine::Connection arrival;
  engine::Ref<engine::Label> line;
};

}  // namespace ui
