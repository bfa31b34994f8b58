/*
 * Tells by an MD5 checksum in the settings whether the file's contents were imported before. Read
 * fills `text`, which the other two methods depend on, so it must come first on the same object.
 */
#include "game/model/save/ImportedSave.h"

#include "game/foundation/Log.h"
#include "game/foundation/MD5.h"
#include "game/foundation/Preference.h"

namespace model {

namespace {

constexpr const char* fileName = "Save";
// OldSaveFile uses the same key and file name, so a checksum set by either class is recognised by
// both.
const foundation::Preference<std::string> importedChecksum{"old_save_taken"};

}  // namespace

std::string ImportedSave::Read() {
  if (!files.Exists(fileName)) return {};
  try {
    text = files.Read(fileName);
  } catch (const engine::FileError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    return {};
  }
  const bool wasImported = importedChecksum.Get() == foundation::CreateMD5(text);
  // `text` stays filled even if "" is returned, so that DeleteIfImported can retry a deletion that
  // failed earlier.
  return wasImported ? "" : text;
}

void ImportedSave::MarkAsImported() {
  if (!text.empty()) importedChecksum.Set(foundation::CreateMD5(text));
}

void ImportedSave::DeleteIfImported() {
  const bool isImported = !text.empty() && importedChecksum.Get() == foundation::CreateMD5(text);
  if (!isImported) return;
  text.clear();
  try {
    files.Delete(fileName);
    // Only reached after a successful deletion. If Delete throws, the checksum stays, and Read
    // keeps ignoring the file.
    importedChecksum.Set({});
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

}  // namespace model
