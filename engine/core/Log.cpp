/*
 * Writes each entry to stderr at once on the calling thread, then passes it to the listeners of
 * OnLog. Entries from other threads reach them through MainThread::Post, so later than the stderr
 * line. Exceptions are turned into text first and then take the same path.
 */
#include "engine/core/Log.h"

#include <fmt/format.h>

#include <cstdio>
#include <typeinfo>

#include "engine/core/Enumeration.h"
#include "engine/core/MainThread.h"
#include "engine/core/TypeName.h"

namespace engine {

namespace {

void Notify(const LogEntry& entry) {
  // A plain bool is enough because this only runs on the main thread. RaiseSafely logs what a
  // handler throws, which comes back here and returns early, so the flag is still reset.
  static bool notifying = false;
  if (notifying) return;
  notifying = true;
  OnLog().RaiseSafely(entry);
  notifying = false;
}

std::string TypeOf(std::exception_ptr error) {
  try {
    // An exception_ptr can only be inspected by rethrowing it. typeid then gives the dynamic type,
    // not std::exception.
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    return std::string(TypeName(typeid(e)));
  } catch (...) {
    return "unknown error";
  }
}

}  // namespace

void WriteLog(LogKind kind, std::string text) {
  const std::string line = fmt::format("{}{}\n", kind == LogKind::Log ? "" : fmt::format("{}: ", NameOf(kind)), text);
  std::fputs(line.c_str(), stderr);  // unlike fmt::print, doesn't throw if stderr is closed or its disk is full
  LogEntry entry{kind, std::move(text)};
  if (MainThread::IsCurrent()) {
    Notify(entry);
  } else {
    MainThread::Post([entry = std::move(entry)] { Notify(entry); });
  }
}

void WriteException(std::exception_ptr error, std::string_view where) {
  const std::string what = fmt::format("{} ({})", MessageOf(error), TypeOf(error));
  WriteLog(LogKind::Exception, where.empty() ? what : fmt::format("{}: {}", where, what));
}

std::string MessageOf(std::exception_ptr error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "unknown error";
  }
}

Event<const LogEntry&>& OnLog() {
  static Event<const LogEntry&> event;
  return event;
}

}  // namespace engine
