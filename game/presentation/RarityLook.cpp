#include "game/presentation/RarityLook.h"

namespace presentation {

const RarityLook& LookOf(config::RarityEnum rarity) {
  const auto colours = [](const char* edge, const char* top, const char* bottom) {
    return RarityLook{engine::Colour::FromHex(edge), engine::Colour::FromHex(top), engine::Colour::FromHex(bottom)};
  };
  static const RarityLook common = colours("#7C88A3", "#3A4358", "#262D3D");
  static const RarityLook rare = colours("#4C9BFF", "#274C86", "#1B2C50");
  static const RarityLook unique = colours("#B06BFF", "#553089", "#2C1D50");
  static const RarityLook legendary = colours("#FF9E2C", "#8F4D14", "#472409");
  switch (rarity) {
    case config::RarityEnum::Rare:
      return rare;
    case config::RarityEnum::Unique:
      return unique;
    case config::RarityEnum::Legendary:
      return legendary;
    default:
      return common;
  }
}

}  // namespace presentation
