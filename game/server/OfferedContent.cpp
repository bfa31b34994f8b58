#include "game/server/OfferedContent.h"

#include <algorithm>

#include "engine/data/Content.h"
#include "engine/data/Json.h"
#include "engine/data/Signer.h"
#include "game/online/ContentList.h"

namespace server {

namespace fs = std::filesystem;

namespace {

std::vector<online::OfferedFile> FilesOf(const fs::path& bundle) {
  std::vector<online::OfferedFile> files;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(bundle)) {
    if (!entry.is_regular_file()) continue;
    const std::string content = engine::ReadFile(entry.path());
    files.push_back({.path = entry.path().lexically_relative(bundle).generic_string(),
                     .bundle = bundle.filename().string(),
                     .size = static_cast<int64_t>(content.size()),
                     .hash = engine::DigestOf(content)});
  }
  std::ranges::sort(files, {}, &online::OfferedFile::path);
  std::string all;
  for (const online::OfferedFile& file : files) all += file.path + file.hash;
  for (online::OfferedFile& file : files) file.version = engine::DigestOf(all);
  return files;
}

online::ContentList ListOf(const fs::path& version) {
  online::ContentList list;
  if (!fs::exists(version)) return list;  // nothing is offered to it
  for (const fs::directory_entry& bundle : fs::directory_iterator(version)) {
    if (bundle.is_directory()) std::ranges::move(FilesOf(bundle.path()), std::back_inserter(list.files));
  }
  return list;
}

}  // namespace

services::Reply OfferContent(const fs::path& folder, std::string_view path) {
  if (!online::IsContentPath(path)) return {404, ""};
  const fs::path asked = folder / path;
  const bool isOfVersion = std::ranges::count(path, '/') == 1;
  try {
    if (isOfVersion && asked.filename() == online::contentListName)
      return {200, engine::ToWire(ListOf(asked.parent_path()))};
    return fs::is_regular_file(asked) ? services::Reply{200, engine::ReadFile(asked)} : services::Reply{404, ""};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

}  // namespace server
