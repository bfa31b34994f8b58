#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/assets/Bundle.h"

namespace assets {

// Additional content from a server, which replaces parts of the installed content or adds to it. It consists of
// bundles, and is downloaded to the game's data folder in three steps:
// 1. `SetOffered`: the server has sent a list of all bundles, with the sizes and checksums of their files.
// 2. `Missing` returns the files that have to be downloaded, and `SaveFile` stores each of them.
// 3. `Finish` checks the files. If all files of a bundle are right, the bundle is finished.
//
// The game uses a bundle as soon as it is finished. But if it contains files that the program only reads when it
// starts, such as texts, it has to wait for the next start. The game remembers which bundles are finished, so it
// doesn't have to check their files again then.
//
// Each version of the game has its own downloads, because the content installed with another version may be newer.
class Bundles {
 public:
  explicit Bundles(const std::filesystem::path& dataFolder);  // uses the bundles that are already finished

  void SetOffered(const online::ContentList& offered);  // throws and changes nothing if the list can't be trusted
  std::vector<online::OfferedFile> Missing() const;
  void SaveFile(const online::OfferedFile& file, std::string_view content);  // throws if it isn't what was offered
  std::vector<std::string> Finish();  // returns the ids of the bundles that weren't finished before

  // Call this if these bundles don't work. They aren't used until `Finish` has checked them again.
  void Discard(const std::vector<std::string>& ids);
  // Call this if the game couldn't load, because a bundle may be the cause. The first time, it discards bundles with
  // damaged files. If that doesn't help, it discards all, and none is used until the next start of the program.
  void HandleContentError();

 private:
  void UseFinished();
  bool AreTrusted() const { return contentErrors < 2; }

  const std::filesystem::path folder;         // for this version of the game
  std::map<std::string, Bundle> bundles;      // all that are offered, by id
  std::set<std::string> waitingForNextStart;  // ids of finished bundles that the program doesn't use yet
  int contentErrors = 0;                      // since the program started
};

}  // namespace assets
