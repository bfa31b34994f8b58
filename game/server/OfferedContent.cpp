/*
 * Answers download requests with either a list built from the folders at that moment or the bytes
 * of a single file. For a list, ListOf walks the bundles of a version, FilesOf describes the files
 * of each bundle, and GetFileInfo supplies their hashes from the cache. All bundles of a version
 * share one set of paths, so a path is offered only once.
 */
#include "game/server/OfferedContent.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Signer.h"

namespace server {

namespace fs = std::filesystem;

const OfferedContent::FileInfo& OfferedContent::GetFileInfo(const fs::path& file) {
  FileInfo& info = fileInfos[file];
  const fs::file_time_type changed = last_write_time(file);
  const auto size = static_cast<int64_t>(file_size(file));
  // A file is read again only if its time or size differs. If reading throws, the entry keeps its
  // old values, and the next request tries again.
  if (info.changed != changed || info.size != size) info = {changed, size, engine::DigestOf(engine::ReadFile(file))};
  return info;
}

// Skips files with invalid paths, because a game rejects the whole list if it contains a single one.
std::vector<online::OfferedFile> OfferedContent::FilesOf(const fs::path& bundle, std::set<std::string>& paths) {
  std::vector<online::OfferedFile> files;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(bundle)) {
    if (!entry.is_regular_file()) continue;
    const std::string path = entry.path().lexically_relative(bundle).generic_string();
    const std::string id = bundle.filename().string();
    // The insertion comes last, so an invalid path is never recorded as taken.
    if (!online::IsContentPath(path) || !online::IsContentPath(id) || !paths.insert(path).second) {
      engine::WriteLog(engine::LogKind::Warning,
                       fmt::format("Not offering {}: its path is invalid or exists twice", entry.path().string()));
      continue;
    }
    const FileInfo& file = GetFileInfo(entry.path());
    files.push_back({.path = path, .bundle = id, .size = file.size, .hash = file.hash});
  }
  // Directories are walked in no particular order, so without sorting, the version could change
  // while the files stay the same. It covers all paths and hashes, so changing or renaming one
  // file gives the whole bundle a new version.
  std::ranges::sort(files, {}, &online::OfferedFile::path);
  std::string contents;
  for (const online::OfferedFile& file : files) contents += file.path + file.hash;
  for (online::OfferedFile& file : files) file.version = engine::DigestOf(contents);
  return files;
}

online::ContentList OfferedContent::ListOf(const fs::path& version) {
  online::ContentList list;
  if (!fs::exists(version)) return list;  // no content for this version
  // The name of the list is taken from the start, so no bundle can offer a file with that path.
  std::set<std::string> paths{online::contentListName};
  // The set sorts the bundles. If two have the same path, the first by name wins each time.
  for (const fs::path& bundle : std::set<fs::path>(fs::directory_iterator(version), {})) {
    if (is_directory(bundle)) std::ranges::move(FilesOf(bundle, paths), std::back_inserter(list.files));
  }
  return list;
}

services::Reply OfferedContent::Handle(std::string_view path) {
  if (!online::IsContentPath(path)) return {404, "not a valid path"};
  const fs::path file = folder / path;
  // Only "0.1.0/list.json" asks for the list. With a second slash, as in "0.1.0/crypt/list.json",
  // it is an ordinary file.
  const bool isInVersionFolder = std::ranges::count(path, '/') == 1;
  try {
    if (isInVersionFolder && file.filename() == online::contentListName)
      return {200, engine::ToWire(ListOf(file.parent_path()))};
    std::error_code ignored;
    if (!is_regular_file(file, ignored)) return {404, "there is no such file"};
    return {200, engine::ReadFile(file)};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

}  // namespace server
