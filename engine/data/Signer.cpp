#include "engine/data/Signer.h"

#include <fmt/format.h>
#include <sodium.h>

#include "engine/data/Bytes.h"

namespace engine {

namespace {

constexpr size_t size = 32;

std::string Digits(const unsigned char* bytes) {
  std::string digits;
  for (size_t i = 0; i < size; ++i) digits += fmt::format("{:02x}", bytes[i]);
  return digits;
}

}  // namespace

std::string Signer::Sign(std::string_view text) const {
  unsigned char key[crypto_auth_KEYBYTES], made[crypto_auth_BYTES];
  static_assert(sizeof(made) == size);
  crypto_generichash(key, sizeof(key), Bytes(secret), secret.size(), nullptr, 0);
  crypto_auth(made, Bytes(text), text.size(), key);
  return Digits(made);
}

bool Signer::IsMine(std::string_view signature, std::string_view text) const {
  const std::string right = Sign(text);
  return signature.size() == right.size() && sodium_memcmp(signature.data(), right.data(), right.size()) == 0;
}

std::string DigestOf(std::string_view text) {
  unsigned char made[size];
  crypto_generichash(made, sizeof(made), Bytes(text), text.size(), nullptr, 0);
  return Digits(made);
}

}  // namespace engine
