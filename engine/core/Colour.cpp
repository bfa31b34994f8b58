#include "engine/core/Colour.h"

#include <fmt/format.h>

#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

uint32_t Byte(float share) {
  return static_cast<uint32_t>(Clamp01(share) * 255 + 0.5f);
}

float Light(float share) {
  return share <= 0.04045f ? share / 12.92f : std::pow((share + 0.055f) / 1.055f, 2.4f);
}

}  // namespace

Colour Colour::FromHex(std::string_view text) {
  const std::string_view digits = text.starts_with('#') ? text.substr(1) : text;
  uint32_t value = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
  if (error != std::errc{} || end != digits.data() + digits.size() || (digits.size() != 6 && digits.size() != 8)) {
    throw std::invalid_argument(fmt::format("\"{}\" isn't a colour: expected #RRGGBB or #RRGGBBAA", text));
  }
  if (digits.size() == 6) value = value << 8 | 0xFF;
  const auto share = [&](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
  return {share(24), share(16), share(8), share(0)};
}

uint32_t Colour::ToBytes() const {
  return Byte(r) | Byte(g) << 8 | Byte(b) << 16 | Byte(a) << 24;
}

Colour Colour::Linear() const {
  return {Light(r), Light(g), Light(b), a};
}

}  // namespace engine
