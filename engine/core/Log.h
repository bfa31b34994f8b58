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

// Writes to the standard error stream and tells the listeners, these on the main thread only.
// Any thread may call it.
void WriteLog(LogKind kind, std::string text);

// `where` says what was being done; the entry reads "where: message".
void WriteException(std::exception_ptr error, std::string_view where = {});

std::string MessageOf(std::exception_ptr error);

// What a listener itself logs reaches only the standard error stream.
Event<const LogEntry&>& OnLog();

}  // namespace engine
