#pragma once
#include "engine/ui/Label.h"
#include "game/ui/framework/Window.h"

namespace ui {

// The hall, where the hero stands between his runs. From here he goes into battle, and to all the places round him.
class MenuView : public Window {
 public:
  static void Describe(engine::Description<MenuView>& d);
  std::string_view WindowName() const override { return "MainMenu"; }
  void Leave() override;  // asks whether to leave the game
  void ShowSettings();

 private:
  void Refresh() override;

  engine::Ref<engine::Label> dungeon;
};

}  // namespace ui
