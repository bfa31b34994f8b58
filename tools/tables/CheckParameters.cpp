/*
 * Checks that every parameter has a type and, unless it is a plain number, a cap, and that the
 * potion has what it needs to heal. The types and caps are first gathered into maps by parameter;
 * then the members of the enum are walked, not the rows, so that a parameter without a row is
 * noticed.
 */
#include <algorithm>
#include <map>

#include "tools/tables/Check.h"

namespace tables {

using namespace config;

// Checks how the parameters of heroes and monsters are calculated.
void CheckParameters(const TablesDocument& tables, Faults& faults) {
  using enum ParameterEnum;
  // These have no cap. A new parameter that is not a percentage must be added here, or its type
  // Numeric is reported as wrong.
  constexpr ParameterEnum numeric[] = {Life, LifeRegeneration, AttackSpeed, CriticalStrikeMultiplier, DamagePerSecond};

  std::map<ParameterEnum, ParameterTypeEnum> types;
  for (const ParameterInfosRow& row : *tables.ParameterTypes) types[row.Parameter] = row.Type;
  std::map<ParameterEnum, float> caps;
  for (const ParameterPercentMaxRow& row : *tables.ParameterPercentMax) caps[row.Parameter] = row.Value;

  for (const auto& [name, parameter] : engine::Members<ParameterEnum>()) {
    faults.Require(types.contains(parameter), "ParameterTypes: {} is missing", name);
    const bool isNumeric = std::ranges::count(numeric, parameter) > 0;
    faults.Require(isNumeric == (types[parameter] == ParameterTypeEnum::Numeric),
                   "ParameterTypes: {} has the wrong type; all but Numeric ones are capped", name);
    // A parameter without a row gets a cap of 0 from the map, so one comparison finds both cases.
    faults.Require(isNumeric || caps[parameter] > 0, "ParameterPercentMax: {} is missing, or 0", name);
  }
  // A cap of 99 passes and 100 doesn't. A missing cap counts as 0 here and passes, as the loop
  // above has reported it.
  for (ParameterEnum parameter : {Haste, CooldownReduction})
    faults.Require(caps[parameter] < 100, "ParameterPercentMax: {} must be below 100, or it would leave no time",
                   engine::NameOf(parameter));

  // The potion multiplies this value.
  const auto regeneration = std::ranges::find(*tables.LinkedMods, LifeRegeneration, &LinkedModsRow::Parameter);
  // The test for the end must come first, as there is no row to read the Multiplier from
  // otherwise.
  faults.Require(regeneration != tables.LinkedMods->end() && regeneration->Multiplier > 0,
                 "LinkedMods: without LifeRegeneration the potion heals nothing");
  const bool hasPotion = std::ranges::count(*tables.PlayerAttackResources, "effect_common_useheal",
                                            &PlayerAttackResourcesRow::ResourceID) > 0;
  faults.Require(hasPotion, "PlayerAttackResources: effect_common_useheal is missing, which the potion needs");
}

}  // namespace tables
