// The game's tables: how long the start waits for them, what they hold, and what asking them costs.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/LZ4.h"
#include "game/config/Passes.h"
#include "tests/journeys/support/Allocations.h"

namespace {

std::string PackedFile() {
  return engine::Files(engine::BuiltContentFolder()).Read("Config");
}

config::StuffTables Load() {
  return config::Receive(engine::LZ4::Decompress(PackedFile()));
}

void Start(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Load());
}
BENCHMARK(Start)->Name("file to finished tables")->Unit(benchmark::kMillisecond);

void ReadJson(benchmark::State& state) {
  const std::string document = engine::LZ4::Decompress(PackedFile());
  for (auto _ : state) benchmark::DoNotOptimize(engine::FromJson<config::StuffStorageData>(document));
  state.counters["document MB"] = static_cast<double>(document.size()) / 1e6;
}
BENCHMARK(ReadJson)->Name("of that, reading the JSON")->Unit(benchmark::kMillisecond);

void Memory(benchmark::State& state) {
  malloc_trim(0);
  const auto before = mallinfo2().uordblks + mallinfo2().hblkhd;
  const auto tables = std::make_unique<config::StuffTables>(Load());
  state.counters["MB held"] = static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd - before) / 1e6;
  for (auto _ : state) benchmark::DoNotOptimize(tables.get());
}
BENCHMARK(Memory)->Name("memory of the tables")->Iterations(1);

void Fight(benchmark::State& state) {
  const config::StuffTables tables = Load();
  const std::string monster = tables.MonstersParameters.back().Id;
  const int level = 20;
  const long before = Allocations();
  for (auto _ : state) {
    benchmark::DoNotOptimize(tables.Monsters.At(monster).Steps.back());
    benchmark::DoNotOptimize(tables.MonstersBases.At(level).At(config::MonsterType::Zerg));
    benchmark::DoNotOptimize(tables.EliteMultipliers.At(level));
    benchmark::DoNotOptimize(tables.ParameterMaxValues.At(level).At(config::ParameterEnum::Armour));
    benchmark::DoNotOptimize(tables.DestructiblesLoot.At(level));
  }
  state.counters["allocations"] = static_cast<double>(Allocations() - before);
}
BENCHMARK(Fight)->Name("five look-ups of a fight");

}  // namespace

BENCHMARK_MAIN();
