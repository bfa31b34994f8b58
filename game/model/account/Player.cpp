#include "game/model/account/Player.h"

#include <stdexcept>

namespace model {

Character& Player::AddCharacter(const std::string& id, const std::string& name,
                                const std::vector<std::string>& startingSkills) {
  if (characters.contains(id)) throw std::invalid_argument("There is a hero " + id + " already");
  auto hero = std::make_unique<Character>(stuff, id, name, startingSkills);
  return *characters.emplace(id, std::move(hero)).first->second;
}

void Player::SelectCharacter(const std::string& id) {
  if (!characters.contains(id)) throw std::invalid_argument("No characters with id " + id);
  selectedID = id;
  OnCharacterSelected.Raise();
}

Character& Player::GetSelectedCharacter() const {
  if (characters.empty()) throw std::logic_error("Player has no characters to access");
  if (!IsCharacterSelected()) throw std::logic_error("No character selected");
  return *characters.at(selectedID);
}

void Player::ChangeHard(int value) {
  if (Hard + value < 0) throw std::out_of_range("Negative Hard");
  Hard.SetValue(Hard + value);
}

}  // namespace model
