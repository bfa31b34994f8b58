#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Record.h"

namespace config {

// The days on which a promotion runs, from midnight to midnight.
struct PromotionSchedule {
  std::vector<engine::DayOfWeek> DaysOfTheWeek;
  std::vector<engine::DateTime> SpecificDates;  // the time of day is ignored
  // A window within the day, in minutes after midnight, for trying it out.
  int DebugDayTimeActivationInMin = 0, DebugDayTimeDeactivationInMin = 0;
  bool DebugTimesSet = false;
  MEMBERS(DaysOfTheWeek, SpecificDates, DebugDayTimeActivationInMin, DebugDayTimeDeactivationInMin, DebugTimesSet)
};

// Doubles what the player gets for certain packs of crystals.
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
