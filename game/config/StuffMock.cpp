/*
 * Gives a fixed multiplier per attribute and reads a level and a text id out of a list of tags.
 */
#include "game/config/StuffMock.h"

#include <charconv>

#include "engine/core/Text.h"

namespace config {

float StuffMock::GetAttributePowerMultiplier(AttributeEnum type) {
  switch (type) {
    case AttributeEnum::Strength:
      return 1.375f;
    case AttributeEnum::Dexterity:
      return 0.9f;
    case AttributeEnum::Intelligence:
      return 1.2f;
    case AttributeEnum::Endurance:
      return 0.825f;
  }
  throw std::invalid_argument(fmt::format("No attribute has the number {}", static_cast<int>(type)));
}

int StuffMock::LevelByTags(const std::vector<std::string>& tags) {
  if (tags.empty()) return 1;
  const std::string digits = engine::Replaced(tags.back(), "level", "");
  int level = 1;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), level);
  // The whole rest must be a number: "level12" gives 12, while "level12b", a bare "level" and a
  // number too large for int give 1.
  return error == std::errc{} && end == digits.data() + digits.size() ? level : 1;
}

std::string StuffMock::LocaleIdByTags(const std::vector<std::string>& tags) {
  if (tags.empty()) return "";
  // Tags a, b, c give b_c.
  return tags.size() == 1 ? tags[0] : tags[tags.size() - 2] + "_" + tags.back();
}

}  // namespace config
