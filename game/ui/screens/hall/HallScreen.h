#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// The hall, where the hero stands between runs. From here the player starts a run or goes to one of the places around
// the hero.
class HallScreen : public Screen {
 public:
  static void Describe(engine::Description<HallScreen>& d);
  std::string_view WindowName() const override { return "MainMenu"; }
  void Leave() override;  // asks whether to quit the game

 private:
  bool IsCovered() const;  // by another screen
  void Refresh() override;

  engine::Ref<engine::Label> dungeon;
};

}  // namespace ui
