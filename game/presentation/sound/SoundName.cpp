/*
 * Checks whether a sound event exists by collecting the first word of each line in the handler
 * files, without reading the actions behind it.
 */
#include "game/presentation/sound/SoundName.h"

#include <set>

#include "engine/core/TextLine.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"

namespace presentation {

namespace {

std::set<std::string> ReadEvents() {
  std::set<std::string> names;
  for (const auto& file : engine::ContentFiles(engine::ContentFolder() / "sounds/handlers"))
    engine::ReadLines(engine::ContentFile(file),
                      [&](engine::TextLine& line, int) { names.emplace(line.Word("an event")); });
  return names;
}

}  // namespace

bool SoundKind::Exists(const std::string& event) {
  // Read once, on the first call; files changed later aren't noticed.
  static const std::set<std::string> events = ReadEvents();
  return events.contains(event);
}

}  // namespace presentation
