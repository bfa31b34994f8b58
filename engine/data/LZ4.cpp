/*
 * Packs a document into one string, a header with the uncompressed length and then the data, and
 * unpacks it again. Compress puts the length 0 in front of a short document and stores it as it
 * is, while a longer one becomes an LZ4 block. Decompress reads the length first, which tells it
 * which of the two follows and how large the result must be.
 */
#include "engine/data/LZ4.h"

#include <lz4.h>
#include <lz4hc.h>

#include <stdexcept>

namespace engine {

namespace {

constexpr size_t compressThreshold = 128;
constexpr size_t maxCompressionRatio = 255;  // of LZ4
constexpr int compressionLevel = 3;          // the highest saves only another 3 to 6 %, and takes 7 times as long

// Moves position past the header, so that the caller finds the data there. The bytes AC 02 give
// 0x2C + (2 << 7) = 300.
uint32_t ReadVarint32(std::string_view framed, size_t& position) {
  uint32_t value = 0;
  for (uint32_t shift = 0;; shift += 7) {
    if (position >= framed.size()) throw std::out_of_range("The header of the compressed document is incomplete");
    const auto byte = static_cast<uint8_t>(framed[position++]);
    // Shifting a 32-bit number by 32 or more would be undefined, so a sixth byte, at shift 35, is
    // shifted by 3 instead.
    value |= static_cast<uint32_t>(byte & 0x7F) << shift % 32;  // a damaged header can have any number of bytes
    if (byte < 0x80) return value;
  }
}

void WriteVarint32(uint32_t value, std::string& framed) {
  for (; value > 0x7F; value >>= 7) framed += static_cast<char>(value | 0x80);
  framed += static_cast<char>(value);
}

}  // namespace

std::string LZ4::Compress(std::string_view document) {
  std::string framed;
  if (document.size() < compressThreshold) return framed.append(1, '\0').append(document);
  if (document.size() > LZ4_MAX_INPUT_SIZE) throw std::invalid_argument("The document is too large to compress");

  const int length = static_cast<int>(document.size());
  WriteVarint32(static_cast<uint32_t>(length), framed);
  const size_t header = framed.size();
  const int bound = LZ4_compressBound(length);
  // The block is compressed straight into the result, which therefore needs room for the worst
  // case first and is cut to the written size afterwards.
  framed.resize(header + static_cast<size_t>(bound));
  const int written = LZ4_compress_HC(document.data(), framed.data() + header, length, bound, compressionLevel);
  framed.resize(header + static_cast<size_t>(written));
  return framed;
}

std::string LZ4::Decompress(std::string_view framed) {
  size_t position = 0;
  const auto length = static_cast<int32_t>(ReadVarint32(framed, position));
  const std::string_view block = framed.substr(position);
  if (length < 1) return std::string(block);

  const std::invalid_argument corrupted("LZ4 block is corrupted, or invalid length has been given.");
  // Refuses an impossible length before memory is allocated for it. With a block of 10 bytes, a
  // length of 2804 still passes (2804 / 255 = 10), but 2805 doesn't.
  if (static_cast<size_t>(length) / maxCompressionRatio > block.size()) throw corrupted;
  std::string document(static_cast<size_t>(length), '\0');
  const int read = LZ4_decompress_safe(block.data(), document.data(), static_cast<int>(block.size()), length);
  if (read != length) throw corrupted;
  return document;
}

}  // namespace engine
