#pragma once
#include <string>

namespace app {

enum class Platform { IOS = 0, ANDROID = 1 };

// What the server and the statistics want to know of the installed game.
class SystemTools {
 public:
  Platform GetPlatform() const { return Platform::ANDROID; }  // the servers know no third one
  std::string GetVersionName() const;                         // "1.4.0", always three numbers
  int GetVersionCode() const;
  bool IsDebugBuild() const;               // with panels for developers
  std::string GetOperatingSystem() const;  // with its version: "Linux 6.1.0 x86_64"
  std::string GetDeviceModel() const;      // empty where the system doesn't know it
};

}  // namespace app
