#pragma once
#include <functional>

#include "game/config/LevelClass.h"
#include "game/config/PlayerClass.h"
#include "game/presentation/sound/SoundHandler.h"

namespace presentation {

// Manages the root handler's children. Those for the interface, the music, the hero's class and combat stay loaded; the
// level's is replaced with each new level. A handler that can't be loaded is logged, and its sounds are missing.
class SoundHandlerLoader {
 public:
  explicit SoundHandlerLoader(SoundHandler& main) : main(main) {}

  void LoadInterfaceSoundHandler();  // sufficient as long as there is no hero
  void LoadCommonSoundHandlers(config::PlayerClass hero);
  void LoadLevelSoundHandler(config::LevelClass level);  // replaces the previous one
  void SetIngameMute(bool mute);                         // mutes everything except interface and music

 private:
  void Load(std::unique_ptr<SoundHandler>& handler, const std::string& name);

  SoundHandler& main;
  std::unique_ptr<SoundHandler> interface, music, player, combat, monsters, environment, level;
};

}  // namespace presentation
