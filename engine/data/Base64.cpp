/*
 * Converts between bytes and standard Base64 text with libsodium.
 */
#include "engine/data/Base64.h"

#include <sodium.h>

#include <stdexcept>

#include "engine/data/Bytes.h"

namespace engine {

std::string ToBase64(std::string_view bytes) {
  std::string text(sodium_base64_encoded_len(bytes.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
  sodium_bin2base64(text.data(), text.size(), Bytes(bytes), bytes.size(), sodium_base64_VARIANT_ORIGINAL);
  text.pop_back();  // libsodium's length includes the terminating null
  return text;
}

std::string FromBase64(std::string_view text) {
  // An upper limit, cut to the real length below. The extra 3 make up for the rounding: 10
  // characters reserve 9 bytes.
  std::string bytes(text.size() / 4 * 3 + 3, '\0');
  size_t length = 0;
  // Whitespace is skipped. Without an end pointer, libsodium rejects text that it can't decode
  // completely.
  const int failed = sodium_base642bin(Bytes(bytes), bytes.size(), text.data(), text.size(), "\r\n\t ", &length,
                                       nullptr, sodium_base64_VARIANT_ORIGINAL);
  if (failed) throw std::invalid_argument("Invalid Base64 text");
  bytes.resize(length);
  return bytes;
}

}  // namespace engine
