#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"
#include "tools/tables/EqualHero.h"

namespace tables {

namespace {

void Within(float low, float value, float high, std::string_view what, Faults& faults) {
  faults.Unless(value >= low && value <= high, "{}: {:.2f}, not {} to {}", what, value, low, high);
}

}  // namespace

// Checks how long things should take in the game. These are estimates, so the limits are wide: they catch curves that
// have gone wrong.
void CheckTargets(const config::StuffStorageData& tables, Faults& faults) {
  Within(30, 3600 * HoursTo(2, tables), 60, "Seconds to level 2", faults);
  Within(4, 60 * HoursTo(5, tables), 7, "Minutes to level 5", faults);
  Within(55, HoursTo(heroLevels, tables), 70, "Hours to the highest level", faults);

  constexpr int firstFullGear = 9;
  for (int level = firstFullGear; level <= heroLevels; ++level) {
    for (config::PlayerClass hero : heroClasses)
      Within(13, BossSeconds(level, hero, tables), 30,
             fmt::format("Seconds of {} against a boss of level {}", engine::NameOf(hero), level), faults);
    Within(.4f, SpentShare(level, tables), .9f,
           fmt::format("Share of gold for sharpening and skills up to level {}", level), faults);
  }
}

}  // namespace tables
