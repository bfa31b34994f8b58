#pragma once
#include <optional>
#include <string>

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/server/RequestError.h"

namespace server {

// Each record has a file of its own. The previous version is kept next to it, in case the latest one gets damaged.

// Thrown if neither version of a record makes sense any more.
struct DamagedRecord : std::runtime_error {
  using runtime_error::runtime_error;
};

// Returns nullopt if there is no such record. Throws if there is one that can't be read: a player whose account is only
// unreadable right now must not be told that it doesn't exist, because the game would then create another one.
template <class T>
std::optional<T> LoadRecord(const engine::Files& files, const std::string& name) {
  std::string failure;
  const auto fail = [&failure](const std::string& file, const std::exception& error) {
    failure = fmt::format("{}: {}", file, error.what());
    engine::WriteLog(engine::LogKind::Warning, failure);
  };
  for (const std::string& file : {name + ".json", name + ".earlier.json"}) {
    try {
      if (files.Exists(file)) return engine::FromJson<T>(files.Read(file));
    } catch (const engine::JsonError& error) {
      fail(file, error);
    } catch (const std::exception& error) {
      fail(file, error);
      throw std::runtime_error(failure);  // it may be readable again soon, so the earlier version must not replace it
    }
  }
  if (!failure.empty()) throw DamagedRecord(failure);
  return {};
}

inline bool HasRecord(const engine::Files& files, const std::string& name) {
  return files.Exists(name + ".json");
}

inline void DeleteRecord(const engine::Files& files, const std::string& name) {
  files.Delete(name + ".json");
  files.Delete(name + ".earlier.json");
}

// The server reads a player's records with nearly every request, while all others wait. So nobody may make them grow
// without limit, for example by inventing thousands of devices. After 15 years of play, they take up less than 500 KB.
constexpr size_t maxRecordSize = 1'000'000;

template <class T>
void SaveRecord(const engine::Files& files, const std::string& name, const T& record) {
  const std::string text = engine::ToJson(record), file = name + ".json";
  if (text.size() > maxRecordSize) throw RequestError{413, file + " would get too large"};
  if (files.ContentEquals(file, text)) return;
  try {
    if (files.Exists(file)) files.Replace(name + ".earlier.json", files.Read(file));
  } catch (const engine::FileError&) {  // LoadRecord has already logged this
  }
  files.Replace(file, text);
}

}  // namespace server
