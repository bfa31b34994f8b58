/*
 * Builds a hero with starting gear, tokens and skills, and guards the changes to his gold,
 * experience and skill buttons. Level is computed from the experience, so SetExperience compares
 * the levels before and after a change to hand out skill points. A skill on a button is linked in
 * both directions, by the button's pointer and the skill's EquippedIndex, and EquipSkill updates
 * both.
 */
#include "game/model/account/Character.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/StuffStorage.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/ItemFactory.h"

namespace model {

static constexpr int inventoryCapacity = 30;

Character::Character(const config::StuffStorage& stuff, std::string id, std::string name,
                     const std::vector<std::string>& startingSkills)
    : Id(std::move(id)),
      Name(std::move(name)),
      Class(stuff.Characters.GetPlayerClass(Id)),
      Sex(stuff.Characters.GetPlayerGender(Id)),
      Equipment(stuff),
      Resources(Item::TypeEnum::Resources, inventoryCapacity),
      Consumables(Item::TypeEnum::Consumables, 0),
      Inventory(inventoryCapacity,
                [this](const Gear& gear) { ChangeSoft(CraftStuff(this->stuff).GetSellPrice(gear)); }),
      stuff(stuff) {
  const ItemFactory items(stuff);
  for (const auto& gear : items.GetStartGears({Class, Sex})) Equipment.CramItemViolently(gear);
  for (const auto& token : items.GetStartConsumables()) Consumables.CramItemViolently(token);
  for (const std::string& skill : startingSkills) Skills.push_back(std::make_shared<Skill>(skill, 1));
  for (size_t i = 0; i < std::min(Skills.size(), EquipSkills.size()); ++i)
    EquipSkill(Skills[i]->Id, static_cast<int>(i));
}

void Character::SetCompanionID(std::string id) {
  companionID = std::move(id);
  OnCompanionIDChanged.Raise();
}

void Character::ChangeSoft(int value) {
  // The check comes first, so a refused price leaves the gold as it was.
  if (Soft + value < 0) throw std::out_of_range("Negative Soft");
  Soft.SetValue(Soft + value);
}

// Experience

int Character::Level() const {
  return stuff.Characters.GetPlayerLevel(static_cast<float>(Experience.Value()));
}

void Character::SetExperience(int value) {
  if (value < Experience) LOG_ERROR("Negative experience. Was {} new {}", Experience.Value(), value);
  const int before = Level();
  Experience.SetValue(std::max(value, Experience.Value()));
  // Several levels can be gained at once: going from level 2 to 5 brings three points and raises
  // the event once.
  const int gained = Level() - before;
  if (gained == 0) return;
  SkillPoints.SetValue(SkillPoints + gained);
  Equipment.CheckSocketsCanUnlock(Level());
  OnLevelChanged.Raise();
}

// Skills

void Character::EquipSkill(const std::string& id, int index) {
  auto& button = EquipSkills.at(static_cast<size_t>(index));
  if (button.Value()) {
    button.Value()->EquippedIndex = -1;
    button.SetValue(nullptr);
  }
  if (id.empty()) return;

  const auto skill = std::ranges::find(Skills, id, [](const auto& learned) { return learned->Id; });
  if (skill == Skills.end()) throw std::invalid_argument("The hero has not learned " + id);
  // A skill that sits on another button moves here, and its former button becomes free.
  if ((*skill)->IsEquipped()) EquipSkills.at(static_cast<size_t>((*skill)->EquippedIndex)).SetValue(nullptr);
  (*skill)->EquippedIndex = index;
  button.SetValue(*skill);
}

}  // namespace model
