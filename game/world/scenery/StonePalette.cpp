/*
 * Holds the stone colours of each theme in one table, which is built on the first call of
 * PaletteOf() and then shared by all callers. StoneFloor and Stonework look up their palette when
 * they are constructed and keep a reference to it, so a missing theme already fails there and not
 * while a mesh is being built.
 */
#include "game/world/scenery/StonePalette.h"

#include "engine/core/Text.h"

namespace world {

using engine::Colour;

namespace {

// `hexes` must contain at least four colours, separated by spaces. Their order is kept.
std::array<Colour, 4> Four(const char* hexes) {
  const auto words = engine::Words(hexes);
  return {Colour::FromHex(words[0]), Colour::FromHex(words[1]), Colour::FromHex(words[2]), Colour::FromHex(words[3])};
}

}  // namespace

const StonePalette& PaletteOf(config::Theme theme) {
  using enum config::Theme;
  // Being static, the table outlives the builders that refer to its entries. In each group of
  // four, the first colour is a middle tone, followed by a slightly darker one, a lighter one and
  // the darkest. Keep the middle tone first in `wall`: the crowns of walls are derived from
  // wall[0]. `gap` is darker than all four floor colours, so the joints look deep.
  static const std::map<config::Theme, StonePalette> stonePalettes = {
      {Mineshaft,
       {.floor = Four("#4F5971 #485268 #555F78 #434D64"),
        .wall = Four("#4E5A78 #46516D #566282 #404A64"),
        .gap = Colour::FromHex("#1F2538"),
        .rock = Colour::FromHex("#262E48"),
        .trim = Colour::FromHex("#6F7B9A")}},
      {Catacomb,
       {.floor = Four("#625672 #594E69 #6A5D7A #504660"),
        .wall = Four("#665A78 #5D526E #6F6283 #544A64"),
        .gap = Colour::FromHex("#251F36"),
        .rock = Colour::FromHex("#32294A"),
        .trim = Colour::FromHex("#8F80A0")}},
      {Sewers,
       {.floor = Four("#44615F #3D5856 #4B6967 #384F4E"),
        .wall = Four("#46655F #3F5B56 #4E6E68 #39524E"),
        .gap = Colour::FromHex("#182F30"),
        .rock = Colour::FromHex("#1C3839"),
        .trim = Colour::FromHex("#6D938A")}},
      {IceCave,
       {.floor = Four("#4C678A #455E80 #547194 #3E5575"),
        .wall = Four("#54739A #4C688C #5C7DA5 #455E80"),
        .gap = Colour::FromHex("#1D3557"),
        .rock = Colour::FromHex("#1C3150"),
        .trim = Colour::FromHex("#8FB4D6")}},
      {EmberDelve,
       {.floor = Four("#5F585C #565054 #69615F #4E484E"),
        .wall = Four("#62545A #574A50 #6C5D60 #4C4147"),
        .gap = Colour::FromHex("#211418"),
        .rock = Colour::FromHex("#32242A"),
        .trim = Colour::FromHex("#8A6A62")}},
      {Ossuary,
       {.floor = Four("#716B62 #67615A #7A746A #5C5751"),
        .wall = Four("#8A8172 #7E7567 #958C7C #70685C"),
        .gap = Colour::FromHex("#28222E"),
        .rock = Colour::FromHex("#39323E"),
        .trim = Colour::FromHex("#C4B797")}},
      {SunkenMarket,
       {.floor = Four("#4C6468 #435A5F #546D70 #3B5056"),
        .wall = Four("#6E604E #635646 #796A56 #584C40"),
        .gap = Colour::FromHex("#16303A"),
        .rock = Colour::FromHex("#2C2A28"),
        .trim = Colour::FromHex("#8A6448")}},
      {OldMineshaft,
       {.floor = Four("#655A4B #5A5043 #6E6353 #50473C"),
        .wall = Four("#6E5C48 #62523F #7A6750 #564837"),
        .gap = Colour::FromHex("#251B16"),
        .rock = Colour::FromHex("#33271F"),
        .trim = Colour::FromHex("#B08D4C")}},
      {Plains,
       {.floor = Four("#486A3F #44643C #4E7144 #405F39"),
        .wall = Four("#6E604E #635646 #796A56 #584C40"),
        .gap = Colour::FromHex("#3A4A30"),
        .rock = Colour::FromHex("#4A4234"),
        .trim = Colour::FromHex("#527346")}}};
  const auto found = stonePalettes.find(theme);
  // A theme that gets stone scenery needs an entry above. Without this check, the return below
  // would dereference the end of the map.
  if (found == stonePalettes.end()) {
    throw std::invalid_argument(fmt::format("There is no stone palette for {}", engine::NameOf(theme)));
  }
  return found->second;
}

}  // namespace world
