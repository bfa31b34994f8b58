#include "game/server/CompareSaves.h"

#include <algorithm>

namespace server {

LatestSave FindLatestSave(const Progress& sent, const std::string& baseMark, const std::vector<StoredSave>& saves) {
  const Progress& current = saves.front().progress;
  if (sent.mark == current.mark) return LatestSave::Sent;

  const auto isSentSave = [&](const StoredSave& save) { return save.progress.mark == sent.mark; };
  const bool isNewToServer = sent.mark != baseMark && std::ranges::none_of(saves, isSentSave);
  const bool isNewToDevice = current.mark != baseMark;

  if (isNewToServer && isNewToDevice) return LatestSave::Both;
  if (isNewToServer) return LatestSave::Sent;
  if (isNewToDevice) return LatestSave::Current;

  // The device had the current save, but now it sends an old one again. There are two possible reasons:
  // - The current save was damaged on the device, so the game went back to the one before. That was played earlier.
  // - The player has undone a change, for example by swapping two skills and swapping them back. This gives the old
  //   mark again, but the save was played later.
  return sent.lastPlayed > current.lastPlayed ? LatestSave::Sent : LatestSave::Current;
}

}  // namespace server
