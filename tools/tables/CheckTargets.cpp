#include "tools/tables/Check.h"
#include "tools/tables/ReferenceHero.h"

namespace tables {

namespace {

void RequireRange(float low, float value, float high, std::string_view what, Faults& faults) {
  faults.Require(value >= low && value <= high, "{}: {:.2f}, not {} to {}", what, value, low, high);
}

}  // namespace

// Checks how long levels and boss fights take, and how much of the gold is spent. These are estimates, so the limits
// are wide: they catch curves that have gone wrong.
void CheckTargets(const config::StuffStorageData& tables, const Curves& curves, Faults& faults) {
  RequireRange(30, 3600 * HoursTo(2, curves, tables), 60, "Seconds to level 2", faults);
  RequireRange(4, 60 * HoursTo(5, curves, tables), 7, "Minutes to level 5", faults);
  RequireRange(55, HoursTo(heroLevels, curves, tables), 70, "Hours to the highest level", faults);

  constexpr int firstFullGear = 9, firstHours = 14;  // levels
  for (int level = firstFullGear; level <= heroLevels; ++level) {
    for (config::PlayerClass hero : heroClasses)
      RequireRange(12, BossSeconds(level, hero, curves, tables), 33,
                   fmt::format("Seconds of {} against a boss of level {}", engine::NameOf(hero), level), faults);
    const float otherGoods = level > firstHours ? .3f : 0;  // later, heroes spend more on crafting and gems
    RequireRange(.4f - otherGoods, SpentFraction(level, curves, tables), .9f - otherGoods,
                 fmt::format("Share of gold for sharpening and skills up to level {}", level), faults);
  }
}

}  // namespace tables
