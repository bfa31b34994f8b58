#include "game/server/CompareSaves.h"

#include <algorithm>

namespace server {

DeviceSave CompareSaves(const Progress& sent, const std::string& base, const std::vector<StoredSave>& saves) {
  const Progress& current = saves.front().progress;
  if (sent.mark == current.mark) return DeviceSave::Same;
  if (sent.mark == base) return DeviceSave::Older;  // only the current save has changed

  const bool hasCurrentChanged = current.mark != base;
  const bool isKnown =
      std::ranges::any_of(saves, [&](const StoredSave& save) { return save.progress.mark == sent.mark; });
  if (!isKnown) return hasCurrentChanged ? DeviceSave::Diverged : DeviceSave::Newer;

  // The server has had the same save before. Either the player has undone a change: for example, they have swapped two
  // skills, and then swapped them back. Or the device has lost their latest progress, and is back at an old save. The
  // time at which they last played tells these two apart.
  const bool hasUndoneChange = !hasCurrentChanged && sent.lastPlayed > current.lastPlayed;
  return hasUndoneChange ? DeviceSave::Newer : DeviceSave::Older;
}

}  // namespace server
