#pragma once
#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

// The names of enumerations, taken from the compiler for the values -1 to 126.
namespace engine {

template <class E>
struct Member {
  std::string_view name;
  E value;
};

// Specialised where two names share a number or a number lies outside that range:
//   template <>
//   struct MemberTable<Rarity> {
//     static constexpr Member<Rarity> members[] = {{"None", Rarity::None}, …};
//   };
template <class E>
struct MemberTable;

namespace detail {

// "… [with auto value = config::RarityEnum::Epic]"
template <auto value>
consteval const char* Printed() {
  return __PRETTY_FUNCTION__;
}

// The same for all values: searching each text would take the compiler long.
constexpr size_t namePlace = std::string_view(Printed<0>()).find("value = ") + 8;

template <auto value>
consteval std::string_view MemberName() {
  std::string_view text = Printed<value>();
  text = text.substr(namePlace, text.size() - namePlace - 1);
  if (text.front() == '(') return {};  // a number without a name is printed as a cast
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
  std::array<Member<E>, count> members{};
  size_t next = 0;
  for (int i = 0; i < memberRange; ++i) {
    if (!names[i].empty()) members[next++] = {names[i], static_cast<E>(i + lowestMember)};
  }
  return members;
}

template <class E>
constexpr auto compilerMembers = CompilerMembers<E>();

bool SameName(std::string_view a, std::string_view b);  // upper and lower case alike, "_" left out

}  // namespace detail

// In ascending order, or as listed in the enumeration's own table.
template <class E>
constexpr std::span<const Member<E>> Members() {
  if constexpr (requires { MemberTable<E>::members; }) {
    return MemberTable<E>::members;
  } else {
    return detail::compilerMembers<E>;
  }
}

// Empty for a number without a name.
template <class E>
constexpr std::string_view NameOf(E value) {
  for (const Member<E>& member : Members<E>()) {
    if (member.value == value) return member.name;
  }
  return {};
}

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
  throw std::invalid_argument("No member is named \"" + std::string(text) + "\"");
}

}  // namespace engine
