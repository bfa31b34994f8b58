#pragma once
#include <filesystem>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/Vector.h"

namespace engine {

// A line of a hand-written text file: words separated by whitespace, optionally followed by a "//" comment. Reading
// past the end throws an error that names the missing item.
class TextLine {
 public:
  explicit TextLine(std::string_view text);

  bool AtEnd() const { return next == words.size(); }
  std::string_view Peek() const { return AtEnd() ? std::string_view{} : words[next]; }
  std::string_view Word(const char* expected);
  bool Take(std::string_view word);  // consumes the next word if it matches
  bool TakeColon();                  // removes the colon at the end of the line, if there is one
  float Number();
  Vector3 Vector();
  void Skip(size_t letters);  // drops a prefix of the next word, such as the "n" of "n6"

 private:
  std::vector<std::string_view> words;
  size_t next = 0;
};

// Calls `read` for each line that isn't empty or a comment. Adds the file name and line number to exceptions.
void ReadLines(const std::filesystem::path& file, const std::function<void(TextLine& line, int number)>& read);

}  // namespace engine
