#pragma once
#include <string_view>

// A record lists its members once, under the names that documents use; reader, writer and tools follow from that:
//   struct LevelingMap {
//     int Level = 0;
//     float Total = 0;
//     MEMBERS(Level, Total)
//   };
// Where documents use other names, the record writes the operation out:
//   static void Members(auto& record, auto&& visit) {
//     visit("lvl", record.Level);
//   }
#define MEMBERS(...)                                \
  static void Members(auto& record, auto&& visit) { \
    RECORD_EACH(__VA_ARGS__)                        \
  }

// The preprocessor repeats by being asked to read its own output again, here up to 256 times.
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
