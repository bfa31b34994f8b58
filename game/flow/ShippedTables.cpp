#include "game/flow/ShippedTables.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/foundation/Log.h"
#include "game/foundation/MD5.h"
#include "game/foundation/Preference.h"
#include "game/online/NetworkClient.h"
#include "game/presentation/texts/StringFromEnum.h"

namespace flow {

using app::App;
using config::StuffStorage;

void InstallShippedTables() {
  const std::filesystem::path shipped = engine::BuiltContentFolder();
  if (!exists(shipped / "Config")) return;
  presentation::StringFromEnum::LoadJSON(engine::ReadContent(shipped / "JSONEnum"));  // the texts for values in tables
  const std::string shippedTables = engine::ReadContent(shipped / "Config");

  // Tables from a server are outdated as soon as the game ships with different ones, or uses another server. This tells
  // whether either has changed since the last start.
  static const foundation::Preference<std::string> lastTablesAndServer{"shipped_tables"};
  const std::string tablesAndServer =
      foundation::CreateMD5(shippedTables) + App::Service<online::NetworkClient>().Server->Address();
  const bool isSameAsLastTime = tablesAndServer == lastTablesAndServer.Get();
  const bool hasServersTables = StuffStorage::Timestamp() > StuffStorage::shippedTimestamp;
  if (hasServersTables && isSameAsLastTime) return;

  auto& storage = App::Service<StuffStorage>();
  const bool isAlreadyThere = storage.HasSaved(shippedTables);  // true at most starts
  if (!isAlreadyThere) storage.Save(shippedTables, StuffStorage::shippedTimestamp);
  lastTablesAndServer.Set(tablesAndServer);
}

bool HandleTablesError(const std::string& error) {
  const std::filesystem::path shipped = engine::BuiltContentFolder() / "Config";
  if (!exists(shipped)) return false;
  const std::string shippedTables = engine::ReadContent(shipped);
  auto& storage = App::Service<StuffStorage>();
  const bool wereShippedTablesInUse = storage.HasSaved(shippedTables);
  if (wereShippedTablesInUse) return false;

  static engine::PerWorld<bool> hasFailedBefore;
  if (!*hasFailedBefore) {
    *hasFailedBefore = true;
    LOG_ERROR("The server's tables have failed and are tried once more: {}", error);
  } else {
    LOG_ERROR("The server's tables have failed again and are replaced with the shipped ones: {}", error);
    storage.ReplaceServersTables(shippedTables);
  }
  return true;
}

}  // namespace flow
