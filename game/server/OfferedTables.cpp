/*
 * Chooses the data tables for a version of the game: those from the owner's file if it can be
 * unpacked, otherwise the shipped ones. The file is read on each call, but only unpacked when its
 * contents differ from the last ones.
 */
#include "game/server/OfferedTables.h"

#include "engine/data/LZ4.h"
#include "game/server/RequestContext.h"

namespace server {

bool IsVersion(std::string_view text) {
  return text.find_first_not_of("0123456789.") == std::string_view::npos;
}

std::string OfferedTables::ReadFile(const RequestContext& context, const std::string& version) {
  if (!IsVersion(version)) return {};  // stored before the server rejected such versions
  const auto asText = [](std::string_view text) { return std::string(text); };
  return context.ReadConfigFile<std::string>("Config." + version, asText).value_or("");
}

// Don't keep the result: once the file changes, a later call for the same version destroys the old
// tables.
const config::Tables& OfferedTables::Of(const RequestContext& context, const std::string& version) {
  std::string file = ReadFile(context, version);
  if (file.empty()) return shipped();

  Unpacked& known = unpacked[version];
  if (known.file != file) {
    // Remembering the file before unpacking it means that a broken one is logged once, and not on
    // every call.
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
