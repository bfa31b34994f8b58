#pragma once
#include <string>

// A warning, an error or an exception in the log fails a test, unless it was announced: one that holds this text must
// come before the test ends.
void ExpectLog(std::string text);

// While this lives, they fail nothing: it keeps what they say.
struct HeardLog {
  HeardLog() { current = this; }
  HeardLog(const HeardLog&) = delete;
  ~HeardLog() { current = nullptr; }

  std::string text;
  inline static HeardLog* current = nullptr;
};
