/*
 * Recognises a file that was taken before by comparing its MD5 checksum with the one in the
 * settings. Take has to run first, because the other methods work on the text it keeps and do
 * nothing while that is empty.
 */
#include "game/model/save/OldSaveFile.h"

#include "game/foundation/Log.h"
#include "game/foundation/MD5.h"
#include "game/foundation/Preference.h"

namespace model {

namespace {

constexpr const char* fileName = "Save";
const foundation::Preference<std::string> takenChecksum{"old_save_taken"};

}  // namespace

std::string OldSaveFile::Take() {
  if (!files.Exists(fileName)) return {};
  try {
    text = files.Read(fileName);
  } catch (const engine::FileError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    return {};
  }
  const bool wasTaken = takenChecksum.Get() == foundation::CreateMD5(text);
  return wasTaken ? "" : text;
}

void OldSaveFile::MarkAsTaken() {
  // Without this check, a start at which the file couldn't be read would overwrite the checksum
  // that identifies it.
  if (!text.empty()) takenChecksum.Set(foundation::CreateMD5(text));
}

void OldSaveFile::DeleteIfTaken() {
  const bool isTaken = !text.empty() && takenChecksum.Get() == foundation::CreateMD5(text);
  if (!isTaken) return;
  // Emptied before the deletion, so if that fails, nothing is tried again until Take has read the
  // file once more.
  text.clear();
  try {
    files.Delete(fileName);
    takenChecksum.Set({});
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

}  // namespace model
