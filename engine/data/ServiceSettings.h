#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Files.h"

namespace engine {

// The external services that the game is connected to, as configured in services.xml in the data folder:
//   <services>
//     <TimeServer host="time.example.org"/>
//   </services>
// Without that file there are none, and the game uses its built-in replacements.
class ServiceSettings {
 public:
  explicit ServiceSettings(const Files& files);
  std::string Get(std::string_view service, std::string_view attribute) const;  // empty if it isn't set

  using Attributes = std::map<std::string, std::string>;
  // For services that can be listed several times, in the order of the file.
  std::vector<Attributes> All(std::string_view service) const;

 private:
  std::vector<std::pair<std::string, Attributes>> services;
};

}  // namespace engine
