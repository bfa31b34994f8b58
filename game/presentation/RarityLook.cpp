/*
 * Maps each rarity to a fixed set of five colours, parsed from hex text and handed out by
 * reference.
 */
#include "game/presentation/RarityLook.h"

namespace presentation {

const RarityLook& LookOf(config::RarityEnum rarity) {
  const auto colours = [](const char* edge, const char* top, const char* bottom, const char* panel, const char* text) {
    const auto hex = engine::Colour::FromHex;
    return RarityLook{hex(edge), hex(top), hex(bottom), hex(panel), hex(text)};
  };
  // The arguments are edge, top, bottom, panel and text, all plain strings, so the compiler won't
  // notice if two are swapped. Each set is built only once, so references to it stay valid.
  static const RarityLook common = colours("#7C88A3", "#3A4358", "#262D3D", "#30384C", "#AAB4CA");
  static const RarityLook rare = colours("#4C9BFF", "#274C86", "#1B2C50", "#21375C", "#78B4FF");
  static const RarityLook unique = colours("#B06BFF", "#553089", "#2C1D50", "#3A2560", "#C99BFF");
  static const RarityLook legendary = colours("#FF9E2C", "#8F4D14", "#472409", "#4E2D18", "#FFAE4A");
  switch (rarity) {
    case config::RarityEnum::Rare:
      return rare;
    case config::RarityEnum::Unique:
      return unique;
    case config::RarityEnum::Legendary:
      return legendary;
    // Common, and any value without a case, ends up here.
    default:
      return common;
  }
}

}  // namespace presentation
