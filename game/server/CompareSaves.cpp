#include "game/server/CompareSaves.h"

#include <algorithm>

namespace server {

DeviceSave CompareSaves(const Progress& sent, const std::string& baseMark, const std::vector<StoredSave>& saves) {
  const Progress& current = saves.front().progress;
  if (sent.mark == current.mark) return DeviceSave::Same;

  const bool hasDeviceChanged = sent.mark != baseMark;
  const bool hasServerChanged = current.mark != baseMark;
  if (!hasDeviceChanged) return DeviceSave::Older;

  // A device can also change by going back to an earlier save, for example if its latest files were damaged. The server
  // recognises this save, because it has had it before.
  const bool isEarlierSave =
      std::ranges::any_of(saves, [&](const StoredSave& save) { return save.progress.mark == sent.mark; });
  if (!isEarlierSave) return hasServerChanged ? DeviceSave::Diverged : DeviceSave::Newer;
  if (hasServerChanged) return DeviceSave::Older;

  // There is another way to get an earlier save: the player swaps two skills, and later swaps them back. Then they have
  // played on this device since the current save.
  const bool hasPlayedSince = sent.lastPlayed > current.lastPlayed;
  return hasPlayedSince ? DeviceSave::Newer : DeviceSave::Older;
}

}  // namespace server
