// The time it takes to save and load two heroes of the highest level with all their gear, and to reward one of them for
// a night offline.
#include "game/model/save/Save.h"
#include "bench/Limits.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/account/Account.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootRules.h"
#include "game/model/modes/OfflineMode.h"
#include "tests/support/TestContext.h"

namespace {

// Two heroes of the highest level, with 900 pieces of gear between them.
void Fill(model::Account& account, engine::Random& random) {
  constexpr bool isBoss = true;
  const config::Tables& tables = config::ShippedTables();
  const model::ItemFactory items(tables);
  for (const char* id : {"dwarf_male", "drow_female"}) {
    model::Hero& hero = account.AddHero(id, "Tester", {});
    MakeTypicalHero(hero, tables.levels.highest, tables);
    for (int i = 0; i < 450; ++i) {
      // Drawn in a statement of its own, because the order in which arguments are evaluated is
      // unspecified. This way the same seed gives the same gear.
      const auto rarity = items.GetRandomRarity(random, isBoss);
      hero.inventory.PutSeparately(items.GetRandomGear(items.GetRandomGearType(random), rarity, tables.levels.highest,
                                                       {hero.playerClass, hero.sex}, random));
    }
  }
}

double RewardsForANight() {
  TestContext context(config::ShippedTables());
  model::Account account(context);
  Fill(account, context.random);
  account.SelectHero("dwarf_male");
  model::Hero& hero = account.SelectedHero();
  hero.SetCurrentDungeon(static_cast<int>(config::ShippedTables().dungeons.Count()) - 1);
  const auto isGoldOnly = [] { return false; };
  model::OfflineMode offline(account, isGoldOnly);
  offline.ApplyOfflineResult({});
  // Prepares each run. The clock of the context jumps ahead eight hours once the time away has
  // started, so nothing has to wait. The capacity is raised to leave 30 free places each time, or
  // the rewards of earlier runs could fill the inventory: 450 pieces get a capacity of 480, and
  // after 30 more it is 510.
  const auto sleep = [&] {
    offline.StartTimeAway();
    context.now = context.now + std::chrono::hours(8);
    hero.inventory.capacity = hero.inventory.Count() + 30;
  };
  return MedianOf(20, sleep, [&] { offline.ApplyOfflineResult({{hero.playerClass, hero.sex}, hero.Level()}); });
}

}  // namespace

int main() {
  TestContext context(config::ShippedTables());
  model::Account account(context);
  Fill(account, context.random);
  std::string text;
  // Covers both writing the account and turning it into JSON. The text of the last run stays and
  // is what the loading below reads.
  const double saving = MedianOf(100, [&] { text = engine::ToJson(account.Write()); });
  // The account is a temporary, so the time includes destroying it.
  const double loading =
      MedianOf(50, [&] { model::Account(context, engine::FromJson<model::save::PlayerSave>(text)); });

  Limits limits;
  limits.AtMost("saving", saving, 1, "ms");
  limits.AtMost("loading", loading, 10, "ms");
  limits.AtMost("rewards for a night offline", RewardsForANight(), 1, "ms");
  return limits.ExitCode();
}
