#pragma once
#include <string>
#include <string_view>

namespace engine {

// Makes of a text what only who knows the secret can make of it. So keys that were given out need not be kept.
class Signer {
 public:
  explicit Signer(std::string secret) : secret(std::move(secret)) {}
  std::string Sign(std::string_view text) const;  // 64 digits
  bool IsMine(std::string_view signature, std::string_view text) const;

 private:
  std::string secret;
};

std::string DigestOf(std::string_view text);  // 64 digits, the same for the same text

}  // namespace engine
