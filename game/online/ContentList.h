#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Record.h"

namespace online {

// A file that is offered beside the game, to join its content or to take the place of one there.
struct OfferedFile {
  std::string path;     // below the content folder
  std::string bundle;   // files of one bundle belong together
  std::string version;  // of the bundle: another one after each change
  int64_t size = 0;
  std::string hash;
  MEMBERS(path, bundle, version, size, hash)
};

struct ContentList {
  std::vector<OfferedFile> files;
  MEMBERS(files)
};
constexpr const char* contentListName = "list.json";

// Folders and a name of letters, digits, "_", "-" and "." that doesn't begin with a dot. So none leads out of the
// folder in which it is looked for.
bool IsContentPath(std::string_view path);

}  // namespace online
