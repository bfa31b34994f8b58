#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/online/ContentList.h"

namespace assets {

// Content that has come after the game and lies in its data folder. Files that belong together are a bundle, which
// counts once all of them are there. What one version of the game has fetched serves no other, whose own may be newer.
class Bundles {
 public:
  static bool MayBeIn(const std::filesystem::path& dataFolder);
  explicit Bundles(const std::filesystem::path& dataFolder);  // what is complete counts from then on

  void Take(const online::ContentList& offered);  // an error, and nothing changes, if it cannot be trusted
  std::vector<online::OfferedFile> Missing() const;
  void Keep(const online::OfferedFile& file, std::string_view content) const;  // an error if another one was offered
  bool Finish();  // true if bundles have become complete, which count from now on
  void Drop();    // these
  // After a fault: what is damaged is fetched anew. After another one none counts until the program ends.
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
  std::map<std::string, Files> bundles;  // by their ids
  std::set<std::string> fresh;           // since the start of the program
  bool isDoubted = false, areLeftOut = false;
};

}  // namespace assets
