/*
 * Decides whether a reward of soul shards is paid in crystals instead, by comparing the shards a
 * hero owns with the cost of all sharpening still ahead.
 */
#include "game/model/loot/SoulReward.h"

#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemFactory.h"

namespace model {

static int SoulsToSharpenEverything(const Hero& hero) {
  const config::SharpnessSteps& steps = hero.Context().tables.sharpening;
  int souls = 0;
  for (const auto& [type, slot] : hero.equipment.Cells()) {
    // Starts after the step already reached. A slot at 3 with a maximum of 5 adds the cost of
    // steps 4 and 5, and a finished slot adds nothing.
    for (int next = slot.sharpness + 1; next <= steps.MaxSharpness(); ++next) souls += steps.GetStep(next).souls;
  }
  return souls;
}

std::optional<int> CrystalsInsteadOfSouls(int souls, const Hero& hero) {
  const auto shard =
      ItemFactory(hero.Context().tables).GetResource(Resource::ResourceEnum::Soul, config::RarityEnum::Common, 1);
  const int owned = hero.resources.Peek(*shard);
  // Owning exactly enough already leads to crystals. So does a fully sharpened hero without
  // shards, as 0 isn't less than 0.
  if (owned < SoulsToSharpenEverything(hero)) return {};
  constexpr int soulsPerCrystal = 5;  // quests that pay crystals and those that pay shards are then worth the same
  // Rounds up, so that even one shard gives a crystal: 11 shards give (11 + 4) / 5 = 3.
  return (souls + soulsPerCrystal - 1) / soulsPerCrystal;
}

}  // namespace model
