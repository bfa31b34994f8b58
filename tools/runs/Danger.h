#pragma once
#include <string>

#include "game/config/PlayerClass.h"

namespace runs {

// How much life typical heroes have among the packs of their level, how often they are in danger, and how often they
// die. Shows it for three choices of skills, and for players who use each skill as soon as it is ready, who wait for
// the right moment, and who never press anything.
std::string MeasureDanger(config::PlayerClass hero, int level, double minutes);

}  // namespace runs
