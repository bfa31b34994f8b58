#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/config/PlayerClass.h"
#include "game/foundation/ModelItem.h"
#include "game/model/account/Skill.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/InventoryInfo.h"

namespace config {
class StuffStorage;
}

namespace model {

// One hero of the player: who he is, how far he has come, what he has learned and wears. His level follows from his
// experience, which never falls; each level brings a skill point.
class Character {
 public:
  Character(const config::StuffStorage& stuff, std::string id, std::string name,
            const std::vector<std::string>& startingSkills);

  const std::string Id;  // of his class and sex in the tables
  const std::string Name;
  const config::PlayerClass Class;
  const config::PlayerSex Sex;

  const std::string& CompanionID() const { return companionID; }  // empty for none
  bool HasCompanion() const { return !companionID.empty(); }
  void SetCompanionID(std::string id);
  engine::Event<> OnCompanionIDChanged;

  // Gold
  foundation::ModelPInt Soft;
  void ChangeSoft(int value);  // throws rather than fall below 0

  // Experience
  foundation::ModelPInt Experience, SkillPoints;
  int Level() const;
  void AddExperience(int value) { SetExperience(Experience + value); }
  void SetExperience(int value);
  void SetExperienceSilent(int value) { Experience.SetValue(value); }  // as it was saved: nothing follows from it
  engine::Event<> OnLevelChanged;

  int CurrentScrolls = 0;  // gathered in this run, to open the boss's portal

  // Skills: three of those he has learned have a button in the run.
  std::vector<std::shared_ptr<Skill>> Skills;
  std::array<foundation::ModelItem<std::shared_ptr<Skill>>, 3> EquipSkills;
  void EquipSkill(const std::string& id, int index);  // an empty id frees the button

  EquipmentInfo Equipment;
  InventoryInfo Resources, Consumables;
  GearInventoryInfo Inventory;

 private:
  const config::StuffStorage& stuff;
  std::string companionID;
};

}  // namespace model
