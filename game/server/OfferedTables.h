#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "game/config/Tables.h"

namespace server {

struct RequestContext;

// Whether this can be a version of the game: digits and dots. Versions become part of file names.
bool IsVersion(std::string_view text);

// The data tables that players have. To change them, the owner of the server puts new ones into a file, such as
// "Config.0.1.0" for version 0.1.0 of the game. Without this file, the server uses those that ship with the game.
class OfferedTables {
 public:
  using Shipped = std::function<const config::Tables&()>;
  explicit OfferedTables(Shipped shipped) : shipped(std::move(shipped)) {}

  static std::string ReadFile(const RequestContext& context, const std::string& version);  // empty if there is none
  const config::Tables& Of(const RequestContext& context, const std::string& version);

 private:
  struct Unpacked {
    std::string file;
    std::unique_ptr<const config::Tables> tables;  // null if the file can't be read
  };
  const Shipped shipped;
  std::map<std::string, Unpacked> unpacked;  // by version; kept because unpacking takes a while
};

}  // namespace server
