#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/TaskIDs.h"

namespace config {

// The levels of an achievement are the rows of AchievementsLevels with the same task.
struct AchievementRow {
  TaskIDs TaskId{};
  std::string TitleLocaleID, DescriptionLocaleID;
  TaskRewardType Reward{};
  int RewardCount = 0;
  MEMBERS(TaskId, TitleLocaleID, DescriptionLocaleID, Reward, RewardCount)
};

struct AchievementsLevelsRow {
  TaskIDs TaskId{};
  int Count = 0;
  TaskRewardType Reward{};
  int RewardCount = 0;
  MEMBERS(TaskId, Count, Reward, RewardCount)
};

struct DailyQuestRow {
  TaskIDs TaskId{};
  std::string TitleLocaleID, DescriptionLocaleID;
  int N = 0;
  TaskRewardType Reward{};
  int RewardCount = 0;
  std::string DayOfWeek;  // digits from 0 (Sunday) to 6 (Saturday)
  MEMBERS(TaskId, TitleLocaleID, DescriptionLocaleID, N, Reward, RewardCount, DayOfWeek)
};

// A reminder that appears TimeOffset minutes after the player leaves the game.
struct DailyNotificationRow {
  DailyNotificationDisplayType DisplayType{};
  int TimeOffset = 0;
  std::string AnyText, AnyIcon, DwarfText, DwarfIcon, DrowText, DrowIcon;
  MEMBERS(DisplayType, TimeOffset, AnyText, AnyIcon, DwarfText, DwarfIcon, DrowText, DrowIcon)
};

struct PrivacyPolicyRow {
  int Version = 0;
  std::string TermsLink, PolicyLink;
  MEMBERS(Version, TermsLink, PolicyLink)
};

}  // namespace config
