#include "game/model/account/TypicalHero.h"

#include <algorithm>

#include "game/config/SkillDefinitions.h"
#include "game/config/TableLookups.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemFactory.h"

namespace model {

using config::AttributeEnum;
using config::GearTypeEnum;
using config::RarityEnum;

namespace {

// A new hero replaces their starting gear piece by piece, one at each level. Later, they can afford one unique piece
// more at each level. The first attributes are chosen so that the whole set raises all attributes about equally.
constexpr struct Piece {
  GearTypeEnum slot;
  int rareFromLevel;
  int uniqueFromLevel;
  AttributeEnum firstAttribute;
} pieces[] = {
    {GearTypeEnum::Weapon, 2, 14, AttributeEnum::Strength},
    {GearTypeEnum::BodyArmor, 3, 15, AttributeEnum::Dexterity},
    {GearTypeEnum::Helmet, 4, 16, AttributeEnum::Endurance},
    {GearTypeEnum::Pants, 5, 17, AttributeEnum::Intelligence},
    {GearTypeEnum::Offhand, 6, 18, AttributeEnum::Dexterity},
    {GearTypeEnum::Armguard, 7, 19, AttributeEnum::Strength},
    {GearTypeEnum::Ring, 8, 20, AttributeEnum::Intelligence},
    {GearTypeEnum::Amulet, 9, 21, AttributeEnum::Endurance},
};

// The higher the rarity, the more attributes: the first one of the piece, and those that follow it in this order.
std::vector<Attribute> AttributesOf(const Piece& piece, RarityEnum rarity, int level, const config::Tables& tables) {
  using enum AttributeEnum;
  std::array order{Strength, Endurance, Dexterity, Intelligence};
  std::ranges::rotate(order, std::ranges::find(order, piece.firstAttribute));

  const config::TableLookups lookups(tables);
  const auto points = static_cast<float>(lookups.GetAttributeBaseValue(piece.slot, level));
  const auto count = static_cast<size_t>(lookups.GetAttributesCount(rarity));
  std::vector<Attribute> attributes;
  for (size_t i = 0; i < count; ++i) attributes.push_back({order.at(i), points});
  return attributes;
}

// How often a hero of this level can sharpen a slot.
int HighestSharpness(int level, const config::Tables& tables) {
  int sharpness = 0;
  while (sharpness < tables.sharpening.MaxSharpness() && tables.sharpening.IsRequiredLevel(level, sharpness + 1))
    ++sharpness;
  return sharpness;
}

// Fills all sockets that are open at this level. There are equally many gems of each colour, because that makes
// heroes strongest.
void FillSockets(Equipment& equipment, int level, const config::Tables& tables) {
  using enum Gem::GemTypeEnum;
  constexpr Gem::GemTypeEnum types[] = {Strength, Vitality, Dexterity, Intelligence};
  const int firstSocketLevel = equipment.At(GearTypeEnum::Weapon).sockets[0].levelUnlock;  // the weapon's open first
  int filled = 0;
  for (auto [name, slot] : engine::Members<GearTypeEnum>()) {
    for (Socket& socket : equipment.At(slot).sockets) {
      if (socket.levelUnlock > level) continue;

      // Each gem is upgraded every six levels, but not all at the same level: of three pairs of gems, the second is two
      // levels ahead of the first, and the third is four levels ahead.
      constexpr int firstGemLevel = 4, levelsPerUpgrade = 6;
      const int pair = filled / 2;
      const int levelsAhead = pair % 3 * 2;
      const int upgrades = (level + levelsAhead - firstSocketLevel) / levelsPerUpgrade;

      socket.Unlock();
      socket.socketedStone.SetValue(
          ItemFactory(tables).GetGem(types[filled % std::size(types)], firstGemLevel + upgrades));
      ++filled;
    }
  }
}

}  // namespace

std::vector<std::string> TypicalSkills(config::PlayerClass hero, const config::Tables& tables) {
  std::vector<const config::PlayerSkillGroup*> skills;
  for (const auto& [id, skill] : tables.playerAttacks.skillGroups) {
    if (skill.PlayerClass == hero) skills.push_back(&skill);
  }
  std::ranges::stable_sort(skills, {}, &config::PlayerSkillGroup::UnlockLevel);
  constexpr size_t skillButtons = 3;
  skills.resize(std::min(skills.size(), skillButtons));
  std::vector<std::string> ids;
  for (const config::PlayerSkillGroup* skill : skills) ids.push_back(skill->GroupID());
  return ids;
}

int HighestSkillLevel(const std::string& skill, int heroLevel, const config::Tables& tables) {
  int highest = 1;
  for (const auto& [level, row] : tables.playerAttacks.GetSkillGroup(skill).levels) {
    if (row.unlockLevel <= heroLevel) highest = std::max(highest, level);
  }
  return highest;
}

void ReplaceSkills(Hero& hero, const std::vector<std::string>& ids, int level, const config::Tables& tables) {
  hero.UnequipAllSkills();
  hero.skills.clear();
  for (size_t i = 0; i < ids.size(); ++i) {
    hero.skills.push_back(std::make_shared<Skill>(ids[i], HighestSkillLevel(ids[i], level, tables)));
    hero.EquipSkill(ids[i], static_cast<int>(i));
  }
}

void EquipTypicalGear(Equipment& equipment, Wearer wearer, int level, const config::Tables& tables) {
  const ItemFactory items(tables);
  for (const Piece& piece : pieces) {
    if (level < piece.rareFromLevel) continue;
    const RarityEnum rarity = level < piece.uniqueFromLevel ? RarityEnum::Rare : RarityEnum::Unique;
    equipment.PutOn(items.GetGear(piece.slot, rarity, level, wearer, AttributesOf(piece, rarity, level, tables)));
    equipment.At(piece.slot).sharpness.SetValue(HighestSharpness(level, tables));
  }
  FillSockets(equipment, level, tables);
}

void MakeTypicalHero(Hero& hero, int level, const config::Tables& tables) {
  hero.OverrideExperience(static_cast<int>(tables.levelingExperience.At(tables.levels.Clamp(level))));
  EquipTypicalGear(hero.equipment, {hero.playerClass, hero.sex}, level, tables);
  ReplaceSkills(hero, TypicalSkills(hero.playerClass, tables), level, tables);
}

}  // namespace model
