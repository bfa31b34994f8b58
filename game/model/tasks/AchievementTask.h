#pragma once
#include <string>

#include "game/model/tasks/AchievementRules.h"

namespace model {

namespace save {
struct Achievement;
}

// What players see of an achievement. It has several stages, and they see the first whose reward they haven't claimed
// yet. After the last stage, they continue to see that one.
Task DescribeAchievement(const AchievementRule& rule, const std::string& titleKey, const save::Achievement& progress,
                         const Hero& hero);

}  // namespace model
