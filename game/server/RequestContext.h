#pragma once
#include <optional>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Signer.h"
#include "game/server/Accounts.h"
#include "services/GameServer.h"

namespace server {

class OfferedGifts;
class OfferedTables;

// Everything needed to answer a request.
struct RequestContext {
  const services::Request& request;
  const engine::DateTime now;
  const engine::Files& files;
  const engine::Signer& signer;  // with the secret of this server
  OfferedTables& tables;
  OfferedGifts& gifts;
  const Accounts accounts{files};

  template <class Request>
  Request ParseRequest() const {
    return engine::FromWire<Request>(request.body);
  }

  // Reads a file that the owner of the server may have written. Returns a default value if there is none, and nullopt
  // if it can't be read: a mistake in there must not lock players out.
  template <class T>
  std::optional<T> ReadConfigFile(const std::string& name, T (*read)(std::string_view) = engine::FromWire<T>) const {
    try {
      return files.Exists(name) ? read(files.Read(name)) : T();
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Error, fmt::format("{}: {}", name, error.what()));
      return {};
    }
  }
};

}  // namespace server
