#pragma once
#include <string>

// Any warning, error or exception in the log fails the test unless it was announced here: one that contains this text
// must be logged before the test ends.
void ExpectLog(std::string text);

// While this exists, warnings and errors don't fail the test but are collected in `text`.
struct LogCapture {
  LogCapture() { current = this; }
  LogCapture(const LogCapture&) = delete;
  ~LogCapture() { current = nullptr; }

  std::string text;
  inline static LogCapture* current = nullptr;
};
