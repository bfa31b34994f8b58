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

namespace {

// The sum of all strength and endurance that the gems in this slot give.
float ValueOfGems(const model::SlotInfo& slot) {
  float sum = 0;
  for (const model::Socket& socket : slot.Sockets) {
    const auto& gem = socket.SocketedStone.Value();
    if (!gem) continue;
    for (const model::Attribute& attribute : gem->Attributes) sum += attribute.Value;
  }
  return sum;
}

// The endurance of a typical hero with this gear. A gem gives either strength or endurance. But if only some gems
// counted, fights would suddenly get longer with each of them. So half the value of all gems counts instead.
float TypicalEndurance(const model::EquipmentInfo& gear, float enduranceOfLevel) {
  float sum = enduranceOfLevel;
  for (const auto& [type, slot] : gear.Cells()) {
    sum += ValueOfGems(slot) / 2;
    if (!slot.Held()) continue;
    for (const model::Attribute& attribute : slot.Held()->Attributes)
      if (attribute.Type == AttributeEnum::Endurance) sum += attribute.Value;
  }
  return sum;
}

// Turns a slot of a typical hero into one of an opponent. It is only half as sharp, and the only strength is the value
// of its gems, so that the opponent does less damage. The endurance is added later.
online::SlotDto MakeSlot(const model::SlotInfo& typical) {
  online::SlotDto slot{.Quality = typical.Quality / 2, .SlotType = typical.SlotType};
  const auto& gear = typical.Held();
  if (!gear) return slot;  // only below level 9

  slot.Gear = {.Id = gear->ID};
  for (const auto& [type, value] : gear->Attributes)
    if (type != AttributeEnum::Endurance && type != AttributeEnum::Strength)
      slot.Gear->Attributes.push_back({type, value});
  slot.Gear->Attributes.push_back({AttributeEnum::Strength, ValueOfGems(typical)});
  return slot;
}

// Divides it equally among all gear.
void AddEndurance(std::vector<online::SlotDto>& slots, float endurance) {
  const auto pieces = std::ranges::count_if(slots, [](const online::SlotDto& slot) { return slot.Gear.has_value(); });
  for (online::SlotDto& slot : slots)
    if (slot.Gear) slot.Gear->Attributes.push_back({AttributeEnum::Endurance, endurance / static_cast<float>(pieces)});
}

// Besides its attributes, a weapon has damage of its own. This depends on its id and on how sharp it is. So the
// opponent has a blunt weapon with the id of one for a lower level. Dwarves are less dangerous than drow. With a weapon
// as weak as theirs, they would have to be so tough that the time for a fight would often run out.
void WeakenWeapon(online::SlotDto& slot, const model::Wearer& wearer, int level, const model::ItemFactory& items) {
  const int levelsLower = wearer.Class == config::PlayerClass::Dwarf ? 1 : 6;
  const int weaponLevel = std::max(1, level - levelsLower);
  slot.Gear->Id = items.GetTier(wearer.Class, wearer.Sex, GearTypeEnum::Weapon, weaponLevel).ID;
  slot.Quality = 0;
}

}  // namespace

online::ArenaBotDto MakeOpponent(const config::StuffTables& stuff, Matchup matchup, int seed) {
  matchup.Level = std::max(1, stuff.Levels.Clamp(matchup.Level));
  const int level = matchup.Level;
  online::ArenaBotDto opponent{.Id = std::to_string(seed), .Type = matchup.Opponent, .Level = level};

  const config::CharactersStuff heroes(stuff);
  const std::string heroId = online::ToId(matchup.Opponent);
  const model::Wearer wearer{heroes.GetPlayerClass(heroId), heroes.GetPlayerGender(heroId)};
  const model::ItemFactory items(stuff);
  model::EquipmentInfo typicalGear(stuff);
  for (const auto& gear : items.GetStartGears(wearer)) typicalGear.PutOn(gear);
  model::EquipTypicalGear(typicalGear, wearer, level, stuff);

  for (const auto& [slotType, typical] : typicalGear.Cells()) {
    online::SlotDto& slot = opponent.Slots.emplace_back(MakeSlot(typical));
    if (slotType == GearTypeEnum::Weapon) WeakenWeapon(slot, wearer, level, items);
  }
  const float enduranceOfLevel = stuff.AttributesBaseValues.At(wearer.Class).At(level).At(AttributeEnum::Endurance);
  const float endurance = RelativeEndurance(matchup) * TypicalEndurance(typicalGear, enduranceOfLevel);
  AddEndurance(opponent.Slots, endurance - enduranceOfLevel);

  // Two or three lower than a hero can have, and none of the last levels, which deal much more damage. Otherwise,
  // opponents would have to be so frail that fights would be over in seconds.
  constexpr int highestSkillLevel = 21;
  const int skillLevel = std::clamp((level - 3) / 2, 1, highestSkillLevel);
  engine::Random random(seed);
  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), skillLevel)});
  return opponent;
}

}  // namespace server
