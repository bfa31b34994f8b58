#pragma once
#include <string>

namespace model {

// A skill that a hero has learned.
struct Skill {
  Skill(std::string id, int level) : id(std::move(id)), level(level) {}

  int Level() const { return level; }
  void SetLevel(int value) { level = value; }
  bool IsEquipped() const { return equippedIndex >= 0; }

  std::string id;          // of its skill group in the tables
  int equippedIndex = -1;  // the skill button, 0 to 2; -1 if not equipped

 private:
  int level;
};

}  // namespace model
