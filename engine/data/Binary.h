#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Enumeration.h"
#include "engine/core/Record.h"
#include "engine/core/TypeName.h"

// Serialises records in the memory layout of this machine, for files that are also created here. The files contain no
// member names, so they must be rebuilt whenever LayoutOf returns something else. They start with a checksum, which is
// verified before any data is used.
namespace engine {

// Detects accidental damage, not tampering. It is fast because loading a location reads up to 40 MB.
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
    if (sum != Checksum(rest)) throw std::runtime_error("Wrong checksum");
  }
  std::string_view Take(size_t count) {
    if (count > rest.size()) throw std::runtime_error("Unexpected end of file");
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

// Serialise works in both directions: it writes the value to a BinaryWriter or reads it from a BinaryReader.
template <class T>
void Serialise(BinaryWriter& file, const T& value);
template <class T>
void Serialise(BinaryReader& file, T& value);

template <class T>
void Serialise(BinaryWriter& file, const std::vector<T>& values) {
  Serialise(file, static_cast<uint32_t>(values.size()));
  for (const T& value : values) Serialise(file, value);
}
template <class T>
void Serialise(BinaryReader& file, std::vector<T>& values) {
  uint32_t count = 0;
  Serialise(file, count);
  values.clear();
  values.reserve(std::min<size_t>(count, file.Rest().size()));  // a damaged count could ask for any amount of memory
  for (uint32_t i = 0; i < count; ++i) {
    T value{};
    Serialise(file, value);
    values.push_back(std::move(value));
  }
}

inline void Serialise(BinaryWriter& file, const std::string& text) {
  Serialise(file, static_cast<uint32_t>(text.size()));
  file.Bytes(text.data(), text.size());
}
inline void Serialise(BinaryReader& file, std::string& text) {
  uint32_t count = 0;
  Serialise(file, count);
  text = file.Take(count);
}

// When reading, the span refers to the bytes in the file, which must outlive it.
inline void Serialise(BinaryWriter& file, std::span<const std::byte> bytes) {
  Serialise(file, static_cast<uint32_t>(bytes.size()));
  file.Bytes(bytes.data(), bytes.size());
}
inline void Serialise(BinaryReader& file, std::span<const std::byte>& bytes) {
  uint32_t count = 0;
  Serialise(file, count);
  bytes = std::as_bytes(std::span(file.Take(count)));
}

template <class T>
void Serialise(BinaryWriter& file, const std::unique_ptr<T>& value) {
  Serialise(file, value != nullptr);
  if (value) Serialise(file, *value);
}
template <class T>
void Serialise(BinaryReader& file, std::unique_ptr<T>& value) {
  bool exists = false;
  Serialise(file, exists);
  value = exists ? std::make_unique<T>() : nullptr;
  if (value) Serialise(file, *value);
}

template <class T>
void Serialise(BinaryWriter& file, const T& value) {
  if constexpr (Record<T>) {
    T::Members(value, [&](std::string_view, const auto& member) { Serialise(file, member); });
  } else {
    static_assert(std::is_trivially_copyable_v<T>);
    file.Bytes(&value, sizeof value);
  }
}
template <class T>
void Serialise(BinaryReader& file, T& value) {
  if constexpr (Record<T>) {
    T::Members(value, [&](std::string_view, auto& member) { Serialise(file, member); });
  } else {
    static_assert(std::is_trivially_copyable_v<T>);
    file.Bytes(&value, sizeof value);
  }
}

// Describes how Serialise stores a type: the members of all records in it, and the names and numbers of enum values.
template <class T>
std::string LayoutOf() {
  if constexpr (Record<T>) {
    std::string members;
    const T record{};
    T::Members(record, [&members]<class Member>(std::string_view name, const Member&) {
      members += fmt::format(" {}: {};", name, LayoutOf<Member>());
    });
    return "{" + members + " }";
  } else if constexpr (std::is_trivially_copyable_v<T>) {
    std::string text = fmt::format("{} {}", TypeName<T>(), sizeof(T));
    if constexpr (std::is_enum_v<T>) {
      for (const auto& [name, value] : Members<T>()) text += fmt::format(" {}={}", name, static_cast<int>(value));
    }
    return text;
  } else if constexpr (requires { typename T::value_type; }) {  // a vector or string
    return "list of " + LayoutOf<typename T::value_type>();
  } else {  // a unique_ptr
    return "optional " + LayoutOf<typename T::element_type>();
  }
}

}  // namespace engine
