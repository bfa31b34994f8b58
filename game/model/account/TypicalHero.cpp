#include "game/model/account/TypicalHero.h"

#include <algorithm>

#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"
#include "game/model/items/ItemFactory.h"

namespace model {

namespace {

int HighestUnlockedQuality(int level, const config::StuffTables& stuff) {
  int quality = 0;
  while (quality < stuff.Qualities.MaxQualityLevel() && stuff.Qualities.IsRequiredLevel(level, quality + 1)) ++quality;
  return quality;
}

int HighestUnlockedLevel(const config::PlayerSkillGroup& skill, int heroLevel) {
  int highest = 1;
  for (const auto& [level, row] : skill.Skills) {
    if (row.UnlockLevel <= heroLevel) highest = std::max(highest, level);
  }
  return highest;
}

// The first three skills to unlock, whatever the hero's level, upgraded as far as that level allows.
void LearnSkills(Character& hero, int level, const config::StuffTables& stuff) {
  std::vector<const config::PlayerSkillGroup*> skills;
  for (const auto& [id, skill] : stuff.PlayerAttacks.SkillGroups) {
    if (skill.PlayerClass == hero.Class) skills.push_back(&skill);
  }
  std::ranges::stable_sort(skills, {}, &config::PlayerSkillGroup::UnlockLevel);
  skills.resize(std::min(skills.size(), hero.EquipSkills.size()));

  hero.Skills.clear();
  for (size_t i = 0; i < skills.size(); ++i) {
    hero.Skills.push_back(std::make_shared<Skill>(skills[i]->GroupID(), HighestUnlockedLevel(*skills[i], level)));
    hero.EquipSkill(skills[i]->GroupID(), static_cast<int>(i));
  }
}

// Half of the gems give damage, the other half life. Every six levels, a hero can afford a better gem in each socket,
// one pair of sockets after the other.
void FillSockets(EquipmentInfo& equipment, int level, const config::StuffTables& stuff) {
  constexpr int firstSocketLevel = 25, firstGemLevel = 3, levelsPerUpgrade = 6;
  Gem::GemTypeEnum type = Gem::GemTypeEnum::Strength, next = Gem::GemTypeEnum::Vitality;
  int filled = 0;
  for (const auto& [slotType, slot] : equipment.Cells()) {
    for (Socket& socket : equipment.At(slotType).Sockets) {
      if (socket.LevelUnlock > level) continue;
      const int headStart = filled++ / 2 * 2 % levelsPerUpgrade;
      socket.Unlock();
      socket.SocketedStone.SetValue(
          ItemFactory(stuff).GetGem(type, firstGemLevel + (level - firstSocketLevel + headStart) / levelsPerUpgrade));
      std::swap(type, next);
    }
  }
}

// Most useful first.
constexpr config::GearTypeEnum slots[] = {config::GearTypeEnum::Weapon,  config::GearTypeEnum::BodyArmor,
                                          config::GearTypeEnum::Helmet,  config::GearTypeEnum::Pants,
                                          config::GearTypeEnum::Offhand, config::GearTypeEnum::Armguard,
                                          config::GearTypeEnum::Ring,    config::GearTypeEnum::Amulet};

// From level 14 on, a hero can afford one more unique piece per level.
config::RarityEnum RarityOf(size_t slot, int level) {
  constexpr int firstLevel = 14;
  return level >= firstLevel + static_cast<int>(slot) ? config::RarityEnum::Unique : config::RarityEnum::Rare;
}

// Rotates the attributes, so that the whole set raises all of them about equally.
std::vector<Attribute> AttributesOf(size_t slot, int level, const config::StuffTables& stuff) {
  using enum config::AttributeEnum;
  static constexpr std::array order{Strength, Endurance, Dexterity, Intelligence};
  const config::StuffManager manager(stuff);
  const auto points = static_cast<float>(manager.GetAttributeBaseValue(slots[slot], level));
  const auto count = static_cast<size_t>(manager.GetAttributesCount(RarityOf(slot, level)));
  std::vector<Attribute> attributes;
  for (size_t i = 0; i < count; ++i) attributes.push_back({order[(2 * slot + slot / 2 + i) % order.size()], points});
  return attributes;
}

}  // namespace

// A new hero finds one piece per level. The other slots keep the starting gear.
void EquipTypicalGear(EquipmentInfo& equipment, Wearer wearer, int level, const config::StuffTables& stuff) {
  const ItemFactory items(stuff);
  const size_t found = std::min(std::size(slots), static_cast<size_t>(level - 1));
  for (size_t i = 0; i < found; ++i) {
    equipment.CramItemViolently(
        items.GetGear(slots[i], RarityOf(i, level), level, wearer, AttributesOf(i, level, stuff)));
    equipment.At(slots[i]).Quality.SetValue(HighestUnlockedQuality(level, stuff));
  }
  FillSockets(equipment, level, stuff);
}

void MakeTypicalHero(Character& hero, int level, const config::StuffTables& stuff) {
  hero.Experience.SetValue(static_cast<int>(stuff.LevelingExperience.At(level)));
  EquipTypicalGear(hero.Equipment, {hero.Class, hero.Sex}, level, stuff);
  LearnSkills(hero, level, stuff);
}

}  // namespace model
