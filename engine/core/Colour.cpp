/*
 * Converts colours between hex text, packed bytes and linear light.
 */
#include "engine/core/Colour.h"

#include <fmt/format.h>

#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

// Adding a half rounds to the nearest byte: .5 becomes 128, not 127.
uint32_t ToByte(float fraction) {
  return static_cast<uint32_t>(Clamp01(fraction) * 255 + 0.5f);
}

// The sRGB curve: a straight line near black, and a power above it.
float ToLinear(float fraction) {
  return fraction <= 0.04045f ? fraction / 12.92f : std::pow((fraction + 0.055f) / 1.055f, 2.4f);
}

}  // namespace

Colour Colour::FromHex(std::string_view text) {
  const std::string_view digits = text.starts_with('#') ? text.substr(1) : text;
  uint32_t value = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
  // Parsing must reach the end, or "12345G" would pass as 12345.
  if (error != std::errc{} || end != digits.data() + digits.size() || (digits.size() != 6 && digits.size() != 8)) {
    throw std::invalid_argument(fmt::format("\"{}\" isn't a colour: expected #RRGGBB or #RRGGBBAA", text));
  }
  // Adds an opaque alpha, so that both forms share the shifts below: FF8000 becomes FF8000FF.
  if (digits.size() == 6) value = value << 8 | 0xFF;
  const auto channel = [&](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

uint32_t Colour::ToBytes() const {
  // Red goes into the lowest byte, so opaque #FF8000 gives 0xFF0080FF.
  return ToByte(r) | ToByte(g) << 8 | ToByte(b) << 16 | ToByte(a) << 24;
}

Colour Colour::Linear() const {
  return {ToLinear(r), ToLinear(g), ToLinear(b), a};
}

}  // namespace engine
