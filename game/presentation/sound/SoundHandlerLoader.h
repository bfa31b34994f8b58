#pragma once
#include <functional>

#include "game/config/LevelClass.h"
#include "game/config/PlayerClass.h"
#include "game/presentation/sound/SoundHandler.h"

namespace presentation {

// Gives the root its children: those of the interface, the music, the hero's class and the fight stay; that of a place
// goes with the next. One that cannot be loaded is logged, and its sounds are missing.
class SoundHandlerLoader {
 public:
  explicit SoundHandlerLoader(SoundHandler& main) : main(main) {}

  void LoadInterfaceSoundHandler();  // for who has no hero yet
  void LoadCommonSoundHandlers(config::PlayerClass hero);
  void LoadLevelSoundHandler(config::LevelClass level);  // in place of the last one
  void SetIngameMute(bool mute);                         // all but interface and music

 private:
  void Load(std::unique_ptr<SoundHandler>& handler, const std::string& name);

  SoundHandler& main;
  std::unique_ptr<SoundHandler> interface, music, player, combat, monsters, environment, level;
};

}  // namespace presentation
