#include "game/assets/BundleFiles.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "engine/data/Signer.h"
#include "game/foundation/Preference.h"

namespace assets {

namespace fs = std::filesystem;
using online::OfferedFile;

namespace {

bool HasRightSize(const fs::path& folder, const OfferedFile& file) {
  std::error_code ignored;
  return file_size(folder / file.path, ignored) == static_cast<uintmax_t>(file.size);
}

// The mark of a bundle consists of two preferences.
foundation::Preference<bool> HasMark(const std::string& bundleId) {
  return {bundleId + "_cached"};
}
foundation::Preference<std::string> MarkedVersion(const std::string& bundleId) {
  return {bundleId + "_version"};
}

}  // namespace

bool HasRightContent(const fs::path& folder, const OfferedFile& file) try {
  return HasRightSize(folder, file) && engine::DigestOf(engine::ReadFile(folder / file.path)) == file.hash;
} catch (const engine::FileError&) {
  return false;
}

bool IsIntact(const fs::path& folder, const Bundle& bundle) {
  return std::ranges::all_of(bundle.files, [&](const OfferedFile& file) { return HasRightContent(folder, file); });
}

void MarkAsFinished(const Bundle& bundle) {
  HasMark(bundle.id).Set(true);
  MarkedVersion(bundle.id).Set(bundle.version);
}

void RemoveMark(const std::string& bundleId) {
  HasMark(bundleId).Set(false);
}

bool IsFinished(const fs::path& folder, const Bundle& bundle) {
  const bool isMarked = HasMark(bundle.id).Get() && MarkedVersion(bundle.id).Get() == bundle.version;
  return isMarked && std::ranges::all_of(bundle.files, [&](const auto& file) { return HasRightSize(folder, file); });
}

}  // namespace assets
