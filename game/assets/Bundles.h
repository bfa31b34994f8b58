#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/online/ContentList.h"

namespace assets {

// Downloaded content, stored in the game's data folder. Files that belong together form a bundle, which is used once
// all of its files are there. Each version of the game has its own downloads, because the content installed with
// another version may be newer.
class Bundles {
 public:
  static bool MayBeIn(const std::filesystem::path& dataFolder);  // false if nothing was ever downloaded
  explicit Bundles(const std::filesystem::path& dataFolder);     // starts using all complete bundles

  void SetOffered(const online::ContentList& offered);  // throws and changes nothing if the list can't be trusted
  std::vector<online::OfferedFile> Missing() const;
  // Throws if the content isn't what was offered.
  void SaveFile(const online::OfferedFile& file, std::string_view content) const;
  bool Finish();      // true if new bundles are complete; these are used from now on
  void DiscardNew();  // stops using these new bundles
  // Call after an error in the content. The first time, damaged bundles are downloaded again. After a second error, no
  // downloaded content is used until the program exits.
  void HandleContentError();

 private:
  using Files = std::vector<online::OfferedFile>;

  static std::map<std::string, Files> GroupByBundle(const online::ContentList& list);
  static bool IsDownloaded(const Files& bundle);
  bool IsComplete(const Files& bundle) const;
  bool HasExpectedSize(const online::OfferedFile& file) const;
  bool IsIntact(const online::OfferedFile& file) const;
  void UseCompleteBundles() const;

  const std::filesystem::path folder;    // for this version of the game
  std::map<std::string, Files> bundles;  // by id
  std::set<std::string> newBundles;      // completed since the program started
  bool hadError = false, isDisabled = false;
};

}  // namespace assets
