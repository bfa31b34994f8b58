#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// How loud the game is and which language it speaks, who plays, the papers, and the ways to other players.
class SettingsInterfaceScreen : public Screen {
 public:
  static void Describe(engine::Description<SettingsInterfaceScreen>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "Settings"; }
  void Leave() override { Close(); }
  bool HoldsGame() const override;  // if it lies over a run

  void ChangeSound();
  void ChangeMusic();
  void ShowLanguage();
  void ChangeHero();
  void ShowCommunity();
  void LeaveGame();  // asks first

 private:
  void Refresh() override;

  engine::Ref<engine::Slider> soundSlider, musicSlider;
  engine::Ref<engine::Label> sound, music, language, hero, playerText, versionText;
  engine::Ref<engine::Icon> heroIcon;
  engine::Ref<engine::Object> community;
};

}  // namespace ui
