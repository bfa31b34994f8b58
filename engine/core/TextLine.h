#pragma once
#include <filesystem>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/Vector.h"

namespace engine {

// A line of a file that people write: words parted by blanks, up to a comment that begins with "//". What is missing is
// an error that names it.
class TextLine {
 public:
  explicit TextLine(std::string_view text);

  bool AtEnd() const { return next == words.size(); }
  std::string_view Peek() const { return AtEnd() ? std::string_view{} : words[next]; }
  std::string_view Word(const char* expected);
  bool Take(std::string_view word);  // goes past it if it comes next
  bool EndsWithColon();              // and drops the colon
  float Number();
  Vector3 Vector();
  void Skip(size_t letters);  // of the next word: "@.2 1 0", "n6"

 private:
  std::vector<std::string_view> words;
  size_t next = 0;
};

// Hands over each line that says something, with its number. An error of the reader gets the file and the line.
void ReadLines(const std::filesystem::path& file, const std::function<void(TextLine& line, int number)>& read);

}  // namespace engine
