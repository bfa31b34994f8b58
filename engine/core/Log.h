#pragma once
#include <exception>
#include <string>
#include <string_view>

#include "engine/core/Event.h"

namespace engine {

enum class LogKind { Log, Warning, Error, Exception };

struct LogEntry {
  LogKind kind;
  std::string text;
};

// Writes to stderr and notifies the listeners of OnLog, always on the main thread. Thread-safe.
void WriteLog(LogKind kind, std::string text);

// `where` describes what failed; the entry reads "where: message".
void WriteException(std::exception_ptr error, std::string_view where = {});

std::string MessageOf(std::exception_ptr error);

// Anything that a listener logs itself only goes to stderr.
Event<const LogEntry&>& OnLog();

}  // namespace engine
