#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Record.h"

namespace server {

// The parts of a save that the server evaluates.
struct Progress {
  std::string mark;                  // identical for two saves if nobody has played in between
  double playTime = 0;               // estimated, in minutes
  int actions = 0;                   // how many deeds the player has done: see model::Deed
  int version = 0;                   // of the save format; older games can't read newer ones
  std::vector<std::string> rewards;  // ids of recently received rewards
  engine::DateTime lastPlayed;       // by the device's clock
  MEMBERS(mark, playTime, actions, version, rewards, lastPlayed)
  bool operator==(const Progress&) const = default;
};

Progress ProgressOf(const std::string& save);  // throws engine::JsonError if it isn't a save

}  // namespace server
