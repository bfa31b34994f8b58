#pragma once
#include <filesystem>
#include <string>

#include "game/assets/Bundle.h"

// Finds out whether all files of a bundle have been downloaded to a folder.
//
// `HasRightContent` reads the files and compares their checksums. At each start of the game, that would take too long.
// So the preferences store which bundles are finished, and in which version. `IsFinished` only looks at these, and at
// the sizes of the files.
namespace assets {

bool HasRightContent(const std::filesystem::path& folder, const online::OfferedFile& file);
bool HasRightContent(const std::filesystem::path& folder, const Bundle& bundle);  // true if all of its files have

bool IsFinished(const std::filesystem::path& folder, const Bundle& bundle);  // false if another version is finished
// Call `foundation::SavePreferences` after these.
void SetFinished(const Bundle& bundle);
void SetUnfinished(const std::string& bundleId);  // whichever version was finished

}  // namespace assets
