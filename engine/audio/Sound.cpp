/*
 * Builds the table of all sounds from two folders: recipes, which may hold many sounds per file,
 * and music, where each score is one sound named after its file. Only paths to the built files are
 * put together here; nothing checks that they exist. If a name occurs twice, the first entry
 * stays, so recipes come before music.
 */
#include "engine/audio/Sound.h"

#include <fmt/format.h>

#include "engine/audio/Wave.h"
#include "engine/core/Log.h"
#include "engine/data/Content.h"

namespace engine {

namespace {

std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files = ContentFiles(folder);
  std::erase_if(files, [](const auto& file) { return file.extension() != ".txt"; });
  return files;
}

std::vector<std::filesystem::path> TakesIn(const std::filesystem::path& folder, const Recipe& recipe) {
  std::vector<std::filesystem::path> files;
  for (int take = 1; take <= recipe.takes; ++take) files.push_back(folder / SoundFileName(recipe.name, take));
  return files;
}

}  // namespace

Sounds ReadSounds(const std::filesystem::path& content) {
  Sounds sounds;
  for (const auto& file : TextFiles(content / "sounds/recipes")) {
    // If ReadRecipes throws, this file adds no sounds at all, but the remaining files are still
    // read.
    try {
      for (const Recipe& recipe : ReadRecipes(ContentFile(file))) {
        const Sound sound{.recipe = recipe, .takes = TakesIn(content / "built/sounds", recipe)};
        if (!sounds.emplace(recipe.name, sound).second)
          WriteLog(LogKind::Error, fmt::format("{}: duplicate sound \"{}\"", file.string(), recipe.name));
      }
    } catch (...) {
      WriteException(std::current_exception(), "Can't read sound recipes");
    }
  }
  for (const auto& score : TextFiles(content / "music")) {
    // As a loop, music is skipped when DeviceConnection loads the takes.
    const Recipe recipe{.name = score.stem(), .isLoop = true};
    const Sound sound{.recipe = recipe, .isMusic = true, .takes = {content / "built/music" / (recipe.name + ".ogg")}};
    sounds.emplace(recipe.name, sound);
  }
  return sounds;
}

}  // namespace engine
