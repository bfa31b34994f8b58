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
  const std::string tables = engine::ReadContent(shipped / "Config");

  // Tables from a server are outdated as soon as the game ships with different ones or uses another server. A
  // preference contains the checksum of the shipped tables and the address of the server, as of the last start.
  static const foundation::Preference<std::string> tablesAndServer{"shipped_tables"};
  const std::string current = foundation::CreateMD5(tables) + App::Service<online::NetworkClient>().Server->Address();
  const bool hasChanged = tablesAndServer.Get() != current;
  const bool hasServersTables = StuffStorage::Timestamp() > StuffStorage::shippedTimestamp;
  if (hasServersTables && !hasChanged) return;

  auto& storage = App::Service<StuffStorage>();
  if (!storage.HasSaved(tables)) storage.Save(tables, StuffStorage::shippedTimestamp);
  tablesAndServer.Set(current);
}

bool HandleTablesError(const std::string& error) {
  const std::filesystem::path shipped = engine::BuiltContentFolder() / "Config";
  if (!exists(shipped)) return false;
  const std::string tables = engine::ReadContent(shipped);
  auto& storage = App::Service<StuffStorage>();
  if (storage.HasSaved(tables)) return false;

  static engine::PerWorld<bool> hasFailedBefore;
  if (!*hasFailedBefore) {
    *hasFailedBefore = true;
    LOG_ERROR("The server's tables have failed and are tried once more: {}", error);
  } else {
    LOG_ERROR("The server's tables have failed again and are replaced with the shipped ones: {}", error);
    storage.ReplaceServersTables(tables);
  }
  return true;
}

}  // namespace flow
