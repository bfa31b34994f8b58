#include "game/server/Opponents.h"

#include <algorithm>
#include <utility>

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

// Makes up for differences between the classes. A ranged fighter hits first, because the other one has to come closer.
float Advantage(CharacterType hero, CharacterType opponent) {
  const bool isDrow = opponent == CharacterType::Drow;
  if (hero == CharacterType::Dwarf) return isDrow ? -0.5f : -0.35f;
  return isDrow ? -1.7f : 1.45f;
}

// Subtracted from the toughness, so that a typical hero wins two of three fights. Found by simulation.
float Weakness(int level) {
  constexpr std::pair<int, float> steps[] = {{13, 0.4f},  {14, 1},    {15, 0},    {16, 0.5f}, {17, 0},
                                             {21, -0.2f}, {25, 1.4f}, {26, 1.1f}, {29, 2.6f}, {31, 1.5f}};
  float weakness = 0;
  for (const auto& [from, value] : steps) {
    if (level >= from) weakness = value;
  }
  return weakness;
}

// A multiplier for the endurance of the opponent's gear, relative to a typical hero. It is lower at low levels, where
// challengers lack good gear.
float Toughness(const Challenger& challenger, CharacterType opponent) {
  constexpr float base = 2, baseLevel = 26, levelsPerPoint = 20, starsPerPoint = 20;
  const float level = (static_cast<float>(challenger.Level) - baseLevel) / levelsPerPoint;
  const float stars = static_cast<float>(challenger.Stars) / starsPerPoint;
  return std::max(0.0f, base + stars + level + Advantage(challenger.Type, opponent) - Weakness(challenger.Level));
}

// The gear of opponents has no strength, and their slots are only half as sharp, so they deal less damage than a
// typical hero. To keep fights short, their gems give more strength and less vitality.
online::SlotDto ToDto(const model::SlotInfo& slot, float toughness) {
  online::SlotDto slotDto{.Quality = slot.Quality / 2, .SlotType = slot.SlotType};
  for (const model::Socket& socket : slot.Sockets) {
    auto& gemDto = slotDto.Gems.emplace_back();
    if (const auto& gem = socket.SocketedStone.Value()) {
      const int extraLevel = gem->GemType == model::Gem::GemTypeEnum::Strength ? 1 : -1;
      gemDto = {static_cast<int>(gem->GemType), gem->Level() + extraLevel};
    }
  }
  const auto& gear = slot.Held();
  if (!gear) return slotDto;
  slotDto.Gear = {.Id = gear->ID};
  for (const auto& [type, value] : gear->Attributes) {
    if (type == AttributeEnum::Strength) continue;
    slotDto.Gear->Attributes.push_back({type, type == AttributeEnum::Endurance ? toughness * value : value});
  }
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
  for (const auto& gear : items.GetStartGears(wearer)) equipment.CramItemViolently(gear);
  model::EquipTypicalGear(equipment, wearer, level, stuff);

  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = type, .Level = level};
  for (const auto& [slotType, slot] : equipment.Cells()) {
    online::SlotDto& dto = opponent.Slots.emplace_back(ToDto(slot, Toughness(challenger, type)));
    if (slotType != GearTypeEnum::Weapon) continue;
    dto.Quality = 0;
    constexpr int weaponLevelGap = 6;  // an older weapon, which does less damage
    const int weaponLevel = std::max(1, level - weaponLevelGap);
    dto.Gear->Id = items.GetTier(wearer.Class, wearer.Sex, slotType, weaponLevel).ID;
  }
  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
