/*
 * Signs and hashes texts with libsodium and returns the 32 bytes as hex digits. Verify signs the
 * text again and compares the results, so it needs the same secret as the signer.
 */
#include "engine/data/Signer.h"

#include <fmt/format.h>
#include <sodium.h>

#include "engine/data/Bytes.h"

namespace engine {

namespace {

constexpr size_t size = 32;

std::string ToHex(const unsigned char* bytes) {
  std::string digits;
  for (size_t i = 0; i < size; ++i) digits += fmt::format("{:02x}", bytes[i]);
  return digits;
}

}  // namespace

std::string Signer::Sign(std::string_view text) const {
  unsigned char key[crypto_auth_KEYBYTES], signature[crypto_auth_BYTES];
  static_assert(sizeof(signature) == size);
  // A secret can have any length, but crypto_auth needs a key of fixed size, so the hash of the
  // secret serves as the key.
  crypto_generichash(key, sizeof(key), Bytes(secret), secret.size(), nullptr, 0);
  crypto_auth(signature, Bytes(text), text.size(), key);
  return ToHex(signature);
}

bool Signer::Verify(std::string_view signature, std::string_view text) const {
  const std::string expected = Sign(text);
  // The comparison takes equally long wherever the signatures differ, so its duration doesn't
  // reveal how many digits were right.
  return signature.size() == expected.size() && sodium_memcmp(signature.data(), expected.data(), expected.size()) == 0;
}

std::string DigestOf(std::string_view text) {
  unsigned char hash[size];
  crypto_generichash(hash, sizeof(hash), Bytes(text), text.size(), nullptr, 0);
  return ToHex(hash);
}

}  // namespace engine
