#include "game/config/TablesFile.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Base64.h"
#include "engine/data/LZ4.h"
#include "game/config/ClientConfig.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"

namespace config {

namespace {

constexpr const char* fileName = "Config";

const foundation::Preference<int64_t> timestampPreference{"config_last_modified", 0};

void SaveTimestamp(int64_t value) {
  timestampPreference.Set(value);
  foundation::SavePreferences();
}

// The timestamp of the server's tables that don't work (see `ReplaceServersTables`)
engine::PerWorld<int64_t> ignoredTimestamp;

}  // namespace

TablesFile::TablesFile(engine::Files files) : files(std::move(files)) {}

int64_t TablesFile::Timestamp() {
  return timestampPreference.Get();
}

// Saving

void TablesFile::Save(std::string_view tables, int64_t timestamp) {
  files.Replace(fileName, tables);
  SaveTimestamp(timestamp);  // last, so that it never refers to a file that wasn't written
}

void TablesFile::ReplaceServersTables(std::string_view shippedTables) {
  *ignoredTimestamp = Timestamp();
  Save(shippedTables, shippedTimestamp);
}

void TablesFile::SaveServersTables(const ClientConfig& response) {
  const bool isUpToDate = response.bodyLz4Base64.empty();
  if (isUpToDate || response.lastModified == *ignoredTimestamp) return;
  try {
    const std::string tables = engine::FromBase64(response.bodyLz4Base64);
    MakeTables(engine::LZ4::Decompress(tables));  // only checks that they can be read
    Save(tables, response.lastModified);
  } catch (const std::exception& error) {
    LOG_ERROR("Ignoring the server's tables: {}", error.what());
    SaveTimestamp(response.lastModified);  // so that the server doesn't send them again
  }
}

bool TablesFile::HasSaved(std::string_view tables) const {
  return files.ContentEquals(fileName, tables);
}

// Loading

void TablesFile::Load() {
  try {
    Tables newTables = MakeTables(engine::LZ4::Decompress(files.Read(fileName)));
    Tables& tables = *this;
    previousTables = std::make_unique<Tables>(std::exchange(tables, std::move(newTables)));
  } catch (const std::exception&) {
    SaveTimestamp(0);  // so that the server sends its tables again
    throw;
  }
}

}  // namespace config
