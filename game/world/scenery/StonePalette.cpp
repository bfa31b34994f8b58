#include "game/world/scenery/StonePalette.h"

#include "engine/core/Text.h"

namespace world {

using engine::Colour;

namespace {

std::array<Colour, 4> Four(const char* hexes) {
  const auto words = engine::Words(hexes);
  return {Colour::FromHex(words[0]), Colour::FromHex(words[1]), Colour::FromHex(words[2]), Colour::FromHex(words[3])};
}

StonePalette Palette(const char* floor, const char* wall, const char* gap, const char* rock, const char* trim) {
  return {Four(floor), Four(wall), Colour::FromHex(gap), Colour::FromHex(rock), Colour::FromHex(trim)};
}

}  // namespace

const StonePalette& PaletteOf(config::LevelClass theme) {
  using enum config::LevelClass;
  static const std::map<config::LevelClass, StonePalette> palettes = {
      {Mineshaft,
       Palette("#4F5971 #485268 #555F78 #434D64", "#4E5A78 #46516D #566282 #404A64", "#1F2538", "#262E48", "#6F7B9A")},
      {Catacomb,
       Palette("#625672 #594E69 #6A5D7A #504660", "#665A78 #5D526E #6F6283 #544A64", "#251F36", "#32294A", "#8F80A0")},
      {Sewers,
       Palette("#44615F #3D5856 #4B6967 #384F4E", "#46655F #3F5B56 #4E6E68 #39524E", "#182F30", "#1C3839", "#6D938A")},
      {IceCave,
       Palette("#4C678A #455E80 #547194 #3E5575", "#54739A #4C688C #5C7DA5 #455E80", "#1D3557", "#1C3150", "#8FB4D6")},
      {Plains,
       Palette("#486A3F #44643C #4E7144 #405F39", "#6E604E #635646 #796A56 #584C40", "#3A4A30", "#4A4234", "#527346")}};
  const auto found = palettes.find(theme);
  if (found == palettes.end()) {
    throw std::invalid_argument(fmt::format("There is no stone palette for {}", engine::NameOf(theme)));
  }
  return found->second;
}

}  // namespace world
