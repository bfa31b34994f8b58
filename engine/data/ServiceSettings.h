#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/data/Files.h"

namespace engine {

// The outside services that somebody connected the game to, in services.xml in the data folder:
//   <services>
//     <TimeServer host="time.example.org"/>
//   </services>
// Without that file there are none, and the game answers for them itself.
class ServiceSettings {
 public:
  explicit ServiceSettings(const Files& files);
  std::string Get(std::string_view service, std::string_view attribute) const;  // empty where it is not set

 private:
  std::map<std::string, std::string> values;  // by "TimeServer.host"
};

}  // namespace engine
