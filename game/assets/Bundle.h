#pragma once
#include <map>
#include <string>
#include <vector>

#include "game/online/ContentList.h"

namespace assets {

// Content files that belong together, such as a room and its navigation mesh. They are used as a whole or not at all.
struct Bundle {
  std::string id, version;
  std::vector<online::OfferedFile> files;
};

// Groups the files that a server offers, by the ids of their bundles. Throws if the list can't be trusted: a path may
// lead out of the content folder, for example.
std::map<std::string, Bundle> ReadBundles(const online::ContentList& list);

// True if the program reads any of the files only when it starts. These are icons, texts and sounds, for example.
bool IsReadAtStart(const Bundle& bundle);

}  // namespace assets
