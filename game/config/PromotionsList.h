#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Record.h"

namespace config {

// The days on which a promotion is active, from midnight to midnight.
struct PromotionSchedule {
  std::vector<engine::DayOfWeek> DaysOfTheWeek;
  std::vector<engine::DateTime> SpecificDates;  // the time of day is ignored
  // For testing: a time window within the day, in minutes after midnight.
  int DebugDayTimeActivationInMin = 0, DebugDayTimeDeactivationInMin = 0;
  bool DebugTimesSet = false;
  MEMBERS(DaysOfTheWeek, SpecificDates, DebugDayTimeActivationInMin, DebugDayTimeDeactivationInMin, DebugTimesSet)
};

// Doubles the contents of certain crystal packs.
struct Promotion {
  std::string Id;
  std::string PromotionNameLocalizationKey;
  std::vector<std::string> ProductIds;
  PromotionSchedule Schedule;
  MEMBERS(Id, PromotionNameLocalizationKey, ProductIds, Schedule)
};

struct PromotionsList {
  std::optional<std::vector<Promotion>> Promotions;
  MEMBERS(Promotions)
};

}  // namespace config
