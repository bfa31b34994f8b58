#pragma once
#include <filesystem>
#include <string>

#include "game/assets/Bundle.h"

// Finds out whether all files of a bundle have been downloaded to a folder.
//
// `IsIntact` reads all files and compares their checksums. At each start of the game, that would take too long. So once
// a bundle is intact, it gets a mark in the preferences. From then on, `IsFinished` only looks at the mark and at the
// sizes of the files.
namespace assets {

bool HasRightContent(const std::filesystem::path& folder, const online::OfferedFile& file);  // reads the whole file
bool IsIntact(const std::filesystem::path& folder, const Bundle& bundle);

// Call `foundation::SavePreferences` after changing marks.
void MarkAsFinished(const Bundle& bundle);
void RemoveMark(const std::string& bundleId);
bool IsFinished(const std::filesystem::path& folder, const Bundle& bundle);  // false if another version has the mark

}  // namespace assets
