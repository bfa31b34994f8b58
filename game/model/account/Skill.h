#pragma once
#include <string>

#include "game/foundation/ModelItem.h"

namespace model {

// A skill that a hero has learned.
struct Skill {
  Skill(std::string id, int level) : Id(std::move(id)), LevelModel(level) {}

  int Level() const { return LevelModel.Value(); }
  bool IsEquipped() const { return EquippedIndex >= 0; }

  std::string Id;  // of its skill group in the tables
  foundation::ModelPInt LevelModel;
  int EquippedIndex = -1;  // the skill button, 0 to 2; -1 if not equipped
};

}  // namespace model
