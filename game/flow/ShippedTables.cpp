#include "game/flow/ShippedTables.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/config/TablesFile.h"
#include "game/foundation/Log.h"
#include "game/foundation/MD5.h"
#include "game/foundation/Preference.h"
#include "game/online/NetworkClient.h"
#include "game/presentation/texts/StringFromEnum.h"

namespace flow {

using app::App;
using config::TablesFile;

static std::filesystem::path ShippedFile() {
  return engine::BuiltContentFolder() / "Config";
}

void InstallShippedTables() {
  if (!exists(ShippedFile())) return;
  presentation::StringFromEnum::LoadJSON(
      engine::ReadContent(engine::BuiltContentFolder() / "JSONEnum"));  // the texts for values in tables
  const std::string shippedTables = engine::ReadContent(ShippedFile());
  auto& storage = App::Service<TablesFile>();

  // A server's tables are outdated as soon as the game ships with different ones, or uses another server. To notice
  // that, a preference remembers the checksum of the shipped tables and the address of the server.
  static const foundation::Preference<std::string> lastTablesAndServer{"shipped_tables"};
  const std::string tablesAndServer =
      foundation::CreateMD5(shippedTables) + App::Service<online::NetworkClient>().server->Address();
  const bool hasServersTables = TablesFile::Timestamp() > TablesFile::shippedTimestamp;
  const bool areOutdated = tablesAndServer != lastTablesAndServer.Get();
  if (hasServersTables && !areOutdated) return;

  const bool areInstalled = storage.HasSaved(shippedTables);  // usually, since the first start
  if (!areInstalled) storage.Save(shippedTables, TablesFile::shippedTimestamp);
  lastTablesAndServer.Set(tablesAndServer);
}

bool AreServersTablesInUse() {
  return exists(ShippedFile()) && !App::Service<TablesFile>().HasSaved(engine::ReadContent(ShippedFile()));
}

void HandleServersTablesError(const std::string& error) {
  static engine::PerWorld<bool> hasFailedBefore;
  if (!*hasFailedBefore) {
    *hasFailedBefore = true;
    LOG_ERROR("The server's tables have failed and are tried once more: {}", error);
  } else {
    LOG_ERROR("The server's tables have failed again and are replaced with the shipped ones: {}", error);
    App::Service<TablesFile>().ReplaceServersTables(engine::ReadContent(ShippedFile()));
  }
}

}  // namespace flow
