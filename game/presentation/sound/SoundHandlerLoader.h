#pragma once
#include <functional>

#include "game/config/PlayerClass.h"
#include "game/config/Theme.h"
#include "game/presentation/sound/SoundHandler.h"

namespace presentation {

// Manages the root handler's children. Those for the interface, the music, the hero's class and combat stay loaded;
// that of the theme is replaced with each new location. A handler that can't be loaded is logged, and its sounds are
// missing.
class SoundHandlerLoader {
 public:
  explicit SoundHandlerLoader(SoundHandler& main) : main(main) {}

  void LoadInterfaceSoundHandler();  // sufficient as long as there is no hero
  void LoadCommonSoundHandlers(config::PlayerClass hero);
  void LoadThemeSoundHandler(config::Theme newTheme);  // replaces the previous one
  void SetIngameMute(bool mute);                       // mutes everything except interface and music

 private:
  void Load(std::unique_ptr<SoundHandler>& handler, const std::string& name);

  SoundHandler& main;
  std::unique_ptr<SoundHandler> interface, music, player, combat, monsters, environment, theme;
};

}  // namespace presentation
