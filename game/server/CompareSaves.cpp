#include "game/server/CompareSaves.h"

#include <algorithm>

namespace server {

LatestSave FindLatestSave(const Progress& sent, const std::string& baseMark, const std::vector<StoredSave>& saves) {
  const Progress& current = saves.front().progress;
  if (sent.mark == current.mark) return LatestSave::Sent;  // nobody has played

  // If the server has had this save before, there is nothing new on the device.
  const auto hasSameMark = [&](const StoredSave& save) { return save.progress.mark == sent.mark; };
  const bool isEarlierSave = sent.mark == baseMark || std::ranges::any_of(saves, hasSameMark);

  // This device has never had the current save, so it must come from another.
  const bool hasOtherDevicePlayed = current.mark != baseMark;
  if (hasOtherDevicePlayed) return isEarlierSave ? LatestSave::Current : LatestSave::Both;
  if (!isEarlierSave) return LatestSave::Sent;

  // Only this device has played, and yet it sends an earlier save. There are two possible reasons:
  // - Its latest save was damaged, so it went back to an earlier one.
  // - The player has swapped two skills and swapped them back. This gives the same mark as before, but a later time.
  return sent.lastPlayed > current.lastPlayed ? LatestSave::Sent : LatestSave::Current;
}

}  // namespace server
