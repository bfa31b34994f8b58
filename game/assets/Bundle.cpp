/*
 * Turns a server's flat list of files into bundles, and tells when a bundle can take effect.
 * ReadBundles checks each entry before storing it, and one bad entry rejects the whole list with
 * an exception. IsReadAtStart judges a bundle by the paths of its files alone.
 */
#include "game/assets/Bundle.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <stdexcept>

namespace assets {

std::map<std::string, Bundle> ReadBundles(const online::ContentList& list) {
  std::map<std::string, Bundle> bundles;
  std::set<std::string> paths{online::contentListName};  // the list itself is saved in the same folder
  for (const online::OfferedFile& file : list.files) {
    if (!online::IsContentPath(file.path) || !online::IsContentPath(file.bundle))
      throw std::runtime_error(fmt::format("Invalid path \"{}\" in bundle \"{}\"", file.path, file.bundle));
    const bool isNewPath = paths.insert(file.path).second;
    if (!isNewPath) throw std::runtime_error(file.path + " is listed twice");

    Bundle& bundle = bundles[file.bundle];
    // The bundle has no files only just after operator[] has made it, so its first file sets the
    // version. With the versions 1, 1 and 2, the third file throws.
    if (bundle.files.empty()) bundle = {.id = file.bundle, .version = file.version, .files = {}};
    if (bundle.version != file.version)
      throw std::runtime_error(fmt::format("the files of \"{}\" have different versions", file.bundle));
    bundle.files.push_back(file);
  }
  return bundles;
}

bool IsReadAtStart(const Bundle& bundle) {
  // Files in these folders are read whenever they are needed.
  constexpr std::string_view readWhenNeeded[] = {"animations/", "built/Data/", "built/addresses.txt", "built/rooms/",
                                                 "models/",     "scenes/",     "settings/",           "templates/"};
  // A single file outside these folders is enough: a bundle with files in scenes/ and icons/ gives
  // true.
  return std::ranges::any_of(bundle.files, [&](const online::OfferedFile& file) {
    return std::ranges::none_of(readWhenNeeded, [&](std::string_view start) { return file.path.starts_with(start); });
  });
}

}  // namespace assets
