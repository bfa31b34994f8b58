#include "game/model/account/TypicalHero.h"

#include <algorithm>

#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"
#include "game/model/items/ItemFactory.h"

namespace model {

using config::AttributeEnum;
using config::GearTypeEnum;
using config::RarityEnum;

namespace {

// How far a hero of this level can sharpen a slot.
int HighestUnlockedQuality(int level, const config::StuffTables& stuff) {
  int quality = 0;
  while (quality < stuff.Qualities.MaxQualityLevel() && stuff.Qualities.IsRequiredLevel(level, quality + 1)) ++quality;
  return quality;
}

int HighestUnlockedLevel(const config::PlayerSkillGroup& skill, int heroLevel) {
  int highest = 1;
  for (const auto& [level, row] : skill.Levels) {
    if (row.UnlockLevel <= heroLevel) highest = std::max(highest, level);
  }
  return highest;
}

// Fills the skill buttons with the skills that unlock first, even if the hero's level is too low for them. Upgrades
// them as far as this level allows.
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

// Half of the gems give damage, the other half life. Each gets better every six levels. Pairs of sockets take turns,
// two levels apart. The weapon's sockets open first.
void FillSockets(EquipmentInfo& equipment, int level, const config::StuffTables& stuff) {
  constexpr int firstGemLevel = 4, levelsPerUpgrade = 6;
  const int firstSocketLevel = equipment.At(GearTypeEnum::Weapon).Sockets[0].LevelUnlock;
  int filled = 0;
  for (auto [name, slot] : engine::Members<GearTypeEnum>()) {
    for (Socket& socket : equipment.At(slot).Sockets) {
      if (socket.LevelUnlock > level) continue;
      const auto type = filled % 2 == 0 ? Gem::GemTypeEnum::Strength : Gem::GemTypeEnum::Vitality;
      const int pair = filled / 2;
      const int headStart = 2 * pair % levelsPerUpgrade;
      const int upgrades = (level - firstSocketLevel + headStart) / levelsPerUpgrade;
      socket.Unlock();
      socket.SocketedStone.SetValue(ItemFactory(stuff).GetGem(type, firstGemLevel + upgrades));
      ++filled;
    }
  }
}

// In the order in which a new hero finds them, one per level. The other slots keep the starting gear. The attributes
// are spread so that the whole set raises all of them about equally.
constexpr struct Piece {
  GearTypeEnum slot;
  AttributeEnum firstAttribute;
} pieces[] = {
    {GearTypeEnum::Weapon, AttributeEnum::Strength},   {GearTypeEnum::BodyArmor, AttributeEnum::Dexterity},
    {GearTypeEnum::Helmet, AttributeEnum::Endurance},  {GearTypeEnum::Pants, AttributeEnum::Intelligence},
    {GearTypeEnum::Offhand, AttributeEnum::Dexterity}, {GearTypeEnum::Armguard, AttributeEnum::Strength},
    {GearTypeEnum::Ring, AttributeEnum::Intelligence}, {GearTypeEnum::Amulet, AttributeEnum::Endurance},
};

// From level 14 on, a hero can afford one more unique piece per level.
RarityEnum RarityOf(size_t piece, int level) {
  constexpr int firstLevel = 14;
  return level >= firstLevel + static_cast<int>(piece) ? RarityEnum::Unique : RarityEnum::Rare;
}

std::vector<Attribute> AttributesOf(const Piece& piece, RarityEnum rarity, int level,
                                    const config::StuffTables& stuff) {
  using enum AttributeEnum;
  std::array order{Strength, Endurance, Dexterity, Intelligence};
  std::ranges::rotate(order, std::ranges::find(order, piece.firstAttribute));

  const config::StuffManager manager(stuff);
  const auto points = static_cast<float>(manager.GetAttributeBaseValue(piece.slot, level));
  const auto count = static_cast<size_t>(manager.GetAttributesCount(rarity));
  std::vector<Attribute> attributes;
  for (size_t i = 0; i < count; ++i) attributes.push_back({order.at(i), points});
  return attributes;
}

}  // namespace

void EquipTypicalGear(EquipmentInfo& equipment, Wearer wearer, int level, const config::StuffTables& stuff) {
  const ItemFactory items(stuff);
  const size_t found = std::min(std::size(pieces), static_cast<size_t>(level - 1));
  for (size_t i = 0; i < found; ++i) {
    const GearTypeEnum slot = pieces[i].slot;
    const RarityEnum rarity = RarityOf(i, level);
    equipment.PutOn(items.GetGear(slot, rarity, level, wearer, AttributesOf(pieces[i], rarity, level, stuff)));
    equipment.At(slot).Quality.SetValue(HighestUnlockedQuality(level, stuff));
  }
  FillSockets(equipment, level, stuff);
}

void MakeTypicalHero(Character& hero, int level, const config::StuffTables& stuff) {
  hero.Experience.SetValue(static_cast<int>(stuff.LevelingExperience.At(level)));
  EquipTypicalGear(hero.Equipment, {hero.Class, hero.Sex}, level, stuff);
  LearnSkills(hero, level, stuff);
}

}  // namespace model
