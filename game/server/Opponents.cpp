#include "game/server/Opponents.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/config/HeroLookups.h"
#include "game/config/ItemRecords.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"
#include "game/server/FairFight.h"

namespace server {

using config::AttributeEnum;
using config::GearTypeEnum;

namespace {

// Turns a slot of a typical hero into one of an opponent. It is only half as sharp and has neither strength nor
// endurance, because `MakeFair` adds as much of them as the opponent needs.
online::SlotDto MakeSlot(const model::GearSlot& typical) {
  online::SlotDto slot{.Quality = typical.sharpness / 2, .SlotType = typical.slotType};
  const auto& gear = typical.Held();
  if (!gear) return slot;  // only below level 9

  slot.Gear = {.Id = gear->id};
  for (const auto& [type, value] : gear->attributes)
    if (type != AttributeEnum::Endurance && type != AttributeEnum::Strength)
      slot.Gear->Attributes.push_back({type, value});
  return slot;
}

// Besides its attributes, a weapon has damage of its own. This depends on its id and on how sharp it is. So the
// opponent has a blunt weapon with the id of one for a lower level. Otherwise, many would be too strong even without
// any strength.
void WeakenWeapon(online::SlotDto& slot, const model::Wearer& wearer, int level, const model::ItemFactory& items) {
  constexpr int levelsLower = 6;
  const int weaponLevel = std::max(1, level - levelsLower);
  slot.Gear->Id = items.FindGear(GearTypeEnum::Weapon, weaponLevel, wearer).Id;
  slot.Quality = 0;
}

}  // namespace

online::ArenaBotDto MakeOpponent(const config::Tables& tables, Matchup matchup, int seed) {
  matchup.level = std::max(1, tables.levels.Clamp(matchup.level));
  const int level = matchup.level;
  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = matchup.opponent, .Level = level};

  const config::HeroLookups heroes(tables);
  const std::string heroId = online::ToId(matchup.opponent);
  const model::Wearer wearer{heroes.GetPlayerClass(heroId), heroes.GetPlayerGender(heroId)};
  const model::ItemFactory items(tables);
  model::Equipment typicalGear(tables);
  for (const auto& gear : items.GetStartGear(wearer)) typicalGear.PutOn(gear);
  model::EquipTypicalGear(typicalGear, wearer, level, tables);

  for (const auto& [slotType, typical] : typicalGear.Cells()) {
    online::SlotDto& slot = opponent.Slots.emplace_back(MakeSlot(typical));
    if (slotType == GearTypeEnum::Weapon) WeakenWeapon(slot, wearer, level, items);
  }
  // Two or three lower than a hero can have. Otherwise, many opponents would be too strong even without any strength.
  const int skillLevel = std::max(1, (level - 3) / 2);
  engine::Random random(seed);
  for (const std::string& skill : tables.playerAttacks.GetArenaOpponentSkillIDs(wearer.playerClass, level, random))
    opponent.Skills.push_back({skill, std::min(tables.playerAttacks.GetSkillMaxLevel(skill), skillLevel)});

  MakeFair(opponent, matchup, tables);
  return opponent;
}

}  // namespace server
