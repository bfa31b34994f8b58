/*
 * Keeps the offered list, the downloaded files and the finished flags in step, and tells the
 * engine which downloaded files to use. The list is saved next to the files, so the constructor
 * can restore the bundles without a server. Whatever changes a flag has to do so before
 * UseFinished, which works out the files in use from the flags. SetOffered doesn't call it, so new
 * content only takes effect with Finish.
 */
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

// Only the offered version of a bundle can stay finished. Downloads may overwrite the files of any other version. So if
// the server offers that one again later, its files must be checked again.
void ForgetOtherVersions(const fs::path& folder, const std::map<std::string, Bundle>& lastOffered,
                         const std::map<std::string, Bundle>& offered) {
  for (const auto& [id, bundle] : lastOffered) {
    if (!offered.contains(id)) SetUnfinished(id);
  }
  for (const auto& [id, bundle] : offered) {
    const bool isOfferedVersionFinished = IsFinished(folder, bundle);
    // If version 1 was finished and 2 is offered, this clears the flag. Otherwise, a later return
    // to version 1 would find flag and version intact and only compare sizes.
    if (!isOfferedVersionFinished) SetUnfinished(id);
  }
  foundation::SavePreferences();
}

}  // namespace

Bundles::Bundles(const fs::path& dataFolder) : folder(dataFolder / "content" / engine::GameVersion()) {
  const fs::path list = folder / online::contentListName;
  try {
    // If reading fails, `bundles` stays empty, and UseFinished below then passes on no files.
    if (exists(list)) bundles = ReadBundles(engine::FromWire<online::ContentList>(engine::ReadContent(list)));
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the list of downloaded content: {}", error.what());
  }
  UseFinished();
}

// Downloading

void Bundles::SetOffered(const online::ContentList& offered) {
  // This comes first because it throws on a bad list, before anything is saved or forgotten.
  auto newBundles = ReadBundles(offered);
  // Most servers never offer any bundles, so most players don't need the folder.
  const bool hadBundles = exists(folder);
  // An empty list still matters if the folder exists: the bundles offered before must then be
  // forgotten.
  if (newBundles.empty() && !hadBundles) return;

  Write(folder / online::contentListName, engine::ToWire(offered));
  // Needs the previous bundles, so it has to run before they are replaced.
  ForgetOtherVersions(folder, bundles, newBundles);
  bundles = std::move(newBundles);
}

std::vector<OfferedFile> Bundles::Missing() const {
  std::vector<OfferedFile> missing;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(folder, bundle)) continue;
    for (const OfferedFile& file : bundle.files) {
      // Checking each file by checksum keeps those that an interrupted download has already
      // stored.
      if (!HasRightContent(folder, file)) missing.push_back(file);
    }
  }
  return missing;
}

void Bundles::SaveFile(const OfferedFile& file, std::string_view content) {
  // Checked before writing, so wrong content never replaces a file in the folder.
  if (static_cast<int64_t>(content.size()) != file.size || engine::DigestOf(content) != file.hash)
    throw std::runtime_error("size or checksum doesn't match the list");
  Write(folder / file.path, content);
}

std::vector<std::string> Bundles::Finish() {
  std::vector<std::string> finished;
  for (const auto& [id, bundle] : bundles) {
    if (IsFinished(folder, bundle) || !HasRightContent(folder, bundle)) continue;
    SetFinished(bundle);
    finished.push_back(id);
    // This set is only kept in memory. At the next start it is empty, and the constructor uses the
    // bundle.
    if (IsReadAtStart(bundle)) waitingForNextStart.insert(id);
  }
  foundation::SavePreferences();
  UseFinished();
  return finished;
}

// Using the bundles

void Bundles::UseFinished() {
  // Built anew from all bundles each time, so a discarded bundle simply drops out. No path can
  // occur in two bundles, since ReadBundles rejects repeated paths.
  std::map<std::string, fs::path> used;
  for (const auto& [id, bundle] : bundles) {
    const bool isUsed = AreTrusted() && IsFinished(folder, bundle) && !waitingForNextStart.contains(id);
    if (!isUsed) continue;
    for (const OfferedFile& file : bundle.files) used[file.path] = folder / file.path;
  }
  engine::SetDownloadedContent(used);
}

void Bundles::Discard(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) SetUnfinished(id);
  foundation::SavePreferences();
  UseFinished();
}

void Bundles::HandleContentError() {
  // Counted before AreTrusted is asked. The first call makes it 1, so only bundles that fail the
  // checksums are suspects. The second makes it 2, so all are, and UseFinished leaves out every
  // bundle from then on.
  ++contentErrors;
  std::vector<std::string> suspects;
  for (const auto& [id, bundle] : bundles) {
    const bool isSuspect = !AreTrusted() || !HasRightContent(folder, bundle);
    if (isSuspect) suspects.push_back(id);
  }
  Discard(suspects);
}

}  // namespace assets
