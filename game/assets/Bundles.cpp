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

// Whether the bundle is finished: all of its files were there, and had the right checksums.
foundation::Preference<bool> FinishedMark(const std::string& bundle) {
  return {bundle + "_cached"};
}
// Which version of the bundle that was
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
  ForgetOtherVersions();
  UseBundles();
}

void Bundles::SetOffered(const online::ContentList& offered) {
  auto found = GroupByBundle(offered);
  // As long as nothing is offered, there is no folder: then the next start needn't look for downloads (see `MayBeIn`).
  if (!found.empty() || exists(folder)) Write(folder / online::contentListName, engine::ToWire(offered));
  bundles = std::move(found);
  ForgetOtherVersions();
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

// Downloading another version overwrites the files, so the bundle has to be finished again.
void Bundles::ForgetOtherVersions() const {
  for (const auto& [id, files] : bundles) {
    const bool isOtherVersion = FinishedVersion(id).Get() != files.front().version;
    if (FinishedMark(id).Get() && isOtherVersion) FinishedMark(id).Set(false);
  }
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, files] : bundles) {
    if (IsFinished(files)) continue;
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
  bool hasFinishedAny = false;
  for (const auto& [id, files] : bundles) {
    const bool isIncomplete = std::ranges::count(missing, id, &OfferedFile::bundle) > 0;
    if (FinishedMark(id).Get() || isIncomplete) continue;
    FinishedMark(id).Set(true);
    FinishedVersion(id).Set(files.front().version);
    newBundles.insert(id);
    hasFinishedAny = true;
  }
  foundation::SavePreferences();
  UseBundles();
  return hasFinishedAny;
}

void Bundles::DiscardNew() {
  for (const std::string& id : newBundles) FinishedMark(id).Set(false);
  newBundles.clear();
  foundation::SavePreferences();
  UseBundles();
}

void Bundles::HandleContentError() {
  if (hadError) isDisabled = true;
  hadError = true;

  // Bundles without the mark are checked again the next time the game looks for missing files.
  for (const auto& [id, files] : bundles) {
    const bool isIntact = std::ranges::all_of(files, [this](const OfferedFile& file) { return IsIntact(file); });
    if (!isIntact || isDisabled) FinishedMark(id).Set(false);
  }
  foundation::SavePreferences();
  UseBundles();
}

// Reading all files would take too long at each start. So for a bundle with the mark, it's enough that no file has
// disappeared or changed its size.
bool Bundles::IsFinished(const Files& bundle) const {
  const bool isMarked = FinishedMark(bundle.front().bundle).Get();
  return isMarked && std::ranges::all_of(bundle, [this](const OfferedFile& file) { return HasExpectedSize(file); });
}

bool Bundles::HasExpectedSize(const OfferedFile& file) const {
  std::error_code ignored;
  return file_size(folder / file.path, ignored) == static_cast<uintmax_t>(file.size);
}

// Reads the whole file to compare its checksum.
bool Bundles::IsIntact(const OfferedFile& file) const try {
  return HasExpectedSize(file) && engine::DigestOf(engine::ReadContent(folder / file.path)) == file.hash;
} catch (const engine::FileError&) {
  return false;
}

bool Bundles::CanBeUsed(const Files& bundle) const {
  if (isDisabled || !IsFinished(bundle)) return false;
  const bool isNew = newBundles.contains(bundle.front().bundle);
  if (!isNew) return true;
  // If the program has already read some of these files from the installed content, the whole bundle waits for the next
  // start.
  return std::ranges::all_of(bundle, IsReadLater);
}

void Bundles::UseBundles() const {
  std::map<std::string, fs::path> used;
  for (const auto& [id, files] : bundles) {
    if (!CanBeUsed(files)) continue;
    for (const OfferedFile& file : files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

}  // namespace assets
