#pragma once
#include <algorithm>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Record.h"

// Records as they stand in memory, for files that this machine has made itself. They hold no names: who changes a
// record makes the files anew. They begin with a checksum: a damaged file is refused before anything of it is used.
namespace engine {

// Tells any damage from what was written, but is no seal. It is quick: one location reads some twenty megabytes.
uint64_t Checksum(std::string_view bytes);

class BinaryWriter {
 public:
  void Bytes(const void* from, size_t count) { bytes.append(static_cast<const char*>(from), count); }
  std::string Take() {
    const uint64_t sum = Checksum(bytes);
    return std::string(reinterpret_cast<const char*>(&sum), sizeof sum) + std::exchange(bytes, {});
  }

 private:
  std::string bytes;
};

class BinaryReader {
 public:
  explicit BinaryReader(std::string_view bytes) : rest(bytes) {
    uint64_t sum = 0;
    Bytes(&sum, sizeof sum);
    if (sum != Checksum(rest)) throw std::runtime_error("Its checksum is wrong");
  }
  std::string_view Take(size_t count) {
    if (count > rest.size()) throw std::runtime_error("The file ends too early");
    const std::string_view taken = rest.substr(0, count);
    rest.remove_prefix(count);
    return taken;
  }
  void Bytes(void* to, size_t count) { std::memcpy(to, Take(count).data(), count); }
  std::string_view Rest() const { return rest; }
  bool AtEnd() const { return rest.empty(); }

 private:
  std::string_view rest;
};

// One operation serves both ways: the reader fills what the writer takes.
template <class T>
void Pass(BinaryWriter& file, const T& value);
template <class T>
void Pass(BinaryReader& file, T& value);

template <class T>
void Pass(BinaryWriter& file, const std::vector<T>& values) {
  Pass(file, static_cast<uint32_t>(values.size()));
  for (const T& value : values) Pass(file, value);
}
template <class T>
void Pass(BinaryReader& file, std::vector<T>& values) {
  uint32_t count = 0;
  Pass(file, count);
  values.clear();
  values.reserve(std::min<size_t>(count, file.Rest().size()));  // a damaged count asks for any amount
  for (uint32_t i = 0; i < count; ++i) {
    T value{};
    Pass(file, value);
    values.push_back(std::move(value));
  }
}

inline void Pass(BinaryWriter& file, const std::string& text) {
  Pass(file, static_cast<uint32_t>(text.size()));
  file.Bytes(text.data(), text.size());
}
inline void Pass(BinaryReader& file, std::string& text) {
  uint32_t count = 0;
  Pass(file, count);
  text = file.Take(count);
}

template <class T>
void Pass(BinaryWriter& file, const T& value) {
  if constexpr (Record<T>) {
    T::Members(value, [&](std::string_view, const auto& member) { Pass(file, member); });
  } else {
    static_assert(std::is_trivially_copyable_v<T>);
    file.Bytes(&value, sizeof value);
  }
}
template <class T>
void Pass(BinaryReader& file, T& value) {
  if constexpr (Record<T>) {
    T::Members(value, [&](std::string_view, auto& member) { Pass(file, member); });
  } else {
    static_assert(std::is_trivially_copyable_v<T>);
    file.Bytes(&value, sizeof value);
  }
}

}  // namespace engine
