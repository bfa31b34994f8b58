#pragma once
#include <fmt/format.h>

#include <string>
#include <string_view>

#include "engine/core/Log.h"

// These write to the engine's log. They take a format string and its arguments:
//   LOG_ERROR("No hero has the id {}", id);
// LOG_INFO and LOG_WARNING only write while verbose logging is on. Otherwise their arguments aren't even evaluated.
#define LOG_INFO(...) FOUNDATION_VERBOSE(Log, foundation::Log::Prefix(__PRETTY_FUNCTION__) + fmt::format(__VA_ARGS__))
#define LOG_WARNING(...) FOUNDATION_VERBOSE(Warning, fmt::format(__VA_ARGS__))

// These always write. Info messages start with the calling function: "GameClock.UpdateTime: ...".
#define LOG_RELEASE_INFO(...) \
  engine::WriteLog(engine::LogKind::Log, foundation::Log::Prefix(__PRETTY_FUNCTION__) + fmt::format(__VA_ARGS__))
#define LOG_ERROR(...) engine::WriteLog(engine::LogKind::Error, fmt::format(__VA_ARGS__))

#define FOUNDATION_VERBOSE(kind, text)                                             \
  do {                                                                             \
    if (foundation::Log::isVerbose) engine::WriteLog(engine::LogKind::kind, text); \
  } while (false)

namespace foundation {

struct Log {
  inline static bool isVerbose = false;
  // Turns the compiler's "void online::GameClock::UpdateTime()" into "GameClock.UpdateTime: ".
  static std::string Prefix(std::string_view function);
};

}  // namespace foundation
