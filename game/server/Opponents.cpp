#include "game/server/Opponents.h"

#include <algorithm>
#include <utility>

#include "engine/core/Maths.h"
#include "engine/core/Random.h"
#include "game/config/CharactersStuff.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/ItemFactory.h"

namespace server {

using config::AttributeEnum;
using config::GearTypeEnum;
using online::CharacterType;

namespace {

// An opponent starts as a typical hero. Then its gear is changed, so that fights last longer: the opponent does less
// damage, and has more endurance.
//
// |            | Typical hero           | Opponent                                                     |
// |------------|------------------------|--------------------------------------------------------------|
// | Weapon     | new and sharp          | does as much damage as an older one that was never sharpened |
// | Other gear | sharp                  | half as sharp                                                |
// | Gems       | more at higher levels  | none                                                         |
// | Strength   | from the gear and gems | only what the typical hero has from gems                     |
// | Endurance  | from the gear and gems | (gear + a fifth of the strength) * two factors               |
//
// There are no gems because fights would get much harder or easier with each new one. The endurance for them is only a
// fifth, because fights would take too long otherwise.

// Gives the weapon the id of an older one and the lowest quality, because these two decide its damage. Its attributes,
// such as endurance, are still those of the new weapon.
void WeakenWeapon(model::SlotInfo& slot, const model::Wearer& wearer, int level, const model::ItemFactory& items) {
  constexpr int levelsOlder = 6;
  const int weaponLevel = std::max(1, level - levelsOlder);
  slot.Held()->ID = items.GetTier(wearer.Class, wearer.Sex, GearTypeEnum::Weapon, weaponLevel).ID;
  slot.Quality.SetValue(0);
}

// The endurance of the gear is multiplied by two factors. This one was found by simulation: typical heroes with 20
// stars win two of three fights at every level. It goes up and down, because some levels improve heroes more than
// others. From level 25 on, gems make opponents stronger as well.
float LevelFactor(int level) {
  constexpr std::pair<float, float> steps[] = {{13, 1.7f}, {14, 1.45f}, {15, 2.5f}, {24, 2.9f}, {26, 2.2f},
                                               {29, 1.3f}, {30, 1.1f},  {31, 1.4f}, {50, 1.8f}};
  const auto value = static_cast<float>(level);
  for (size_t next = 1; next < std::size(steps); ++next) {
    const auto& [fromLevel, from] = steps[next - 1];
    const auto& [toLevel, to] = steps[next];
    if (value <= toLevel) return engine::Lerp(from, to, engine::InverseLerp(fromLevel, toLevel, value));
  }
  return std::end(steps)[-1].second;
}

// The second factor makes up for differences between the classes. For example, a drow hits a dwarf first, because the
// dwarf has to come closer. So against a drow, a dwarf gets more endurance than another drow.
float ClassFactor(CharacterType hero, CharacterType opponent) {
  const bool isDrow = opponent == CharacterType::Drow;
  if (hero == CharacterType::Dwarf) return isDrow ? 0.95f : 1;
  return isDrow ? 0.55f : 1.15f;
}

float SumOfGemAttributes(const model::SlotInfo& slot) {
  float sum = 0;
  for (const model::Socket& socket : slot.Sockets) {
    const auto& gem = socket.SocketedStone.Value();
    if (!gem) continue;
    for (const model::Attribute& attribute : gem->Attributes) sum += attribute.Value;
  }
  return sum;
}

// Turns a slot of a typical hero into one of an opponent.
online::SlotDto ToDto(const model::SlotInfo& slot, float enduranceFactor) {
  online::SlotDto slotDto{.Quality = slot.Quality / 2, .SlotType = slot.SlotType};
  const auto& gear = slot.Held();
  if (!gear) return slotDto;  // only below level 9
  slotDto.Gear = {.Id = gear->ID};

  const float strength = SumOfGemAttributes(slot);
  float endurance = strength / 5;
  for (const auto& [type, value] : gear->Attributes) {
    if (type == AttributeEnum::Endurance) {
      endurance += value;
    } else if (type != AttributeEnum::Strength) {
      slotDto.Gear->Attributes.push_back({type, value});
    }
  }
  slotDto.Gear->Attributes.push_back({AttributeEnum::Strength, strength});
  slotDto.Gear->Attributes.push_back({AttributeEnum::Endurance, enduranceFactor * endurance});
  return slotDto;
}

// Each star above 20 adds 0.8 % to the opponent's endurance, and each one below takes 0.8 % away.
//
// An opponent has endurance from its gear and from its level. Messages only contain that of the gear. So each piece of
// gear also gets the change for a part of the level's endurance. For example, 30 stars add 8 %. If a piece has 100, and
// its part of the level's endurance is 20, it gets 8 % of 120.
void ApplyStars(std::vector<online::SlotDto>& slots, int stars, float enduranceOfLevel) {
  constexpr int typicalStars = 20;
  constexpr float perStar = 0.008f;
  const float change = perStar * static_cast<float>(stars - typicalStars);
  const float partOfLevel = enduranceOfLevel / static_cast<float>(slots.size());
  for (online::SlotDto& slot : slots) {
    if (!slot.Gear) continue;
    for (auto& [type, value] : slot.Gear->Attributes) {
      if (type == AttributeEnum::Endurance) value += change * (value + partOfLevel);
    }
  }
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
  const float enduranceFactor = LevelFactor(level) * ClassFactor(challenger.Type, type);
  for (const auto& [slotType, slot] : equipment.Cells()) opponent.Slots.push_back(ToDto(slot, enduranceFactor));
  ApplyStars(opponent.Slots, challenger.Stars,
             stuff.AttributesBaseValues.At(wearer.Class).At(level).At(AttributeEnum::Endurance));

  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
