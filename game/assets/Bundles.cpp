#include "game/assets/Bundles.h"

#include "engine/data/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/Signer.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"

namespace assets {

namespace fs = std::filesystem;
using online::OfferedFile;

namespace {

foundation::Preference<bool> Cached(const std::string& bundle) {
  return {bundle + "_cached"};
}
foundation::Preference<std::string> Version(const std::string& bundle) {
  return {bundle + "_version"};
}

void Write(const fs::path& file, std::string_view content) {
  engine::Files(file.parent_path()).Write(file.filename().string(), content);
}

// Icons, texts and sounds are read when the program starts. Files in these folders are only read when needed.
bool IsReadLater(const OfferedFile& file) {
  constexpr std::string_view prefixes[] = {"animations/", "built/Data/", "built/addresses.txt", "built/rooms/",
                                           "models/",     "scenes/",     "settings/",           "templates/"};
  return std::ranges::any_of(prefixes, [&](std::string_view prefix) { return file.path.starts_with(prefix); });
}

void CheckFile(const OfferedFile& file) {
  if (!online::IsContentPath(file.path) || !online::IsContentPath(file.bundle))
    throw std::runtime_error(fmt::format("Invalid path \"{}\" in bundle \"{}\"", file.path, file.bundle));
}

}  // namespace

bool Bundles::MayBeIn(const fs::path& dataFolder) {
  std::error_code ignored;
  return exists(dataFolder / "content", ignored);
}

Bundles::Bundles(const fs::path& dataFolder) : folder(dataFolder / "content" / engine::GameVersion()) {
  const fs::path list = folder / online::contentListName;
  try {
    if (exists(list)) bundles = GroupByBundle(engine::FromWire<online::ContentList>(engine::ReadContent(list)));
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the list of downloaded content: {}", error.what());
  }
  UseCompleteBundles();
}

void Bundles::SetOffered(const online::ContentList& offered) {
  auto found = GroupByBundle(offered);
  if (!found.empty() || exists(folder)) Write(folder / online::contentListName, engine::ToWire(offered));
  bundles = std::move(found);
}

std::map<std::string, Bundles::Files> Bundles::GroupByBundle(const online::ContentList& list) {
  std::map<std::string, Files> found;
  std::set<std::string> paths{online::contentListName};
  for (const OfferedFile& file : list.files) {
    CheckFile(file);
    Files& bundle = found[file.bundle];
    if (!paths.insert(file.path).second) throw std::runtime_error(file.path + " is listed twice");
    if (!bundle.empty() && bundle.front().version != file.version)
      throw std::runtime_error(fmt::format("the files of \"{}\" have different versions", file.bundle));
    bundle.push_back(file);
  }
  return found;
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, files] : bundles) {
    if (IsDownloaded(files) && IsComplete(files)) continue;
    for (const OfferedFile& file : files) {
      if (!IsIntact(file)) missing.push_back(file);
    }
  }
  return missing;
}

void Bundles::SaveFile(const OfferedFile& file, std::string_view content) const {
  if (static_cast<int64_t>(content.size()) != file.size || engine::DigestOf(content) != file.hash)
    throw std::runtime_error("size or checksum doesn't match the list");
  Write(folder / file.path, content);
}

bool Bundles::Finish() {
  const std::vector<OfferedFile> missing = Missing();
  bool isNew = false;
  for (const auto& [id, files] : bundles) {
    if (IsDownloaded(files) || std::ranges::count(missing, id, &OfferedFile::bundle) > 0) continue;
    Cached(id).Set(true);
    Version(id).Set(files.front().version);
    newBundles.insert(id);
    isNew = true;
  }
  foundation::SavePreferences();
  UseCompleteBundles();
  return isNew;
}

void Bundles::DiscardNew() {
  for (const std::string& id : newBundles) Cached(id).Set(false);
  newBundles.clear();
  foundation::SavePreferences();
  UseCompleteBundles();
}

void Bundles::HandleContentError() {
  isDisabled = std::exchange(hadError, true);
  for (const auto& [id, files] : bundles) {
    const bool isIntact = std::ranges::all_of(files, [this](const OfferedFile& file) { return IsIntact(file); });
    if (isDisabled || !isIntact) Cached(id).Set(false);
  }
  foundation::SavePreferences();
  UseCompleteBundles();
}

// Clears the flag if it was set for another version.
bool Bundles::IsDownloaded(const Files& bundle) {
  const std::string& id = bundle.front().bundle;
  if (!Cached(id).Get()) return false;
  if (Version(id).Get() == bundle.front().version) return true;
  Cached(id).Set(false);
  return false;
}

bool Bundles::IsComplete(const Files& bundle) const {
  return std::ranges::all_of(bundle, [this](const OfferedFile& file) { return HasExpectedSize(file); });
}

bool Bundles::HasExpectedSize(const OfferedFile& file) const {
  std::error_code ignored;
  return file_size(folder / file.path, ignored) == static_cast<uintmax_t>(file.size);
}

bool Bundles::IsIntact(const OfferedFile& file) const try {
  return HasExpectedSize(file) && engine::DigestOf(engine::ReadContent(folder / file.path)) == file.hash;
} catch (const engine::FileError&) {
  return false;
}

// Skips new bundles that contain something the program has already read: a bundle can't be used in part, so all of it
// waits for the next start.
void Bundles::UseCompleteBundles() const {
  std::map<std::string, fs::path> used;
  for (const auto& [id, files] : bundles) {
    if (isDisabled || !IsDownloaded(files) || !IsComplete(files)) continue;
    if (newBundles.contains(id) && !std::ranges::all_of(files, IsReadLater)) continue;
    for (const OfferedFile& file : files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

}  // namespace assets
