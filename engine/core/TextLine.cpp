/*
 * Splits a line into words and hands them out through a cursor, `next`, that the reading methods
 * move forward. The words are views, so the caller's text must outlive the TextLine. In ReadLines
 * they are only valid during the callback, because the next line reuses the same string.
 */
#include "engine/core/TextLine.h"

#include <fmt/format.h>

#include <fstream>

#include "engine/core/Text.h"

namespace engine {

TextLine::TextLine(std::string_view text) : words(Words(text.substr(0, text.find("//")))) {}

std::string_view TextLine::Word(const char* expected) {
  if (AtEnd()) throw std::invalid_argument(fmt::format("expected {} at the end of the line", expected));
  return words[next++];
}

bool TextLine::Take(std::string_view word) {
  if (Peek() != word) return false;
  ++next;
  return true;
}

// Only works while words are left. The colon may be attached or stand alone: "a b:" and "a b :"
// both leave "a b".
bool TextLine::TakeColon() {
  if (AtEnd() || !words.back().ends_with(':')) return false;
  words.back().remove_suffix(1);
  if (words.back().empty()) words.pop_back();
  return true;
}

float TextLine::Number() {
  return ReadText<float>(Word("a number"));
}

Vector3 TextLine::Vector() {
  const float x = Number(), y = Number();
  return {x, y, Number()};
}

// Needs a next word with at least this many letters. Skipping 1 of "n6" leaves "6"; a word that is
// used up entirely is passed.
void TextLine::Skip(size_t letters) {
  words[next].remove_prefix(letters);
  if (words[next].empty()) ++next;
}

void ReadLines(const std::filesystem::path& file, const std::function<void(TextLine& line, int number)>& read) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error(fmt::format("can't read {}", file.string()));
  std::string text;
  for (int number = 1; std::getline(in, text); ++number) {
    TextLine line(text);
    if (line.AtEnd()) continue;
    try {
      read(line, number);
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), number, error.what()));
    }
  }
}

}  // namespace engine
