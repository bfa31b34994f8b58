#include "game/server/OfferedContent.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/data/Content.h"
#include "engine/data/Json.h"
#include "engine/data/Signer.h"

namespace server {

namespace fs = std::filesystem;

const OfferedContent::Known& OfferedContent::Look(const fs::path& file) {
  Known& last = known[file];
  const fs::file_time_type changed = last_write_time(file);
  const auto size = static_cast<int64_t>(file_size(file));
  if (last.changed != changed || last.size != size) last = {changed, size, engine::DigestOf(engine::ReadFile(file))};
  return last;
}

// Leaves out files with invalid paths, because a game rejects the whole list if it contains a single one.
std::vector<online::OfferedFile> OfferedContent::FilesOf(const fs::path& bundle, std::set<std::string>& paths) {
  std::vector<online::OfferedFile> files;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(bundle)) {
    if (!entry.is_regular_file()) continue;
    const std::string path = entry.path().lexically_relative(bundle).generic_string();
    const std::string id = bundle.filename().string();
    if (!online::IsContentPath(path) || !online::IsContentPath(id) || !paths.insert(path).second) {
      engine::WriteLog(engine::LogKind::Warning,
                       fmt::format("Not offering {}: its path is invalid or exists twice", entry.path().string()));
      continue;
    }
    const Known& file = Look(entry.path());
    files.push_back({.path = path, .bundle = id, .size = file.size, .hash = file.hash});
  }
  std::ranges::sort(files, {}, &online::OfferedFile::path);
  std::string all;
  for (const online::OfferedFile& file : files) all += file.path + file.hash;
  for (online::OfferedFile& file : files) file.version = engine::DigestOf(all);
  return files;
}

online::ContentList OfferedContent::ListOf(const fs::path& version) {
  online::ContentList list;
  if (!fs::exists(version)) return list;  // no content for this version
  std::set<std::string> paths{online::contentListName};
  for (const fs::path& bundle : std::set<fs::path>(fs::directory_iterator(version), {})) {
    if (is_directory(bundle)) std::ranges::move(FilesOf(bundle, paths), std::back_inserter(list.files));
  }
  return list;
}

services::Reply OfferedContent::Answer(std::string_view path) {
  if (!online::IsContentPath(path)) return {404, ""};
  const fs::path asked = folder / path;
  const bool isOfVersion = std::ranges::count(path, '/') == 1;
  try {
    if (isOfVersion && asked.filename() == online::contentListName)
      return {200, engine::ToWire(ListOf(asked.parent_path()))};
    std::error_code noSuchName;
    if (!is_regular_file(asked, noSuchName)) return {404, ""};
    return {200, engine::ReadFile(asked)};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

}  // namespace server
