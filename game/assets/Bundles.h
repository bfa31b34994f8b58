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
  static bool MayBeIn(const std::filesystem::path& dataFolder);
  explicit Bundles(const std::filesystem::path& dataFolder);  // starts using all complete bundles

  void Take(const online::ContentList& offered);  // throws and changes nothing if the list can't be trusted
  std::vector<online::OfferedFile> Missing() const;
  void Keep(const online::OfferedFile& file, std::string_view content) const;  // throws if it isn't what was offered
  bool Finish();  // true if new bundles are complete; these are used from now on
  void Drop();    // stops using these new bundles
  // Call after an error in the content. The first time, damaged bundles are downloaded again. After a second error, no
  // downloaded content is used until the program exits.
  void Doubt();

 private:
  using Files = std::vector<online::OfferedFile>;

  static std::map<std::string, Files> Sorted(const online::ContentList& list);
  static bool IsDownloaded(const Files& bundle);
  bool IsComplete(const Files& bundle) const;
  bool LiesThere(const online::OfferedFile& file) const;
  bool IsAsOffered(const online::OfferedFile& file) const;
  void Use() const;

  const std::filesystem::path folder;    // for this version of the game
  std::map<std::string, Files> bundles;  // by id
  std::set<std::string> fresh;           // completed since the program started
  bool isDoubted = false, areLeftOut = false;
};

}  // namespace assets
