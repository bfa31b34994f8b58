#include "engine/data/DeviceKey.h"

#include <fmt/format.h>
#include <sodium.h>

#include <fstream>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/data/Base64.h"
#include "engine/data/Bytes.h"

namespace engine {

namespace {

constexpr const char* keyFile = "device.key";
constexpr size_t nonceSize = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
constexpr size_t tagSize = crypto_aead_xchacha20poly1305_ietf_ABYTES;

std::string RandomBytes(size_t size) {
  if (sodium_init() < 0) throw std::runtime_error("Can't generate random keys on this device");
  std::string bytes(size, '\0');
  randombytes_buf(bytes.data(), size);
  return bytes;
}

// The ID that an operating system gets when it is installed. On devices without one, the key depends on the file alone.
std::string MachineId() {
  std::string id;
  std::ifstream("/etc/machine-id") >> id;
  return id;
}

}  // namespace

DeviceKey::DeviceKey() {
  const std::string random = RandomBytes(key.size());
  std::copy(random.begin(), random.end(), key.begin());
}

// A key file that can't be read counts as missing. This happens if the game was once run as root, because the file then
// belongs to root.
static std::string ReadSecret(const Files& files, size_t size) {
  try {
    const std::string saved = files.Exists(keyFile) ? files.Read(keyFile) : "";
    if (!saved.empty()) return saved;
  } catch (const FileError& error) {
    WriteLog(LogKind::Warning, fmt::format("{}. The saved login keys are lost", error.what()));
  }
  files.Replace(keyFile, RandomBytes(size));
  return files.Read(keyFile);
}

DeviceKey::DeviceKey(const Files& files) {
  const std::string secret = ReadSecret(files, key.size()) + MachineId();
  crypto_generichash(key.data(), key.size(), Bytes(secret), secret.size(), nullptr, 0);
}

std::string DeviceKey::Encrypt(std::string_view text, std::string_view purpose) const {
  std::string encrypted = RandomBytes(nonceSize);
  encrypted.resize(nonceSize + text.size() + tagSize);
  crypto_aead_xchacha20poly1305_ietf_encrypt(Bytes(encrypted) + nonceSize, nullptr, Bytes(text), text.size(),
                                             Bytes(purpose), purpose.size(), nullptr, Bytes(encrypted), key.data());
  return ToBase64(encrypted);
}

std::optional<std::string> DeviceKey::Decrypt(std::string_view encrypted, std::string_view purpose) const {
  std::string bytes;
  try {
    bytes = FromBase64(encrypted);
  } catch (const std::invalid_argument&) {
    return {};
  }
  if (bytes.size() < nonceSize + tagSize) return {};

  std::string text(bytes.size() - nonceSize - tagSize, '\0');
  if (crypto_aead_xchacha20poly1305_ietf_decrypt(Bytes(text), nullptr, nullptr, Bytes(bytes) + nonceSize,
                                                 bytes.size() - nonceSize, Bytes(purpose), purpose.size(), Bytes(bytes),
                                                 key.data()))
    return {};
  return text;
}

}  // namespace engine
