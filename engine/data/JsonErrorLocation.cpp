/*
 * Finds where a malformed document breaks, after simdjson has rejected it. ErrorLocator walks the
 * text from the start by recursive descent, with `rest` as the part still to read, and throws at
 * the first problem it notices. The exception collects member names and indexes on its way out
 * through Within, and LocateJsonError returns it. If the walk notices nothing, the reason is
 * returned without a location.
 */
#include "engine/data/JsonErrorLocation.h"

#include <simdjson.h>

#include <charconv>

namespace engine {

namespace {

class ErrorLocator {
 public:
  ErrorLocator(std::string_view document, const char* reason) : rest(document), reason(reason) {}

  void Document() {
    Value(0);
    if (Peek() != '\0') Fail();
  }

 private:
  [[noreturn]] void Fail() const { throw JsonError(reason); }

  char Peek() {  // skips whitespace; '\0' at the end
    rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n"), rest.size()));
    return rest.empty() ? '\0' : rest.front();
  }
  bool Skip(char expected) {
    if (Peek() != expected) return false;
    rest.remove_prefix(1);
    return true;
  }

  void Value(size_t depth) {
    // Also bounds the recursion, so deep nesting can't exhaust the stack.
    if (depth > JsonDocument::maxDepth) Fail();
    switch (Peek()) {
      case '{':
        return Members(depth);
      case '[':
        return Items(depth);
      case '"':
        Text();
        return;
      default:
        Word();
    }
  }

  void Members(size_t depth) {
    Skip('{');
    if (Skip('}')) return;
    do {
      if (Peek() != '"') Fail();
      const std::string_view name = Text();
      Within(name, [&] {
        // Checked inside Within, so that a missing colon is reported under this member's name.
        if (!Skip(':')) Fail();
        Value(depth + 1);
      });
    } while (Skip(','));
    if (!Skip('}')) Fail();
  }

  void Items(size_t depth) {
    Skip('[');
    if (Skip(']')) return;
    size_t index = 0;
    do {
      Within("[" + std::to_string(index++) + "]", [&] { Value(depth + 1); });
    } while (Skip(','));
    if (!Skip(']')) Fail();
  }

  std::string_view Text() {
    size_t end = 1;
    while (end < rest.size() && rest[end] != '"') end += rest[end] == '\\' ? 2 : 1;
    // A backslash takes the next character with it, so an escaped quote doesn't end the text.
    // After a final backslash, `end` is one past the size.
    if (end >= rest.size()) Fail();
    const std::string_view text = rest.substr(1, end - 1);
    if (!simdjson::validate_utf8(text.data(), text.size())) Fail();
    rest.remove_prefix(end + 1);
    return text;
  }

  void Word() {
    const std::string_view word = rest.substr(0, rest.find_first_of(" \t\r\n,:]}"));
    double number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    const bool isNumber = error == std::errc{} && end == word.data() + word.size();
    // An empty word fails too, so "[1,]" is reported at [1]. A number must fill the whole word,
    // which rules out 12x.
    if (!isNumber && word != "true" && word != "false" && word != "null") Fail();
    rest.remove_prefix(word.size());
  }

  template <class Work>
  static void Within(std::string_view path, Work work) {
    try {
      work();
    } catch (JsonError& error) {
      error.PrependPath(path);
      throw;
    }
  }

  std::string_view rest;
  const char* reason;
};

}  // namespace

JsonError LocateJsonError(std::string_view document, const char* reason) {
  try {
    ErrorLocator(document, reason).Document();
  } catch (const JsonError& error) {
    return error;
  }
  return JsonError(reason);
}

}  // namespace engine
