#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// The hall, where the hero stands between his runs. From here he goes into battle, and to all the places round him.
class MenuView : public Screen {
 public:
  static void Describe(engine::Description<MenuView>& d);
  void OnCreate() override;
  bool IsCovered() const;  // by another screen
  std::string_view WindowName() const override { return "MainMenu"; }
  void Leave() override;  // asks whether to leave the game

 private:
  void Refresh() override;

  engine::Ref<engine::Label> dungeon;
};

}  // namespace ui
