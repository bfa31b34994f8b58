#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/foundation/ModelItem.h"
#include "game/model/account/Character.h"

namespace model {

// The player's account: his heroes, one of whom is selected, and his crystals.
class Player {
 public:
  explicit Player(const config::StuffStorage& stuff) : stuff(stuff) {}

  // An account has one hero of each class and sex at most.
  Character& AddCharacter(const std::string& id, const std::string& name,
                          const std::vector<std::string>& startingSkills);
  void SelectCharacter(const std::string& id);
  bool IsCharacterSelected() const { return !selectedID.empty(); }
  Character& GetSelectedCharacter() const;
  engine::Event<> OnCharacterSelected;

  foundation::ModelPInt Hard;
  void ChangeHard(int value);  // throws rather than fall below 0

 private:
  const config::StuffStorage& stuff;
  std::map<std::string, std::unique_ptr<Character>> characters;
  std::string selectedID;
};

}  // namespace model
