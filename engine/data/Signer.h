#pragma once
#include <string>
#include <string_view>

namespace engine {

// Signs texts with a secret key. A server that signs the keys it gives out can verify them without storing them.
class Signer {
 public:
  explicit Signer(std::string secret) : secret(std::move(secret)) {}
  std::string Sign(std::string_view text) const;  // 64 hex digits
  bool Verify(std::string_view signature, std::string_view text) const;

 private:
  std::string secret;
};

std::string DigestOf(std::string_view text);  // a hash of 64 hex digits

}  // namespace engine
