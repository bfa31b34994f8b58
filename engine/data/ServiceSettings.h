#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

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

  using Attributes = std::map<std::string, std::string>;
  std::vector<Attributes> All(std::string_view service) const;  // where there may be several, as they stand there

 private:
  std::vector<std::pair<std::string, Attributes>> services;
};

}  // namespace engine
