#include "game/foundation/Texts.h"

#include <fmt/format.h>

#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace foundation {

std::string SecondToDateString(double second) {
  const auto seconds = static_cast<int64_t>(std::llround(second * 1000) / 1000);  // 59.9999 counts as 60
  return fmt::format("{}:{:02}", seconds / 60 % 60, seconds % 60);
}

std::string NumericString(double value, size_t minPlaces, size_t maxPlaces, char point) {
  if (!std::isfinite(value)) return {};
  std::array<char, 400> digits;  // the longest value has 310 characters before the point
  const auto end = std::to_chars(digits.begin(), digits.end(), value, std::chars_format::fixed).ptr;
  std::string text(digits.begin(), end);
  if (text.find('.') == std::string::npos) text += '.';
  const size_t firstDecimal = text.find('.') + 1;
  text[firstDecimal - 1] = point;
  text.resize(std::min(text.size(), firstDecimal + maxPlaces));
  text.resize(text.find_last_not_of('0') + 1);
  text.resize(std::max(text.size(), firstDecimal + minPlaces), '0');
  return text;
}

namespace {

using Sums = std::array<uint32_t, 4>;

// Processes one block of 64 bytes, see RFC 1321.
void Digest(const unsigned char* block, Sums& sums) {
  constexpr int shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
  constexpr unsigned factors[4] = {1, 5, 3, 7}, starts[4] = {0, 1, 5, 0};
  auto [a, b, c, d] = sums;
  for (unsigned i = 0; i < 64; ++i) {
    const unsigned round = i / 16, word = (factors[round] * i + starts[round]) % 16 * 4;
    const uint32_t mixed[4] = {(b & c) | (~b & d), (d & b) | (~d & c), b ^ c ^ d, c ^ (b | ~d)};
    const uint32_t part =
        block[word] | block[word + 1] << 8 | block[word + 2] << 16 | static_cast<uint32_t>(block[word + 3]) << 24;
    const auto constant = static_cast<uint32_t>(std::abs(std::sin(i + 1.0)) * 4294967296.0);
    const uint32_t sum = a + mixed[round] + part + constant;
    const uint32_t rotated = b + std::rotl(sum, shifts[round][i % 4]);
    a = d, d = c, c = b, b = rotated;
  }
  sums = {sums[0] + a, sums[1] + b, sums[2] + c, sums[3] + d};
}

// Pads the text to whole blocks: a 1 bit, zeros and the text's length. Non-ASCII characters become question marks.
std::string Padded(std::string_view source) {
  std::string text(source);
  for (char& letter : text) {
    if (static_cast<unsigned char>(letter) > 127) letter = '?';
  }
  const uint64_t bits = text.size() * 8;
  text += '\x80';
  while (text.size() % 64 != 56) text += '\0';
  for (int i = 0; i < 8; ++i) text += static_cast<char>(bits >> 8 * i);
  return text;
}

}  // namespace

std::string CreateMD5(std::string_view source) {
  Sums sums{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  const std::string text = Padded(source);
  for (size_t i = 0; i < text.size(); i += 64) Digest(reinterpret_cast<const unsigned char*>(text.data()) + i, sums);
  std::string digits;
  for (const uint32_t part : sums) {
    for (int i = 0; i < 4; ++i) digits += fmt::format("{:02X}", part >> 8 * i & 0xff);
  }
  return digits;
}

}  // namespace foundation
