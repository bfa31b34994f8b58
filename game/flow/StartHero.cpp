#include "game/flow/StartHero.h"

#include "engine/data/Localisation.h"
#include "game/config/StuffStorage.h"
#include "game/model/account/Player.h"
#include "game/model/account/TypicalHero.h"

namespace flow {

void MakeStartHero(model::Player& player, const config::StuffStorage& stuff, const app::StartOptions& start) {
  const config::DungeonLocation* dungeon = stuff.Dungeons.Find(start.dungeon.value_or(1) - 1);
  const int level = stuff.Levels.Clamp(start.level.value_or(dungeon ? dungeon->Level : 1));
  const std::string id =
      config::CharactersStuff::GetPlayerID(start.hero, stuff.Characters.GetDefaultPlayerGender(start.hero));

  model::Character& hero = player.AddCharacter(id, engine::Translate("character_" + id), {});
  MakeTypicalHero(hero, level, stuff);
  hero.SetCompanionID("cave_drake");
  player.SelectCharacter(id);
}

void PutOnBetterGear(model::Character& hero) {
  for (const auto& [type, slot] : hero.Equipment.Cells()) {
    const auto best = hero.Inventory.GetBestGearOfSlotType(type);
    if (!best || (slot.Held() && slot.Held()->Power() >= best->Power())) continue;
    hero.Inventory.TakeByInstance(*best);
    if (const auto worn = hero.Equipment.CramItemViolently(best)) hero.Inventory.TryToPut(worn);
  }
}

}  // namespace flow
