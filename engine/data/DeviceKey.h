#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Files.h"

namespace engine {

// Encrypts texts so that they can only be read on this device and with this data folder. This makes the login keys in a
// copied settings file useless.
class DeviceKey {
 public:
  DeviceKey();  // a random key, for data that stays in memory
  explicit DeviceKey(const Files& files);

  // A text can only be decrypted with the same `purpose` that it was encrypted with.
  std::string Encrypt(std::string_view text, std::string_view purpose) const;
  std::optional<std::string> Decrypt(std::string_view encrypted, std::string_view purpose) const;

 private:
  std::array<unsigned char, 32> key{};
};

}  // namespace engine
