#pragma once
#include <string>

namespace model {

// A skill that a hero has learned.
struct Skill {
  Skill(std::string id, int level) : Id(std::move(id)), level(level) {}

  int Level() const { return level; }
  void SetLevel(int value) { level = value; }
  bool IsEquipped() const { return EquippedIndex >= 0; }

  std::string Id;          // of its skill group in the tables
  int EquippedIndex = -1;  // the skill button, 0 to 2; -1 if not equipped

 private:
  int level;
};

}  // namespace model
