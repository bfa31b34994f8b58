#include "engine/data/Binary.h"

namespace {

enum class Kind { Chest, Bowl };

struct Item {
  Kind kind{};
  float size = 1;
  MEMBERS(kind, size)
};

struct Room {
  std::string name;
  std::vector<Item> items;
  std::unique_ptr<Item> exit;
  MEMBERS(name, items, exit)
};

}  // namespace

// Files must be rebuilt when any of this changes, such as the order of an enum.
TEST(BinaryTest, LayoutContainsAllMembersAndEnumValues) {
  EXPECT_EQ(engine::LayoutOf<Room>(),
            "{ name: list of char 1; items: list of { kind: Kind 4 Chest=0 Bowl=1; size: float 4; };"
            " exit: optional { kind: Kind 4 Chest=0 Bowl=1; size: float 4; }; }");
}
