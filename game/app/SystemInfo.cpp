/*
 * Takes the version from the engine, the build kind from a compile-time macro, and the system and
 * device from Linux itself.
 */
#include "game/app/SystemInfo.h"

#include <fmt/format.h>
#include <sys/utsname.h>

#include <fstream>

#include "engine/core/Text.h"
#include "engine/data/Folders.h"

namespace app {

std::string SystemInfo::GetVersionName() const {
  return engine::GameVersion();
}

// "1.4.2" becomes 10402.
int SystemInfo::GetVersionCode() const {
  const std::string name = GetVersionName();
  int code = 0;
  // Each part moves the earlier ones up by two digits: 1, then 104, then 10402. So parts must stay
  // below 100.
  for (std::string_view part : engine::Split(name, '.')) code = code * 100 + engine::ReadText<int>(part);
  return code;
}

bool SystemInfo::IsDebugBuild() const {
#ifdef DEVELOPMENT
  return true;
#else
  return false;
#endif
}

std::string SystemInfo::GetOperatingSystem() const {
  utsname system{};
  uname(&system);
  return fmt::format("{} {} {}", system.sysname, system.release, system.machine);
}

std::string SystemInfo::GetDeviceModel() const {
  std::string model;
  // If the file can't be opened, nothing is read and the model stays empty.
  std::getline(std::ifstream("/sys/class/dmi/id/product_name"), model);
  return model;
}

}  // namespace app
