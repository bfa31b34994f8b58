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

// The preferences remember which bundles are finished, and in which version. Checking the content of all files at each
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

bool HasRightSize(const fs::path& folder, const OfferedFile& file) {
  std::error_code ignored;
  return file_size(folder / file.path, ignored) == static_cast<uintmax_t>(file.size);
}

// Reads the whole file to compare its checksum.
bool HasRightContent(const fs::path& folder, const OfferedFile& file) try {
  return HasRightSize(folder, file) && engine::DigestOf(engine::ReadContent(folder / file.path)) == file.hash;
} catch (const engine::FileError&) {
  return false;
}

// Files in these folders are read when they are needed. All others, such as icons, are only read when the program
// starts.
bool IsReadAtStart(const OfferedFile& file) {
  constexpr std::string_view readWhenNeeded[] = {"animations/", "built/Data/", "built/addresses.txt", "built/rooms/",
                                                 "models/",     "scenes/",     "settings/",           "templates/"};
  return std::ranges::none_of(readWhenNeeded, [&](std::string_view start) { return file.path.starts_with(start); });
}

}  // namespace

bool Bundles::HasFolderIn(const fs::path& dataFolder) {
  std::error_code ignored;
  return exists(dataFolder / "content", ignored);
}

Bundles::Bundles(const fs::path& dataFolder) : folder(dataFolder / "content" / engine::GameVersion()) {
  const fs::path list = folder / online::contentListName;
  try {
    if (exists(list)) bundles = ReadBundles(engine::FromWire<online::ContentList>(engine::ReadContent(list)));
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the list of downloaded content: {}", error.what());
  }
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(bundle)) finishedAtStart.insert({id, bundle.version});
  }
  UseFinished();
}

// Downloading

void Bundles::SetOffered(const online::ContentList& offered) {
  auto newBundles = ReadBundles(offered);
  // Most servers don't offer any bundles. Then there is no need for a folder, and the program can start without looking
  // for downloads (see `HasFolderIn`).
  const bool needsFolder = !newBundles.empty() || exists(folder);
  if (needsFolder) Write(folder / online::contentListName, engine::ToWire(offered));

  // From now on, downloads may overwrite the files of all bundles that aren't finished or no longer offered. Their
  // marks must be gone from the disk before that. Otherwise, a mixture of two versions could count as finished if the
  // program crashes and the server then offers the old version again.
  for (const auto& [id, bundle] : bundles) {
    if (!newBundles.contains(id)) FinishedMark(id).Set(false);
  }
  for (const auto& [id, bundle] : newBundles) {
    if (!IsFinished(bundle)) FinishedMark(id).Set(false);
  }
  foundation::SavePreferences();
  bundles = std::move(newBundles);
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(bundle)) continue;
    for (const OfferedFile& file : bundle.files) {
      if (!HasRightContent(folder, file)) missing.push_back(file);
    }
  }
  return missing;
}

void Bundles::SaveFile(const OfferedFile& file, std::string_view content) const {
  if (static_cast<int64_t>(content.size()) != file.size || engine::DigestOf(content) != file.hash)
    throw std::runtime_error("size or checksum doesn't match the list");
  Write(folder / file.path, content);
}

std::vector<std::string> Bundles::Finish() {
  std::vector<std::string> finished;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(bundle) || !IsIntact(bundle)) continue;
    FinishedMark(id).Set(true);
    FinishedVersion(id).Set(bundle.version);
    finished.push_back(id);
  }
  foundation::SavePreferences();
  UseFinished();
  return finished;
}

// Using the bundles

void Bundles::UseFinished() const {
  std::map<std::string, fs::path> used;
  for (const auto& [id, bundle] : bundles) {
    if (areDisabled || !IsFinished(bundle)) continue;
    // The program may already have read other versions of its icons, texts and sounds. They must not be mixed.
    const bool isNew = !finishedAtStart.contains({id, bundle.version});
    const bool mustWaitForNextStart = isNew && std::ranges::any_of(bundle.files, IsReadAtStart);
    if (mustWaitForNextStart) continue;
    for (const OfferedFile& file : bundle.files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

void Bundles::Discard(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) {
    FinishedMark(id).Set(false);
    finishedAtStart.erase({id, bundles.at(id).version});  // the program may have read damaged files
  }
  foundation::SavePreferences();
  UseFinished();
}

void Bundles::HandleContentError() {
  areDisabled = hadContentError;
  hadContentError = true;
  std::vector<std::string> suspects;
  for (const auto& [id, bundle] : bundles) {
    if (areDisabled || !IsIntact(bundle)) suspects.push_back(id);
  }
  Discard(suspects);
}

// The sizes show whether files have disappeared or changed since the bundle was finished.
bool Bundles::IsFinished(const Bundle& bundle) const {
  const bool wasFinished = FinishedMark(bundle.id).Get() && FinishedVersion(bundle.id).Get() == bundle.version;
  return wasFinished && std::ranges::all_of(bundle.files, [&](const auto& file) { return HasRightSize(folder, file); });
}

// Reads all files, which takes a while.
bool Bundles::IsIntact(const Bundle& bundle) const {
  return std::ranges::all_of(bundle.files, [&](const auto& file) { return HasRightContent(folder, file); });
}

}  // namespace assets
