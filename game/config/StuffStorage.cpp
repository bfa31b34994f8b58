/*
 * Keeps the compressed tables in a file, with their timestamp in the preferences, and swaps the
 * tables in memory. SaveConfigLocally and ReplaceServersTables change the file and leave the
 * tables in memory alone. CreateStuff then reads the file, and the main thread runs Install or
 * Fail. Both end in an event, so listeners must be attached before that.
 */
#include "game/config/StuffStorage.h"

#include "engine/core/MainThread.h"
#include "engine/core/PerWorld.h"
#include "engine/data/Base64.h"
#include "engine/data/LZ4.h"
#include "game/config/ClientConfig.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"

namespace config {

namespace {

constexpr const char* fileName = "Config";

const foundation::Preference<int64_t> lastModified{"config_last_modified", 0};

engine::PerWorld<int64_t> discardedTimestamp;  // timestamp of the server's tables that ReplaceServersTables discarded

void SetLastModified(int64_t value) {
  lastModified.Set(value);
  foundation::SavePreferences();
}

}  // namespace

StuffStorage::StuffStorage(engine::Files files) : files(std::move(files)) {}
StuffStorage::~StuffStorage() = default;

int64_t StuffStorage::LastModified() {
  return lastModified.Get();
}

void StuffStorage::SaveConfigLocally(const ClientConfig& config) {
  if (config.bodyLz4Base64.empty() || config.lastModified == *discardedTimestamp) return;
  try {
    const std::string tables = engine::FromBase64(config.bodyLz4Base64);
    MakeTables(engine::LZ4::Decompress(tables));  // throws if they can't be read
    // Stores the still compressed bytes, since CreateStuff decompresses the file itself.
    SaveConfigLocally(tables, config.lastModified);
  } catch (const std::exception& error) {
    LOG_ERROR("Ignoring the server's tables: {}", error.what());
    SetLastModified(config.lastModified);
  }
}

void StuffStorage::SaveConfigLocally(std::string_view config, int64_t lastModified) {
  files.Replace(fileName, config);
  SetLastModified(lastModified);  // last, so that the timestamp never refers to a file that wasn't written
}

void StuffStorage::ReplaceServersTables(std::string_view shipped) {
  *discardedTimestamp = LastModified();
  // Overwrites the saved timestamp, so the server's had to be remembered before this.
  SaveConfigLocally(shipped, shippedTimestamp);
}

bool StuffStorage::ContentEquals(std::string_view config) const {
  return files.ContentEquals(fileName, config);
}

void StuffStorage::CreateStuff() {
  const engine::Ref<StuffStorage> self(this);
  try {
    const auto newTables = std::make_shared<StuffTables>(MakeTables(engine::LZ4::Decompress(files.Read(fileName))));
    // The shared pointer keeps the tables alive until the posted function moves them out. It tests
    // self because the storage may be gone by then.
    engine::MainThread::Post([self, newTables] {
      if (self) self->Install(std::move(*newTables));
    });
  } catch (const std::exception& error) {
    // Copies the text, because the exception may be destroyed before the posted function runs.
    engine::MainThread::Post([self, reason = std::string(error.what())] {
      if (self) self->Fail(reason);
    });
  }
}

void StuffStorage::Install(StuffTables&& newTables) {
  StuffTables& tables = *this;
  // Frees the tables kept by the previous Install, so old rows outlive just one replacement.
  previousTables = std::make_unique<StuffTables>(std::exchange(tables, std::move(newTables)));
  OnProgressChanged.Raise(1, 1, 1);
  OnDataReceiveComplete.Raise();
}

void StuffStorage::Fail(const std::string& error) {
  LOG_ERROR("{}", error);
  SetLastModified(0);
  OnDataReceiveFailed.Raise(error);
}

}  // namespace config
