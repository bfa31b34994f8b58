/*
 * Turns the engine's dotted version name into one comparable number, two digits per later part:
 * "2.0.15" gives 2, 200, then 20015.
 */
#include "game/app/SystemTools.h"

#include "engine/core/Text.h"
#include "engine/data/Folders.h"

namespace app {

std::string SystemTools::GetVersionName() const {
  return engine::GameVersion();
}

// "1.4.2" is 10402.
int SystemTools::GetVersionCode() const {
  const std::string name = GetVersionName();
  int code = 0;
  for (std::string_view part : engine::Split(name, '.')) code = code * 100 + engine::ReadText<int>(part);
  return code;
}

}  // namespace app
