#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Record.h"

namespace server {

// What the server understands of a save.
struct Progress {
  std::string mark;                  // the same for two saves between which nobody has played
  int64_t experience = 0;            // of all heroes
  int version = 0;                   // of its form; an older game cannot read a newer one
  std::vector<std::string> rewards;  // that he has had lately
  MEMBERS(mark, experience, version, rewards)
};

Progress ProgressOf(const std::string& save);  // throws engine::JsonError if it is none

}  // namespace server
