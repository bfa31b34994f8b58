#pragma once
#include <string>

// Any warning, error or exception in the log fails the test unless it was announced here: one that contains this text
// must be logged before the test ends.
void ExpectLog(std::string text);

// While this exists, warnings and errors don't fail the test but are collected in `text`.
struct HeardLog {
  HeardLog() { current = this; }
  HeardLog(const HeardLog&) = delete;
  ~HeardLog() { current = nullptr; }

  std::string text;
  inline static HeardLog* current = nullptr;
};
