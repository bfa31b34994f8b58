#pragma once
#include <string>
#include <vector>

namespace runs {

struct SkillTest {
  std::vector<std::string> skills;  // such as "dwarf_fire_2"; all of the same hero
  int level = 24;
  double minutes = 40;  // in dungeons
  int fightsPerBoss = 5;
};

// Measures what skills bring to somebody who presses them as soon as they are ready, and to somebody who thinks:
// - in dungeons: how much more experience the hero gains than one who fights alone
// - against bosses: how much less life a victory costs than without skills. Heroes get up again after a defeat
std::string MeasureSkills(const SkillTest& test);

}  // namespace runs
