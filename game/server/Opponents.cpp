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

// Turns a slot of a typical hero into one of an opponent. It is only half as sharp, and the gear loses its strength, so
// that the opponent does less damage.
//
// The opponent has no gems. A gem gives either strength or endurance, so with each new one, fights would suddenly get
// harder or longer. Instead, the gear gets some of both. For example, gems with 20 strength and 10 endurance have a
// value of 30. For that, the gear gets 30 strength, and a fifth of it as endurance: 6.
online::SlotDto MakeSlot(const model::SlotInfo& typical) {
  online::SlotDto slot{.Quality = typical.Quality / 2, .SlotType = typical.SlotType};
  const auto& gear = typical.Held();
  if (!gear) return slot;  // only below level 9

  const float gems = ValueOfGems(typical);
  float endurance = gems / 5;
  slot.Gear = {.Id = gear->ID};
  for (const auto& [type, value] : gear->Attributes) {
    if (type == AttributeEnum::Endurance) {
      endurance += value;
    } else if (type != AttributeEnum::Strength) {
      slot.Gear->Attributes.push_back({type, value});
    }
  }
  slot.Gear->Attributes.push_back({AttributeEnum::Strength, gems});
  slot.Gear->Attributes.push_back({AttributeEnum::Endurance, endurance});
  return slot;
}

// Besides its attributes, a weapon has damage of its own. This depends on its id and on how sharp it is. So the
// opponent has a blunt weapon with the id of one for a lower level.
void WeakenWeapon(online::SlotDto& slot, const model::Wearer& wearer, int level, const model::ItemFactory& items) {
  constexpr int levelsLower = 6;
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
  AdjustEndurance(opponent.Slots, enduranceOfLevel, matchup);

  engine::Random random(seed);
  for (const std::string& skill : stuff.PlayerAttacks.GetArenaOpponentSkillIDs(wearer.Class, level, random))
    opponent.Skills.push_back({skill, std::min(stuff.PlayerAttacks.GetSkillMaxLevel(skill), 1 + level / 2)});
  return opponent;
}

}  // namespace server
