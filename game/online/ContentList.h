#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Record.h"

namespace online {

// A file offered for download. It either adds to the installed content or replaces a file there.
struct OfferedFile {
  std::string path;     // relative to the content folder
  std::string bundle;   // files of one bundle belong together
  std::string version;  // of the bundle; changes with every update
  int64_t size = 0;
  std::string hash;
  MEMBERS(path, bundle, version, size, hash)
};

struct ContentList {
  std::vector<OfferedFile> files;
  MEMBERS(files)
};
constexpr const char* contentListName = "list.json";

// Accepts folder and file names made of letters, digits, "_", "-" and "." that don't start with a dot. A path made of
// these can't lead out of its folder.
bool IsContentPath(std::string_view path);

}  // namespace online
