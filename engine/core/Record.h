#pragma once
#include <string_view>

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
    RECORD_EACH(__VA_ARGS__)                        \
  }

// Macros can't loop, so this makes the preprocessor rescan its own output, enough for some 256 members.
#define RECORD_EACH(...) RECORD_AGAIN(RECORD_NEXT(__VA_ARGS__))
#define RECORD_NEXT(member, ...) \
  visit(#member, record.member); \
  __VA_OPT__(RECORD_MORE RECORD_LATER(__VA_ARGS__))
#define RECORD_MORE() RECORD_NEXT
#define RECORD_LATER ()
#define RECORD_AGAIN(...) RECORD_AGAIN4(RECORD_AGAIN4(RECORD_AGAIN4(RECORD_AGAIN4(__VA_ARGS__))))
#define RECORD_AGAIN4(...) RECORD_AGAIN3(RECORD_AGAIN3(RECORD_AGAIN3(RECORD_AGAIN3(__VA_ARGS__))))
#define RECORD_AGAIN3(...) RECORD_AGAIN2(RECORD_AGAIN2(RECORD_AGAIN2(RECORD_AGAIN2(__VA_ARGS__))))
#define RECORD_AGAIN2(...) RECORD_AGAIN1(RECORD_AGAIN1(RECORD_AGAIN1(RECORD_AGAIN1(__VA_ARGS__))))
#define RECORD_AGAIN1(...) __VA_ARGS__

namespace engine {

template <class T>
concept Record = requires(T& record) {
  T::Members(record, [](std::string_view, auto&) {});
};

}  // namespace engine
