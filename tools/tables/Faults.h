#pragma once
#include <fmt/format.h>

#include <string>
#include <vector>

namespace tables {

// A list of what is wrong with the tables. Each text names the table, the row and the problem.
class Faults {
 public:
  template <class... Args>
  void Add(fmt::format_string<Args...> text, Args&&... args) {
    texts.push_back(fmt::format(text, std::forward<Args>(args)...));
  }
  template <class... Args>
  void Require(bool holds, fmt::format_string<Args...> text, Args&&... args) {
    if (!holds) Add(text, std::forward<Args>(args)...);
  }
  const std::vector<std::string>& Texts() const { return texts; }

 private:
  std::vector<std::string> texts;
};

}  // namespace tables
