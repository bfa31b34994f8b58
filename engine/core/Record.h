#pragma once
#include <string_view>

#include "engine/core/ForEach.h"

// A record lists its members once, under the names used in documents. Readers, writers and tools all work from that
// list:
//   struct LevelingMap {
//     int Level = 0;
//     float Total = 0;
//     MEMBERS(Level, Total)
//   };
// If a document uses other names than the struct, write the function by hand:
//   static void Members(auto& record, auto&& visit) {
//     visit("lvl", record.Level);
//   }
#define MEMBERS(...)                                \
  static void Members(auto& record, auto&& visit) { \
    FOR_EACH(VISIT_MEMBER, __VA_ARGS__)             \
  }
#define VISIT_MEMBER(member) visit(#member, record.member);

namespace engine {

template <class T>
concept Record = requires(T& record) { T::Members(record, [](std::string_view, auto&) {}); };

}  // namespace engine
