#pragma once
#include <string>

namespace app {

enum class Platform { IOS = 0, ANDROID = 1 };

// Facts about the installed game and the device, for servers and analytics.
class SystemInfo {
 public:
  Platform GetPlatform() const { return Platform::ANDROID; }  // servers only know these two
  std::string GetVersionName() const;                         // "1.4.0", always three numbers
  int GetVersionCode() const;
  bool IsDebugBuild() const;               // includes developer panels
  std::string GetOperatingSystem() const;  // including its version: "Linux 6.1.0 x86_64"
  std::string GetDeviceModel() const;      // empty if the system doesn't know it
};

}  // namespace app
