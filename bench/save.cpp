#include <benchmark/benchmark.h>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/LZ4.h"
#include "game/app/Gates.h"
#include "game/config/Passes.h"
#include "game/model/account/Player.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/OfflineMode.h"
#include "game/model/save/Save.h"
#include "tests/support/Surroundings.h"

static const config::StuffTables& Tables() {
  static const config::StuffTables tables =
      config::Receive(engine::LZ4::Decompress(engine::Files(engine::BuiltContentFolder()).Read("Config")));
  return tables;
}

// Two heroes of the highest level, with 900 pieces of gear between them.
static void Fill(model::Player& account, engine::Random& random) {
  const config::StuffTables& stuff = Tables();
  const model::ItemFactory items(stuff);
  for (const char* id : {"dwarf_male", "drow_female"}) {
    model::Character& hero = account.AddCharacter(id, "Tester", {});
    MakeTypicalHero(hero, stuff.Levels.highest, stuff);
    for (int i = 0; i < 450; ++i) {
      const auto rarity = items.GetRandomRarity(true, random);
      hero.Inventory.Add(items.GetRandomGear(items.GetRandomGearType(random), rarity, stuff.Levels.highest,
                                             {hero.Class, hero.Sex}, random));
    }
  }
}

static void Save(benchmark::State& state) {  // goal: under 1 ms
  Surroundings around(Tables());
  model::Player account(around);
  Fill(account, around.random);
  for (auto _ : state) benchmark::DoNotOptimize(engine::ToJson(account.Write()));
}
BENCHMARK(Save)->Unit(benchmark::kMillisecond);

static void Load(benchmark::State& state) {  // goal: under 10 ms
  Surroundings around(Tables());
  model::Player account(around);
  Fill(account, around.random);
  const std::string text = engine::ToJson(account.Write());
  for (auto _ : state) model::Player(around, engine::FromJson<model::save::PlayerSave>(text));
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond);

static void Night(benchmark::State& state) {  // that the hero is paid for; goal: under 5 ms
  Surroundings around(Tables());
  model::Player account(around);
  Fill(account, around.random);
  account.SelectCharacter("dwarf_male");
  model::Character& hero = account.GetSelectedCharacter();
  hero.SetCurrentLocation(static_cast<int>(Tables().Dungeons.Count()) - 1);
  const app::Gates gates;
  model::OfflineMode away(account, gates);
  away.ApplyOfflineResult({});
  for (auto _ : state) {
    away.Leave();
    around.now = around.now + std::chrono::hours(8);
    hero.Inventory.Capacity = hero.Inventory.Count() + 30;
    away.ApplyOfflineResult({{hero.Class, hero.Sex}, hero.Level()});
  }
}
BENCHMARK(Night)->Unit(benchmark::kMillisecond)->Iterations(20);

BENCHMARK_MAIN();
