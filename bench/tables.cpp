// The game's tables: how long they take to load at startup, how much memory they use, and the cost of lookups.
#include <malloc.h>

#include "bench/Limits.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/LZ4.h"
#include "game/config/Bases.h"
#include "game/config/LocationRecords.h"
#include "game/config/MonsterRecords.h"
#include "game/config/Tables.h"
#include "tests/journeys/support/Allocations.h"

namespace {

config::Tables Load() {
  return config::MakeTables(engine::LZ4::Decompress(engine::Files(engine::BuiltContentFolder()).Read("Config")));
}

// Large blocks that malloc maps on their own are in hblkhd and not in uordblks, so it takes both.
// With 3,000,000 and 1,000,000 bytes the result is 4.
double MegabytesInUse() {
  const struct mallinfo2 memory = mallinfo2();
  return static_cast<double>(memory.uordblks + memory.hblkhd) / 1e6;
}

void LookUpAsInAFight(const config::Tables& tables) {
  // Copied on the first call only, which main makes before it counts allocations. The table must
  // not be empty.
  static const std::string monster = tables.monstersParameters.back().Id;
  constexpr int level = 20;
  [[maybe_unused]] static const void* volatile result;  // keeps the compiler from removing the lookups
  result = &tables.monsters.At(monster).steps.back();
  result = &tables.monstersBases.At(level).At(config::MonsterType::Zerg);
  result = &tables.eliteMultipliers.At(level);
  result = &tables.parameterMaxValues.At(level).At(config::ParameterEnum::Armour);
  result = &tables.destructiblesLoot.At(level);
}

}  // namespace

int main() {
  Limits limits;
  limits.AtMost("loading the tables", MedianOf(20, [] { Load(); }), 10, "ms");

  malloc_trim(0);
  const double memory = MegabytesInUse();
  // Stays alive until the memory is read again, so the difference is what the tables hold on to,
  // without the temporary buffers of loading.
  const config::Tables tables = Load();
  limits.AtMost("memory used by the tables", MegabytesInUse() - memory, 4, "MB");

  LookUpAsInAFight(tables);
  long allocations = 0;
  const double time = MedianOf(100, [&] {
    const long before = Allocations();
    for (int i = 0; i < 1000; ++i) LookUpAsInAFight(tables);
    // Added up over all runs, so a limit of 0 means that not one lookup in any run may allocate.
    // Each call makes five lookups, hence 5,000 for 1,000 calls.
    allocations += Allocations() - before;
  });
  limits.AtMost("5,000 lookups as in a fight", time, 0.2, "ms");
  limits.AtMost("  allocations", static_cast<double>(allocations), 0, "allocations");
  return limits.ExitCode();
}
