#pragma once
#include <string>

namespace app {

// What the server and the statistics want to know of the installed game.
class SystemTools {
 public:
  std::string GetVersionName() const;  // "1.4.0", always three numbers
  int GetVersionCode() const;
};

}  // namespace app
