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

// An opponent wears the gear of a typical hero, but deals less damage, and has more endurance, so that it lasts longer.
// How much longer depends on three things: the level, the classes of both heroes, and the stars of the challenger.

// The endurance of the opponent's gear is multiplied by this. Found by simulation, so that typical heroes with 20 stars
// win two of three fights at every level. Levels in between are interpolated. The factor goes up and down, because some
// levels improve heroes more than others. From level 25 on, gems make opponents stronger as well.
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

// Another factor for the same endurance. It makes up for differences between the classes. For example, a drow fights
// from a distance and hits first, because a dwarf has to come closer.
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
  const int halfAsSharp = slot.Quality / 2;
  online::SlotDto slotDto{.Quality = halfAsSharp, .SlotType = slot.SlotType};
  const auto& gear = slot.Held();
  if (!gear) return slotDto;  // only below level 9

  // Opponents have no gems, because fights would get much harder or easier with each new one. Instead, the gear gets
  // all their attributes as strength, and a fifth of that as endurance, which keeps fights short.
  const float gems = SumOfGemAttributes(slot);
  const float strength = gems;  // without the gear's own strength
  float endurance = gems / 5;

  slotDto.Gear = {.Id = gear->ID};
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
void ApplyStars(std::vector<online::SlotDto>& slots, int stars, float enduranceWithoutGear) {
  constexpr int typicalStars = 20;
  constexpr float perStar = 0.008f;
  const float change = perStar * static_cast<float>(stars - typicalStars);

  // At low levels, most endurance doesn't come from gear. It has to change as well, but only gear can have attributes
  // of its own. So each slot also gets its share of that change.
  const float withoutGear = enduranceWithoutGear / static_cast<float>(slots.size());
  for (online::SlotDto& slot : slots) {
    if (!slot.Gear) continue;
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

  // The weapon is older and blunt, so that it does less damage.
  constexpr int weaponLevelGap = 6;
  const int weaponLevel = std::max(1, level - weaponLevelGap);
  model::SlotInfo& weapon = equipment.At(GearTypeEnum::Weapon);
  weapon.Held()->ID = items.GetTier(wearer.Class, wearer.Sex, GearTypeEnum::Weapon, weaponLevel).ID;
  weapon.Quality.SetValue(0);

  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = type, .Level = level};
  const float enduranceFactor = LevelFactor(static_cast<float>(challenger.Level)) * ClassFactor(challenger.Type, type);
  for (const auto& [slotType, slot] : equipment.Cells()) opponent.Slots.push_back(ToDto(slot, enduranceFactor));
  ApplyStars(opponent.Slots, challenger.Stars,
             stuff.AttributesBaseValues.At(wearer.Class).At(level).At(AttributeEnum::Endurance));

  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
