#pragma once
#include <cstdint>
#include <string_view>

#include "engine/core/Maths.h"

namespace engine {

// Components from 0 to 1, sRGB-encoded as in images and content files (not linear).
struct Colour {
  float r = 1, g = 1, b = 1, a = 1;

  static Colour FromHex(std::string_view text);  // "#RRGGBB" or "#RRGGBBAA"; the "#" is optional
  uint32_t ToBytes() const;                      // 0xAABBGGRR

  constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // Converts sRGB to linear RGB; alpha is unchanged.
  Colour Linear() const;

  friend constexpr Colour operator+(Colour x, Colour y) { return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a}; }
  friend constexpr Colour operator*(Colour x, Colour y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  friend constexpr Colour operator*(Colour x, float f) { return {x.r * f, x.g * f, x.b * f, x.a * f}; }
  constexpr bool operator==(const Colour&) const = default;
};

constexpr Colour Lerp(Colour from, Colour to, float t) {
  return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

namespace colours {
constexpr Colour white{1, 1, 1, 1}, black{0, 0, 0, 1}, gray{0.5f, 0.5f, 0.5f, 1}, red{1, 0, 0, 1}, green{0, 1, 0, 1},
    blue{0, 0, 1, 1}, cyan{0, 1, 1, 1}, magenta{1, 0, 1, 1}, yellow{1, 0.9215686f, 0.0156863f, 1}, clear{0, 0, 0, 0};
}

}  // namespace engine
