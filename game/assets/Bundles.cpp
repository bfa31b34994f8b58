#include "game/assets/Bundles.h"

#include <algorithm>

#include "engine/data/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/Signer.h"
#include "game/assets/BundleFiles.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"

namespace assets {

namespace fs = std::filesystem;
using online::OfferedFile;

namespace {

void Write(const fs::path& file, std::string_view content) {
  engine::Files(file.parent_path()).Write(file.filename().string(), content);
}

// Icons, texts and sounds, for example. Only files in the folders below are read whenever they are needed.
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
  UseFinished();
}

// Downloading

void Bundles::SetOffered(const online::ContentList& offered) {
  auto newBundles = ReadBundles(offered);
  // Most servers don't offer any bundles. Then there is no need for a folder, and the program can start without looking
  // for downloads (see `HasFolderIn`).
  const bool needsFolder = !newBundles.empty() || exists(folder);
  if (needsFolder) Write(folder / online::contentListName, engine::ToWire(offered));

  // Bundles that are no longer offered, or only in a new version, lose their marks before downloads overwrite their
  // files. Otherwise, if the program crashed during a download and the server then offered the old version again, a
  // mixture of both versions would count as finished.
  for (const auto& [id, bundle] : bundles) {
    if (!newBundles.contains(id)) RemoveMark(id);
  }
  for (const auto& [id, bundle] : newBundles) {
    if (!IsFinished(folder, bundle)) RemoveMark(id);
  }
  foundation::SavePreferences();
  bundles = std::move(newBundles);
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(folder, bundle)) continue;
    for (const OfferedFile& file : bundle.files) {
      if (!HasRightContent(folder, file)) missing.push_back(file);
    }
  }
  return missing;
}

void Bundles::SaveFile(const OfferedFile& file, std::string_view content) {
  if (static_cast<int64_t>(content.size()) != file.size || engine::DigestOf(content) != file.hash)
    throw std::runtime_error("size or checksum doesn't match the list");
  Write(folder / file.path, content);
}

std::vector<std::string> Bundles::Finish() {
  std::vector<std::string> finished;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(folder, bundle) || !IsIntact(folder, bundle)) continue;
    MarkAsFinished(bundle);
    finished.push_back(id);
    // The program has already read other versions of these files. They must not be mixed with the new ones.
    if (std::ranges::any_of(bundle.files, IsReadAtStart)) waiting.insert(id);
  }
  foundation::SavePreferences();
  UseFinished();
  return finished;
}

// Using the bundles

void Bundles::UseFinished() {
  std::map<std::string, fs::path> used;
  for (const auto& [id, bundle] : bundles) {
    if (AreDisabled() || waiting.contains(id) || !IsFinished(folder, bundle)) continue;
    for (const OfferedFile& file : bundle.files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

void Bundles::Discard(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) RemoveMark(id);
  foundation::SavePreferences();
  UseFinished();
}

void Bundles::HandleContentError() {
  ++contentErrors;
  std::vector<std::string> suspects;
  for (const auto& [id, bundle] : bundles) {
    if (AreDisabled() || !IsIntact(folder, bundle)) suspects.push_back(id);
  }
  Discard(suspects);
}

}  // namespace assets
