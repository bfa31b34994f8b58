/*
 * Maps each element to a fixed set of three colours, parsed from hex text.
 */
#include "game/presentation/ElementLook.h"

namespace presentation {

const ElementLook& LookOf(config::DamageType element) {
  const auto colours = [](const char* edge, const char* top, const char* bottom) {
    const auto hex = engine::Colour::FromHex;
    return ElementLook{hex(edge), hex(top), hex(bottom)};
  };
  // Statics are built once, during the first call, so the returned references stay valid
  // afterwards and callers needn't copy them.
  static const ElementLook fire = colours("#FF7A3C", "#5B2A1C", "#3A1B18");
  static const ElementLook water = colours("#4FB0FF", "#1F4870", "#16304E");
  static const ElementLook earth = colours("#C9A860", "#4A4028", "#302A1C");
  static const ElementLook air = colours("#BFD9F2", "#43566F", "#27344A");
  switch (element) {
    case config::DamageType::Water:
      return water;
    case config::DamageType::Earth:
      return earth;
    case config::DamageType::Air:
      return air;
    // Fire has no case of its own; it shares this one with any value not listed above.
    default:
      return fire;
  }
}

}  // namespace presentation
