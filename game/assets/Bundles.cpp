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

// The preferences remember which version of a bundle was finished, because checking the content of all files would take
// too long at each start.
foundation::Preference<bool> WasFinished(const std::string& bundle) {
  return {bundle + "_cached"};
}
foundation::Preference<std::string> FinishedVersion(const std::string& bundle) {
  return {bundle + "_version"};
}

void Write(const fs::path& file, std::string_view content) {
  engine::Files(file.parent_path()).Write(file.filename().string(), content);
}

// The program reads icons, texts and sounds when it starts. Files in these folders are only read when needed.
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

bool Bundles::HasFolderIn(const fs::path& dataFolder) {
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
  ForgetPreviousVersions();
  UseBundles();
}

void Bundles::SetOffered(const online::ContentList& offered) {
  auto found = GroupByBundle(offered);
  // Most servers don't offer any bundles. Then there is no need for a folder, and the program can start without looking
  // for downloads (see `HasFolderIn`).
  const bool needsFolder = !found.empty() || exists(folder);
  if (needsFolder) Write(folder / online::contentListName, engine::ToWire(offered));
  bundles = std::move(found);
  ForgetPreviousVersions();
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

// If the server has updated a bundle, its previous version is no longer finished: the update overwrites the files.
void Bundles::ForgetPreviousVersions() const {
  for (const auto& [id, files] : bundles) {
    const bool wasUpdated = FinishedVersion(id).Get() != files.front().version;
    if (WasFinished(id).Get() && wasUpdated) WasFinished(id).Set(false);
  }
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, files] : bundles) {
    if (IsFinished(files)) continue;
    for (const OfferedFile& file : files) {
      if (!HasRightContent(file)) missing.push_back(file);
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
  bool hasFinishedAny = false;
  for (const auto& [id, files] : bundles) {
    const bool isIncomplete = std::ranges::count(missing, id, &OfferedFile::bundle) > 0;
    if (isIncomplete || IsFinished(files)) continue;
    WasFinished(id).Set(true);
    FinishedVersion(id).Set(files.front().version);
    newBundles.insert(id);
    hasFinishedAny = true;
  }
  foundation::SavePreferences();
  UseBundles();
  return hasFinishedAny;
}

void Bundles::DiscardNew() {
  for (const std::string& id : newBundles) WasFinished(id).Set(false);
  foundation::SavePreferences();
  UseBundles();
}

void Bundles::HandleContentError() {
  ++contentErrors;
  for (const auto& [id, files] : bundles) {
    // Something else may have caused the first error, so bundles without damage get a second chance.
    const bool isDamaged =
        !std::ranges::all_of(files, [this](const OfferedFile& file) { return HasRightContent(file); });
    if (isDamaged || contentErrors >= 2) WasFinished(id).Set(false);
  }
  foundation::SavePreferences();
  UseBundles();
}

void Bundles::UseBundles() const {
  std::map<std::string, fs::path> used;
  for (const auto& [id, files] : bundles) {
    if (!CanUseNow(files)) continue;
    for (const OfferedFile& file : files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

bool Bundles::CanUseNow(const Files& bundle) const {
  if (contentErrors >= 2 || !IsFinished(bundle)) return false;
  // The program has already read some of the installed files. Those of a new bundle must not be mixed with them.
  const bool isNew = newBundles.contains(bundle.front().bundle);
  return !isNew || std::ranges::all_of(bundle, IsReadLater);
}

// The sizes show whether files have disappeared or changed since the bundle was finished.
bool Bundles::IsFinished(const Files& bundle) const {
  const bool wasFinished = WasFinished(bundle.front().bundle).Get();
  return wasFinished && std::ranges::all_of(bundle, [this](const OfferedFile& file) { return HasRightSize(file); });
}

bool Bundles::HasRightSize(const OfferedFile& file) const {
  std::error_code ignored;
  return file_size(folder / file.path, ignored) == static_cast<uintmax_t>(file.size);
}

// Reads the whole file to compare its checksum.
bool Bundles::HasRightContent(const OfferedFile& file) const try {
  return HasRightSize(file) && engine::DigestOf(engine::ReadContent(folder / file.path)) == file.hash;
} catch (const engine::FileError&) {
  return false;
}

}  // namespace assets
