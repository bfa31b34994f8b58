#include "game/foundation/MD5.h"

#include <fmt/format.h>

#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstdint>

// See RFC 1321. The short names are the usual ones for this algorithm.
namespace foundation {

namespace {

constexpr size_t blockSize = 64;  // bytes

using Digest = std::array<uint32_t, 4>;

// Pads the text to whole blocks: a 1 bit, zeros, and in the last 8 bytes the length of the text in bits.
std::string Padded(std::string_view source) {
  std::string text(source);
  for (char& letter : text) {
    const bool isAscii = static_cast<unsigned char>(letter) < 128;
    if (!isAscii) letter = '?';
  }
  const uint64_t bits = text.size() * 8;
  text += '\x80';
  while (text.size() % blockSize != blockSize - 8) text += '\0';
  for (int i = 0; i < 8; ++i) text += static_cast<char>(bits >> 8 * i);
  return text;
}

// The word `index` of a block, lowest byte first
uint32_t WordAt(const unsigned char* block, unsigned index) {
  const unsigned char* bytes = block + 4 * index;
  return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | static_cast<uint32_t>(bytes[3]) << 24;
}

void AddBlock(const unsigned char* block, Digest& digest) {
  constexpr int shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
  auto [a, b, c, d] = digest;
  for (unsigned i = 0; i < 64; ++i) {
    uint32_t f = 0;
    unsigned word = 0;
    const unsigned round = i / 16;
    switch (round) {
      case 0:
        f = (b & c) | (~b & d);
        word = i;
        break;
      case 1:
        f = (d & b) | (~d & c);
        word = (5 * i + 1) % 16;
        break;
      case 2:
        f = b ^ c ^ d;
        word = (3 * i + 5) % 16;
        break;
      case 3:
        f = c ^ (b | ~d);
        word = 7 * i % 16;
        break;
    }
    const auto k = static_cast<uint32_t>(std::abs(std::sin(i + 1.0)) * 4294967296.0);
    const uint32_t sum = a + f + k + WordAt(block, word);
    a = d;
    d = c;
    c = b;
    b += std::rotl(sum, shifts[round][i % 4]);
  }
  digest = {digest[0] + a, digest[1] + b, digest[2] + c, digest[3] + d};
}

}  // namespace

std::string CreateMD5(std::string_view source) {
  const std::string text = Padded(source);
  Digest digest{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  for (size_t i = 0; i < text.size(); i += blockSize)
    AddBlock(reinterpret_cast<const unsigned char*>(text.data()) + i, digest);

  std::string digits;
  for (const uint32_t word : digest) {
    for (int i = 0; i < 4; ++i) digits += fmt::format("{:02X}", word >> 8 * i & 0xff);
  }
  return digits;
}

engine::Random RandomFor(std::string_view text) {
  const std::string digits = CreateMD5(text);
  int seed = 0;
  std::from_chars(digits.data(), digits.data() + 7, seed, 16);  // 7 hexadecimal digits fit into an int
  return engine::Random(seed);
}

}  // namespace foundation
