#include "game/server/Opponents.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/config/CharactersStuff.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/ItemFactory.h"
#include "game/server/OpponentEndurance.h"

namespace server {

using config::AttributeEnum;
using config::GearTypeEnum;
using online::CharacterType;

namespace {

// An opponent starts as a typical hero. Then its gear is changed, so that fights last longer: the opponent does less
// damage, and has more endurance.

// A weapon's own damage depends on its id and its sharpness (`Quality`). So the opponent's weapon gets the id of one
// for a lower level, and isn't sharp at all. Its attributes are treated like those of all other gear: see ToDto.
void WeakenWeapon(model::SlotInfo& slot, const model::Wearer& wearer, int level, const model::ItemFactory& items) {
  constexpr int levelsLower = 6;
  const int weaponLevel = std::max(1, level - levelsLower);
  slot.Held()->ID = items.GetTier(wearer.Class, wearer.Sex, GearTypeEnum::Weapon, weaponLevel).ID;
  slot.Quality.SetValue(0);
}

// The sum of what the gems in this slot give, no matter whether that is strength or endurance.
float ValueOfGems(const model::SlotInfo& slot) {
  float sum = 0;
  for (const model::Socket& socket : slot.Sockets) {
    const auto& gem = socket.SocketedStone.Value();
    if (!gem) continue;
    for (const model::Attribute& attribute : gem->Attributes) sum += attribute.Value;
  }
  return sum;
}

// Turns a slot of a typical hero into one of an opponent, which is half as sharp and has no gems. A gem gives either
// strength or endurance, so each new one would make fights suddenly harder or longer. Instead, the gear gets some of
// both for each gem. Example:
//
// |           | Typical hero              | Opponent                                               |
// |-----------|---------------------------|--------------------------------------------------------|
// | Gems      | 20 strength, 10 endurance | none, but their value of 30 is used below              |
// | Strength  | 90                        | 30: only the value of the gems, so it does less damage |
// | Endurance | 50                        | 50 + 30 / 5 = 56, which is then adjusted               |
online::SlotDto ToDto(const model::SlotInfo& slot, float enduranceOfLevel, const Matchup& matchup) {
  online::SlotDto slotDto{.Quality = slot.Quality / 2, .SlotType = slot.SlotType};
  const auto& gear = slot.Held();
  if (!gear) return slotDto;  // only below level 9
  slotDto.Gear = {.Id = gear->ID};

  const float strength = ValueOfGems(slot);
  float endurance = strength / 5;
  for (const auto& [type, value] : gear->Attributes) {
    if (type == AttributeEnum::Endurance) {
      endurance += value;
    } else if (type != AttributeEnum::Strength) {
      slotDto.Gear->Attributes.push_back({type, value});
    }
  }
  slotDto.Gear->Attributes.push_back({AttributeEnum::Strength, strength});
  slotDto.Gear->Attributes.push_back({AttributeEnum::Endurance, AdjustEndurance(endurance, enduranceOfLevel, matchup)});
  return slotDto;
}

}  // namespace

online::ArenaBotDto MakeOpponent(const config::StuffTables& stuff, const Challenger& challenger, CharacterType type,
                                 int seed) {
  engine::Random random(seed);
  const int level = std::max(1, stuff.Levels.Clamp(challenger.Level));
  const config::CharactersStuff heroes(stuff);
  const model::Wearer wearer{heroes.GetPlayerClass(online::ToId(type)), heroes.GetPlayerGender(online::ToId(type))};
  const model::ItemFactory items(stuff);

  model::EquipmentInfo equipment(stuff);
  for (const auto& gear : items.GetStartGears(wearer)) equipment.PutOn(gear);
  model::EquipTypicalGear(equipment, wearer, level, stuff);
  WeakenWeapon(equipment.At(GearTypeEnum::Weapon), wearer, level, items);

  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = type, .Level = level};
  const Matchup matchup{.Hero = challenger.Type, .Opponent = type, .Level = level, .Stars = challenger.Stars};
  const auto& slots = equipment.Cells();
  const float enduranceOfLevel = stuff.AttributesBaseValues.At(wearer.Class).At(level).At(AttributeEnum::Endurance);
  const float partOfEachSlot = enduranceOfLevel / static_cast<float>(slots.size());
  for (const auto& [slotType, slot] : slots) opponent.Slots.push_back(ToDto(slot, partOfEachSlot, matchup));

  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
