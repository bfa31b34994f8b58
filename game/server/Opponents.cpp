#include "game/server/Opponents.h"

#include <algorithm>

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

// How long an opponent lasts depends on the endurance of their gear. That of typical gear is multiplied by a factor,
// which is a sum of several parts. The first two make opponents tougher as the challenger gets better. The other two
// make all fights similarly hard. They were found by simulating fights.

float PartForStars(int stars) {
  constexpr float starsPerPoint = 20;
  return static_cast<float>(stars) / starsPerPoint;
}

// Negative at low levels, where challengers lack good gear.
float PartForLevel(int level) {
  constexpr float neutralLevel = 26, levelsPerPoint = 20;
  return (static_cast<float>(level) - neutralLevel) / levelsPerPoint;
}

// A ranged fighter, the drow, hits first, because the other one has to come closer.
float CorrectionForClasses(CharacterType challenger, CharacterType opponent) {
  const bool isDrow = opponent == CharacterType::Drow;
  if (challenger == CharacterType::Dwarf) return isDrow ? -0.5f : -0.35f;
  return isDrow ? -1.7f : 1.45f;
}

float CorrectionForLevel(int level) {
  struct Step {
    int firstLevel;
    float correction;
  };
  constexpr Step steps[] = {{13, -0.4f}, {14, -1},    {15, 0},     {16, -0.5f}, {17, 0},
                            {21, 0.2f},  {25, -1.4f}, {26, -1.1f}, {29, -2.6f}, {31, -1.5f}};
  float correction = 0;
  for (const Step& step : steps) {
    if (level >= step.firstLevel) correction = step.correction;
  }
  return correction;
}

float EnduranceFactor(const Challenger& challenger, CharacterType opponent) {
  constexpr float base = 2;
  const float factor = base + PartForStars(challenger.Stars) + PartForLevel(challenger.Level) +
                       CorrectionForClasses(challenger.Type, opponent) + CorrectionForLevel(challenger.Level);
  return std::max(0.0f, factor);
}

// Opponents deal less damage than a typical hero, because their gear is only half as sharp and gives no strength.
online::SlotDto ToDto(const model::SlotInfo& slot, float enduranceFactor) {
  online::SlotDto slotDto{.Quality = slot.Quality / 2, .SlotType = slot.SlotType};

  // Gems of strength are a level higher than typical ones, and all others a level lower. This shortens the fights.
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
    slotDto.Gear->Attributes.push_back({type, type == AttributeEnum::Endurance ? enduranceFactor * value : value});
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
  for (const auto& gear : items.GetStartGears(wearer)) equipment.PutOn(gear);
  model::EquipTypicalGear(equipment, wearer, level, stuff);

  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = type, .Level = level};
  for (const auto& [slotType, slot] : equipment.Cells()) {
    online::SlotDto& dto = opponent.Slots.emplace_back(ToDto(slot, EnduranceFactor(challenger, type)));
    if (slotType != GearTypeEnum::Weapon) continue;

    // To reduce the damage further, the weapon is a blunt one for an earlier level. It keeps its attributes.
    constexpr int levelsBehind = 6;
    const int weaponLevel = std::max(1, level - levelsBehind);
    dto.Gear->Id = items.GetTier(wearer.Class, wearer.Sex, slotType, weaponLevel).ID;
    dto.Quality = 0;
  }
  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
