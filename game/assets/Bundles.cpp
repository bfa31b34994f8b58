#include "game/assets/Bundles.h"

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

// Call this before downloads overwrite any files. Only bundles that are finished in the version offered now keep their
// marks.
//
// This matters if the program crashes when half of version 2 is downloaded, and the server then offers version 1 again.
// With the old mark, the mixture of both versions would count as finished.
void RemoveOldMarks(const fs::path& folder, const std::map<std::string, Bundle>& lastOffered,
                    const std::map<std::string, Bundle>& offered) {
  for (const auto& [id, bundle] : lastOffered) {
    if (!offered.contains(id)) RemoveMark(id);
  }
  for (const auto& [id, bundle] : offered) {
    if (!IsFinished(folder, bundle)) RemoveMark(id);
  }
  foundation::SavePreferences();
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

  RemoveOldMarks(folder, bundles, newBundles);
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
    if (IsReadAtStart(bundle)) waiting.insert(id);
  }
  foundation::SavePreferences();
  UseFinished();
  return finished;
}

// Using the bundles

void Bundles::UseFinished() {
  const bool areDisabled = contentErrors > 1;  // see `HandleContentError`
  std::map<std::string, fs::path> used;
  for (const auto& [id, bundle] : bundles) {
    const bool isUsed = IsFinished(folder, bundle) && !waiting.contains(id) && !areDisabled;
    if (!isUsed) continue;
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
  const bool isFirst = contentErrors == 1;
  std::vector<std::string> suspects;
  for (const auto& [id, bundle] : bundles) {
    // The first time, only damaged bundles are suspects.
    if (isFirst && IsIntact(folder, bundle)) continue;
    suspects.push_back(id);
  }
  Discard(suspects);
}

}  // namespace assets
