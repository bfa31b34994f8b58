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

constexpr int typicalStars = 20;

// Found by simulation, so that typical heroes with 20 stars win two of three fights at every level. From level 25 on,
// gems make opponents stronger as well, so less is enough. Levels in between are interpolated.
float LevelFactor(float level) {
  constexpr std::pair<float, float> steps[] = {{13, 1.7f}, {14, 1.45f}, {15, 2.5f}, {24, 2.9f}, {26, 2.2f},
                                               {29, 1.3f}, {30, 1.1f},  {31, 1.4f}, {50, 1.8f}};
  for (size_t next = 1; next < std::size(steps); ++next) {
    const auto& [fromLevel, from] = steps[next - 1];
    const auto& [toLevel, to] = steps[next];
    if (level <= toLevel) return engine::Lerp(from, to, engine::InverseLerp(fromLevel, toLevel, level));
  }
  return std::end(steps)[-1].second;
}

// Makes up for differences between the classes. A ranged fighter hits first, because the other one has to come closer.
float ClassFactor(CharacterType hero, CharacterType opponent) {
  const bool isDrow = opponent == CharacterType::Drow;
  if (hero == CharacterType::Dwarf) return isDrow ? 0.95f : 1;
  return isDrow ? 0.55f : 1.15f;
}

// A multiplier for the endurance of the opponent's gear if the challenger has the typical number of stars.
float Toughness(const Challenger& challenger, CharacterType opponent) {
  return LevelFactor(static_cast<float>(challenger.Level)) * ClassFactor(challenger.Type, opponent);
}

float GemAttributes(const model::SlotInfo& slot) {
  float sum = 0;
  for (const model::Socket& socket : slot.Sockets) {
    const auto& gem = socket.SocketedStone.Value();
    if (!gem) continue;
    for (const model::Attribute& attribute : gem->Attributes) sum += attribute.Value;
  }
  return sum;
}

// Opponents deal less damage than a typical hero: their gear has no strength of its own, and their slots are only half
// as sharp. They have no gems either, because fights would get much harder or easier with each new one. Instead, their
// gear gets all attributes of the hero's gems as strength, and a fifth of that as endurance, which keeps fights short.
online::SlotDto ToDto(const model::SlotInfo& slot, float toughness) {
  online::SlotDto slotDto{.Quality = slot.Quality / 2, .SlotType = slot.SlotType};
  const auto& gear = slot.Held();
  if (!gear) return slotDto;

  const float strength = GemAttributes(slot);
  float endurance = strength / 5;
  slotDto.Gear = {.Id = gear->ID};
  for (const auto& [type, value] : gear->Attributes) {
    if (type == AttributeEnum::Endurance) {
      endurance += value;
    } else if (type != AttributeEnum::Strength) {
      slotDto.Gear->Attributes.push_back({type, value});
    }
  }
  slotDto.Gear->Attributes.push_back({AttributeEnum::Strength, strength});
  slotDto.Gear->Attributes.push_back({AttributeEnum::Endurance, toughness * endurance});
  return slotDto;
}

// Each star makes opponents a little tougher. This applies to their total endurance, because at low levels, most of it
// doesn't come from gear.
void ApplyStars(std::vector<online::SlotDto>& slots, int stars, float enduranceWithoutGear) {
  constexpr float perStar = 0.008f;
  const float change = perStar * static_cast<float>(stars - typicalStars);
  const float withoutGear = enduranceWithoutGear / static_cast<float>(slots.size());  // the share of each slot
  for (online::SlotDto& slot : slots) {
    if (!slot.Gear) continue;  // only below level 9
    for (auto& [type, value] : slot.Gear->Attributes) {
      if (type == AttributeEnum::Endurance) value += change * (value + withoutGear);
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

  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = type, .Level = level};
  for (const auto& [slotType, slot] : equipment.Cells()) {
    online::SlotDto& dto = opponent.Slots.emplace_back(ToDto(slot, Toughness(challenger, type)));
    if (slotType != GearTypeEnum::Weapon) continue;
    dto.Quality = 0;
    constexpr int weaponLevelGap = 6;  // an older weapon, which does less damage
    const int weaponLevel = std::max(1, level - weaponLevelGap);
    dto.Gear->Id = items.GetTier(wearer.Class, wearer.Sex, slotType, weaponLevel).ID;
  }
  ApplyStars(opponent.Slots, challenger.Stars,
             stuff.AttributesBaseValues.At(wearer.Class).At(level).At(AttributeEnum::Endurance));
  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
