/*
 * Judges the files of a bundle either by checksum or, much faster, by size. The fast way relies on
 * two preferences per bundle id, a flag and a version, which only count together. SetFinished
 * writes both, while SetUnfinished clears the flag alone.
 */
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
  // For a missing file this returns the largest uintmax_t instead of throwing, which differs from
  // any size that isn't negative.
  return file_size(folder / file.path, ignored) == static_cast<uintmax_t>(file.size);
}

foundation::Preference<bool> IsAnyVersionFinished(const std::string& bundleId) {
  return {bundleId + "_cached"};
}
foundation::Preference<std::string> FinishedVersion(const std::string& bundleId) {
  return {bundleId + "_version"};
}

}  // namespace

bool HasRightContent(const fs::path& folder, const OfferedFile& file) try {
  // The size is compared first, so a file of the wrong size isn't read at all.
  return HasRightSize(folder, file) && engine::DigestOf(engine::ReadFile(folder / file.path)) == file.hash;
} catch (const engine::FileError&) {
  return false;
}

bool HasRightContent(const fs::path& folder, const Bundle& bundle) {
  return std::ranges::all_of(bundle.files, [&](const OfferedFile& file) { return HasRightContent(folder, file); });
}

bool IsFinished(const fs::path& folder, const Bundle& bundle) {
  const bool wasFinished = IsAnyVersionFinished(bundle.id).Get() && FinishedVersion(bundle.id).Get() == bundle.version;
  // The sizes reveal deleted or truncated files, but not damage that keeps the size.
  return wasFinished && std::ranges::all_of(bundle.files, [&](const auto& file) { return HasRightSize(folder, file); });
}

void SetFinished(const Bundle& bundle) {
  IsAnyVersionFinished(bundle.id).Set(true);
  FinishedVersion(bundle.id).Set(bundle.version);
}

void SetUnfinished(const std::string& bundleId) {
  // The stored version can stay, because IsFinished needs the flag as well.
  IsAnyVersionFinished(bundleId).Set(false);
}

}  // namespace assets
