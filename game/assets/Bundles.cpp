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

// A finished bundle is marked in the preferences, together with its version. Checking the content of all files at each
// start would take too long.
foundation::Preference<bool> FinishedMark(const std::string& bundleId) {
  return {bundleId + "_cached"};
}
foundation::Preference<std::string> FinishedVersion(const std::string& bundleId) {
  return {bundleId + "_version"};
}

void Write(const fs::path& file, std::string_view content) {
  engine::Files(file.parent_path()).Write(file.filename().string(), content);
}

// The program reads icons, texts and sounds when it starts. Files in these folders are only read when needed.
bool IsReadWhenNeeded(const OfferedFile& file) {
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
    if (exists(list)) bundles = ReadList(engine::FromWire<online::ContentList>(engine::ReadContent(list)));
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the list of downloaded content: {}", error.what());
  }
  ForgetOldVersions();
  UseBundles();
}

void Bundles::SetOffered(const online::ContentList& offered) {
  auto newList = ReadList(offered);
  // Most servers don't offer any bundles. Then there is no need for a folder, and the program can start without looking
  // for downloads (see `HasFolderIn`).
  const bool needsFolder = !newList.empty() || exists(folder);
  if (needsFolder) Write(folder / online::contentListName, engine::ToWire(offered));
  bundles = std::move(newList);
  ForgetOldVersions();
}

std::map<std::string, Bundles::Bundle> Bundles::ReadList(const online::ContentList& list) {
  std::map<std::string, Bundle> found;
  std::set<std::string> paths{online::contentListName};
  for (const OfferedFile& file : list.files) {
    CheckFile(file);
    if (!paths.insert(file.path).second) throw std::runtime_error(file.path + " is listed twice");
    Bundle& bundle = found[file.bundle];
    if (bundle.files.empty()) bundle = {.id = file.bundle, .version = file.version, .files = {}};
    if (bundle.version != file.version)
      throw std::runtime_error(fmt::format("the files of \"{}\" have different versions", file.bundle));
    bundle.files.push_back(file);
  }
  return found;
}

// If the server offers a new version of a bundle, the old one is no longer finished: the download overwrites its files.
void Bundles::ForgetOldVersions() const {
  for (const auto& [id, bundle] : bundles) {
    const bool isOldVersion = FinishedVersion(id).Get() != bundle.version;
    if (FinishedMark(id).Get() && isOldVersion) FinishedMark(id).Set(false);
  }
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(bundle)) continue;
    for (const OfferedFile& file : bundle.files) {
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
  bool hasFinishedAny = false;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(bundle) || !IsIntact(bundle)) continue;
    FinishedMark(id).Set(true);
    FinishedVersion(id).Set(bundle.version);
    newBundles.insert(id);
    hasFinishedAny = true;
  }
  foundation::SavePreferences();
  UseBundles();
  return hasFinishedAny;
}

void Bundles::DiscardNew() {
  for (const std::string& id : newBundles) FinishedMark(id).Set(false);
  foundation::SavePreferences();
  UseBundles();
}

void Bundles::HandleContentError() {
  ++contentErrors;
  for (const auto& [id, bundle] : bundles) {
    // Without its mark, a bundle isn't used at the next start of the program either, until `Finish` has checked it.
    if (AreDisabled() || !IsIntact(bundle)) FinishedMark(id).Set(false);
  }
  foundation::SavePreferences();
  UseBundles();
}

void Bundles::UseBundles() const {
  std::map<std::string, fs::path> used;
  for (const auto& [id, bundle] : bundles) {
    if (AreDisabled() || !IsFinished(bundle) || MustWaitForNextStart(bundle)) continue;
    for (const OfferedFile& file : bundle.files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

// Files that the program has already read must not be mixed with those of a new bundle.
bool Bundles::MustWaitForNextStart(const Bundle& bundle) const {
  return newBundles.contains(bundle.id) && !std::ranges::all_of(bundle.files, IsReadWhenNeeded);
}

// The sizes show whether files have disappeared or changed since the bundle was finished.
bool Bundles::IsFinished(const Bundle& bundle) const {
  const bool isMarked = FinishedMark(bundle.id).Get();
  return isMarked && std::ranges::all_of(bundle.files, [this](const OfferedFile& file) { return HasRightSize(file); });
}

bool Bundles::IsIntact(const Bundle& bundle) const {
  return std::ranges::all_of(bundle.files, [this](const OfferedFile& file) { return HasRightContent(file); });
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
