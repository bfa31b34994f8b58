#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// Volume, language, hero and account, the legal documents, and links to the community.
class SettingsScreen : public Screen {
 public:
  static void Describe(engine::Description<SettingsScreen>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "Settings"; }
  void Leave() override { Close(); }
  bool PausesGame() const override;  // if opened during a run

  void ChangeSound();
  void ChangeMusic();
  void ShowLanguage();
  void ChangeHero();
  void ShowCommunity();
  void LeaveGame();  // asks for confirmation first

 private:
  void Refresh() override;

  engine::Ref<engine::Slider> soundSlider, musicSlider;
  engine::Ref<engine::Label> sound, music, language, hero, playerText, versionText;
  engine::Ref<engine::Icon> heroIcon;
  engine::Ref<engine::Object> community;
};

}  // namespace ui
