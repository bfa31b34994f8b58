/*
 * Loads handlers from content files and attaches them to the root handler, which finds their
 * events from then on. Each load replaces the handler in its slot, and a failure leaves that slot
 * empty without stopping the others.
 */
#include "game/presentation/sound/SoundHandlerLoader.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"

namespace presentation {

void SoundHandlerLoader::LoadInterfaceSoundHandler() {
  Load(interface, "interface");
}

void SoundHandlerLoader::LoadCommonSoundHandlers(config::PlayerClass hero) {
  // Loaded first, so its events take precedence over those of the handlers loaded below.
  LoadInterfaceSoundHandler();
  Load(player, engine::Lowered(engine::NameOf(hero)));
  Load(environment, "environment");
  Load(combat, "combat");
  Load(monsters, "monsters");
  Load(music, "music");
}

void SoundHandlerLoader::LoadThemeSoundHandler(config::Theme newTheme) {
  Load(theme, engine::Lowered(engine::NameOf(newTheme)));
}

void SoundHandlerLoader::Load(std::unique_ptr<SoundHandler>& handler, const std::string& name) {
  // The root keeps a plain pointer, so it must let go of the old handler before the next line
  // destroys it.
  if (handler) main.RemoveSoundHandler(*handler);
  handler = nullptr;
  try {
    const auto file = engine::ContentFolder() / "sounds/handlers" / (name + ".txt");
    handler = std::make_unique<SoundHandler>(engine::ContentFile(file));
    main.AddSoundHandler(*handler);
  } catch (...) {
    engine::WriteException(std::current_exception(), "Can't load the sounds of " + name);
  }
}

void SoundHandlerLoader::SetIngameMute(bool mute) {
  for (SoundHandler* handler : {theme.get(), environment.get(), player.get(), combat.get(), monsters.get()}) {
    if (handler) handler->mute = mute;
  }
}

}  // namespace presentation
