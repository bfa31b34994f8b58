#include "game/foundation/Children.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using namespace foundation;

namespace {

struct Row : engine::Component {
  int created = 0;
  void OnCreate() override { ++created; }
};

std::string ErrorOf(const std::function<void()>& act) {
  try {
    act();
  } catch (const engine::MissingObject& error) {
    return error.what();
  }
  return "no error";
}

}  // namespace

TEST(Children, AreFoundByPathOrNamedInTheError) {
  TestWorld world;
  engine::Object& screen = world.Add("Screen");
  engine::Object& row = screen.AddChild("Content").AddChild("Row");
  EXPECT_EQ(ErrorOf([&] { Get<Row>(screen, "Content/Sell"); }), "Can't find child view at path Screen Content/Sell");
  EXPECT_EQ(ErrorOf([&] { Get<Row>(screen, "Content/Row"); }),
            "Component of type Row is not attached to child at path Screen Content/Row");
  Row& added = row.Add<Row>();
  EXPECT_EQ(&Get<Row>(screen, "Content/Row"), &added);
}

TEST(Children, AreCopiedFromATemplateThatStaysOff) {
  TestWorld world;
  engine::Object& list = world.Add("List");
  engine::Object& first = list.AddChild("Row");
  first.Add<Row>();
  first.SetLocalPosition({5, 5, 5});
  const Row& pattern = GetAsTemplate<Row>(list, "Row");

  Row& shown = Clone(pattern, true);
  const Row& hidden = Clone(pattern, false);
  EXPECT_FALSE(first.Active());
  EXPECT_EQ(shown.created, 1);
  EXPECT_EQ(hidden.created, 0);
  EXPECT_EQ(shown.Owner().LocalPosition(), engine::Vector3{});
  EXPECT_EQ(list.ChildCount(), 3);
}
