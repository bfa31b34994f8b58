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

  void Call(const std::string& state);  // the player, until he has been in that state of the game

 private:
  void Refresh() override;

  Places place{};
  int64_t written = 0;  // in which minute
  engine::Connection arrival;
  engine::Ref<engine::Label> line;
};

}  // namespace ui
