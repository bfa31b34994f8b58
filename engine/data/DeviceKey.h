#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Files.h"

namespace engine {

// Seals texts so that they can be read only on this device and with this data folder: login keys in a copied settings
// file are of no use.
class DeviceKey {
 public:
  DeviceKey();  // a new one each time, for what stays in memory
  explicit DeviceKey(const Files& files);

  // `purpose` is sealed in: a text opens only for the purpose that it was sealed for.
  std::string Seal(std::string_view text, std::string_view purpose) const;
  std::optional<std::string> Open(std::string_view sealed, std::string_view purpose) const;

 private:
  std::array<unsigned char, 32> key{};
};

}  // namespace engine
