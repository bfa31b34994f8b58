#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/TaskIDs.h"

namespace config {

// The levels of an achievement are the AchievementsLevelsMap rows with the same task.
struct AchievementMap {
  TaskIDs TaskId{};
  std::string TitleLocaleID, DescriptionLocaleID;
  TaskRewardType Reward{};
  int RewardCount = 0;
  MEMBERS(TaskId, TitleLocaleID, DescriptionLocaleID, Reward, RewardCount)
};

struct AchievementsLevelsMap {
  TaskIDs TaskId{};
  int Count = 0;
  TaskRewardType Reward{};
  int RewardCount = 0;
  MEMBERS(TaskId, Count, Reward, RewardCount)
};

struct DailyQuestMap {
  TaskIDs TaskId{};
  std::string TitleLocaleID, DescriptionLocaleID;
  int N = 0;
  TaskRewardType Reward{};
  int RewardCount = 0;
  std::string DayOfWeek;  // digits from 0 (Sunday) to 6 (Saturday)
  MEMBERS(TaskId, TitleLocaleID, DescriptionLocaleID, N, Reward, RewardCount, DayOfWeek)
};

// A reminder that appears TimeOffset minutes after the player leaves the game.
struct DailyNotificationMap {
  DailyNotificationDisplayType DisplayType{};
  int TimeOffset = 0;
  std::string AnyText, AnyIcon, DwarfText, DwarfIcon, DrowText, DrowIcon;
  MEMBERS(DisplayType, TimeOffset, AnyText, AnyIcon, DwarfText, DwarfIcon, DrowText, DrowIcon)
};

struct PrivacyPolicyMap {
  int Version = 0;
  std::string TermsLink, PolicyLink;
  MEMBERS(Version, TermsLink, PolicyLink)
};

}  // namespace config
