#pragma once
#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

// Converts enum values to their names and back. The compiler supplies the names for values from -1 to 126.
namespace engine {

template <class E>
struct Member {
  std::string_view name;
  E value;
};

// Specialise this for enums with duplicate values, or with values outside -1 to 126:
//   template <>
//   struct MemberTable<Rarity> {
//     static constexpr Member<Rarity> members[] = {{"None", Rarity::None}, …};
//   };
template <class E>
struct MemberTable;

namespace detail {

// Returns "… [with auto value = config::RarityEnum::Epic]".
template <auto value>
consteval const char* Printed() {
  return __PRETTY_FUNCTION__;
}

// The position of the name in that text. It is the same for all values, and searching each text would slow down
// compilation.
constexpr size_t nameStart = std::string_view(Printed<0>()).find("value = ") + 8;

template <auto value>
consteval std::string_view MemberName() {
  std::string_view text = Printed<value>();
  text = text.substr(nameStart, text.size() - nameStart - 1);
  if (text.front() == '(') return {};  // values without a name are printed as a cast
  return text.substr(text.rfind(':') + 1);
}

constexpr int lowestMember = -1;
constexpr int memberRange = 128;

template <class E, int... offsets>
consteval auto AllNames(std::integer_sequence<int, offsets...>) {
  return std::array<std::string_view, memberRange>{MemberName<static_cast<E>(offsets + lowestMember)>()...};
}

template <class E>
consteval auto CompilerMembers() {
  constexpr auto names = AllNames<E>(std::make_integer_sequence<int, memberRange>{});
  constexpr auto count = std::ranges::count_if(names, [](std::string_view name) { return !name.empty(); });
  static_assert(count > 0, "Include the header that defines this enum: while it is only declared, it has no names");
  std::array<Member<E>, count> members{};
  size_t next = 0;
  for (int i = 0; i < memberRange; ++i) {
    if (!names[i].empty()) members[next++] = {names[i], static_cast<E>(i + lowestMember)};
  }
  return members;
}

template <class E>
constexpr auto compilerMembers = CompilerMembers<E>();

bool SameName(std::string_view a, std::string_view b);  // ignores case and underscores

}  // namespace detail

// In ascending order, or in the order of the enum's MemberTable.
template <class E>
constexpr std::span<const Member<E>> Members() {
  if constexpr (requires { MemberTable<E>::members; }) {
    return MemberTable<E>::members;
  } else {
    return detail::compilerMembers<E>;
  }
}

// Empty if the value has no name.
template <class E>
constexpr std::string_view NameOf(E value) {
  for (const Member<E>& member : Members<E>()) {
    if (member.value == value) return member.name;
  }
  return {};
}

// Ignores case and underscores.
template <class E>
std::optional<E> TryParse(std::string_view text) {
  for (const Member<E>& member : Members<E>()) {
    if (detail::SameName(member.name, text)) return member.value;
  }
  return {};
}

template <class E>
E Parse(std::string_view text) {
  if (auto value = TryParse<E>(text)) return *value;
  throw std::invalid_argument("Unknown name \"" + std::string(text) + "\"");
}

}  // namespace engine
