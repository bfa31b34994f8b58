#include "game/server/OfferedTables.h"

#include "engine/data/LZ4.h"
#include "game/server/RequestContext.h"

namespace server {

std::string OfferedTables::ReadFile(const RequestContext& context, const std::string& version) {
  // With a version like "old/../server.key", and a folder Config.old, a stranger would get the server's secret.
  if (version.find('/') != std::string::npos) return {};
  const auto asText = [](std::string_view text) { return std::string(text); };
  return context.ReadConfigFile<std::string>("Config." + version, asText).value_or("");
}

const config::Tables& OfferedTables::Of(const RequestContext& context, const std::string& version) {
  std::string file = ReadFile(context, version);
  if (file.empty()) return shipped();

  Unpacked& known = unpacked[version];
  if (known.file != file) {
    known = {.file = std::move(file)};
    try {
      known.tables = std::make_unique<config::Tables>(config::MakeTables(engine::LZ4::Decompress(known.file)));
    } catch (const std::exception& error) {  // games ignore such tables, too
      engine::WriteLog(engine::LogKind::Error, fmt::format("Config.{}: {}", version, error.what()));
    }
  }
  return known.tables ? *known.tables : shipped();
}

}  // namespace server
