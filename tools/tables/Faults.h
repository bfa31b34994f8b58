#pragma once
#include <fmt/ranges.h>

#include <stdexcept>
#include <string>
#include <vector>

namespace tables {

// A list of what is wrong with tables. Each text begins with the row, such as "MonsterAttacks rat_zerg_attack: ".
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
  void Throw() const {  // unless there are none
    if (!texts.empty()) throw std::runtime_error(fmt::format("{}", fmt::join(texts, "\n")));
  }

 private:
  std::vector<std::string> texts;
};

}  // namespace tables
