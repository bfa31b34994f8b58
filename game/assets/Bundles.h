#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/online/ContentList.h"

namespace assets {

// Content that a server offers, which adds to the installed content or replaces parts of it. It is downloaded to the
// game's data folder. Files that belong together form a bundle, which is used as a whole or not at all.
//
// A download has three steps:
// 1. `SetOffered`: the server has sent a list of all bundles, with the sizes and checksums of their files.
// 2. `Missing` returns the files that have to be downloaded, and `SaveFile` stores each of them.
// 3. `Finish`: bundles whose files are all there are finished now.
//
// A finished bundle is used immediately, with two exceptions:
// - By now, the program has already read its icons, texts and sounds. If the bundle contains any of these, it has to
//   wait for the next start of the program.
// - If the game can't load, downloaded content may be the cause. `HandleContentError` says what happens then.
//
// Each version of the game has its own downloads, because the content installed with another version may be newer.
class Bundles {
 public:
  static bool HasFolderIn(const std::filesystem::path& dataFolder);  // false if no server has ever offered any bundles
  explicit Bundles(const std::filesystem::path& dataFolder);

  void SetOffered(const online::ContentList& offered);  // throws and changes nothing if the list can't be trusted
  std::vector<online::OfferedFile> Missing() const;
  // Throws if the content isn't what was offered.
  void SaveFile(const online::OfferedFile& file, std::string_view content) const;
  bool Finish();  // returns whether any bundle has been finished by this call

  // Call if the bundles that were just finished don't work together with the installed content. They are no longer
  // used.
  void DiscardNew();
  // Call if the game couldn't load. After the first error, damaged bundles have to be downloaded again, and the others
  // stay in use. After the second, no bundle is used until the program exits.
  void HandleContentError();

 private:
  struct Bundle {
    std::string id, version;
    std::vector<online::OfferedFile> files;
  };

  static std::map<std::string, Bundle> ReadList(const online::ContentList& list);
  void ForgetOldVersions() const;
  void UseBundles() const;
  bool MustWaitForNextStart(const Bundle& bundle) const;
  bool AreDisabled() const { return contentErrors >= 2; }
  bool IsFinished(const Bundle& bundle) const;
  bool IsIntact(const Bundle& bundle) const;  // reads all files, which takes a while
  bool HasRightSize(const online::OfferedFile& file) const;
  bool HasRightContent(const online::OfferedFile& file) const;

  const std::filesystem::path folder;     // for this version of the game
  std::map<std::string, Bundle> bundles;  // all that were offered, by id
  std::set<std::string> newBundles;       // ids of those that were finished since the program started
  int contentErrors = 0;                  // since the program started
};

}  // namespace assets
