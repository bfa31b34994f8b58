#pragma once
#include <algorithm>
#include <initializer_list>
#include <string_view>

#include "engine/core/ForEach.h"

// A record lists its members once, under the names used in documents. Readers, writers and tools all work from that
// list:
//   struct LevelingRow {
//     int Level = 0;
//     float Total = 0;
//     MEMBERS(Level, Total)
//   };
// If a document uses other names than the struct, list them as well:
//   KEYED_MEMBERS(("lvl", Level), ("sum", Total))
//
// If a member is missing from the list, the compiler reports "only 1 name provided for structured binding".
#define MEMBERS(...)                                \
  static void Members(auto& record, auto&& visit) { \
    [[maybe_unused]] auto& [__VA_ARGS__] = record;  \
    FOR_EACH(VISIT_MEMBER, __VA_ARGS__)             \
  }
#define VISIT_MEMBER(member) visit(#member, record.member);

// For a class that also has members outside the document. The compiler doesn't check this list.
#define SOME_MEMBERS(...)                           \
  static void Members(auto& record, auto&& visit) { \
    FOR_EACH(VISIT_MEMBER, __VA_ARGS__)             \
  }

#define KEYED_MEMBERS(first, ...)                                                                             \
  static void Members(auto& record, auto&& visit) {                                                           \
    [[maybe_unused]] auto& [MEMBER_OF first __VA_OPT__(FOR_EACH(COMMA_AND_MEMBER_OF, __VA_ARGS__))] = record; \
    static_assert(engine::AreDifferent({KEY_OF first __VA_OPT__(FOR_EACH(COMMA_AND_KEY_OF, __VA_ARGS__))}),   \
                  "two members have the same key");                                                           \
    FOR_EACH(VISIT_KEYED_MEMBER, first __VA_OPT__(, ) __VA_ARGS__)                                            \
  }
#define KEY_OF(key, member) key
#define MEMBER_OF(key, member) member
#define COMMA_AND_KEY_OF(pair) , KEY_OF pair
#define COMMA_AND_MEMBER_OF(pair) , MEMBER_OF pair
#define VISIT_KEYED_MEMBER(pair) visit(KEY_OF pair, record.MEMBER_OF pair);

namespace engine {

consteval bool AreDifferent(std::initializer_list<std::string_view> keys) {
  return std::ranges::all_of(keys, [&](std::string_view key) { return std::ranges::count(keys, key) == 1; });
}

template <class T>
concept Record = requires(T& record) { T::Members(record, [](std::string_view, auto&) {}); };

}  // namespace engine
