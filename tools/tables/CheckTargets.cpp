#include "tools/tables/Check.h"
#include "tools/tables/ReferenceHero.h"

namespace tables {

namespace {

bool CheckRange(float low, float value, float high, std::string_view what, Faults& faults) {
  const bool isInside = value >= low && value <= high;
  faults.Require(isInside, "{}: {:.2f}, not {} to {}", what, value, low, high);
  return isInside;
}

}  // namespace

// Checks how long levels and boss fights take, and how much of the gold is spent. These are estimates, so the limits
// are wide: they catch curves that have gone wrong.
void CheckTargets(const config::TablesDocument& tables, const Curves& curves, Faults& faults) {
  CheckRange(30, 3600 * HoursTo(2, curves, tables), 60, "Seconds to level 2", faults);
  CheckRange(4, 60 * HoursTo(5, curves, tables), 7, "Minutes to level 5", faults);
  CheckRange(55, HoursTo(heroLevels, curves, tables), 70, "Hours to the highest level", faults);

  // Only the first level is reported, because all others have the same cause.
  constexpr int firstFullGear = 9, firstHours = 14;  // levels
  for (config::PlayerClass hero : heroClasses) {
    for (int level = firstFullGear; level <= heroLevels; ++level) {
      const std::string what = fmt::format("Seconds of {} against a boss of level {}", engine::NameOf(hero), level);
      if (!CheckRange(12, BossSeconds(level, hero, curves, tables), 33, what, faults)) break;
    }
  }
  for (int level = firstFullGear; level <= heroLevels; ++level) {
    const std::string what = fmt::format("Share of gold for sharpening and skills up to level {}", level);
    const float otherGoods = level > firstHours ? .3f : 0;  // later, heroes spend more on crafting and gems
    if (!CheckRange(.4f - otherGoods, SpentFraction(level, curves, tables), .9f - otherGoods, what, faults)) break;
  }
}

}  // namespace tables
