/*
 * Tests the helpers that find, check and copy children in a tree of objects. Get follows an exact
 * path and logs what is missing, FindRecursive searches by name, and Clone makes siblings of a
 * template.
 */
#include "game/foundation/Children.h"

#include <gtest/gtest.h>

#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using namespace foundation;

namespace {

struct Row : engine::Component {
  int created = 0;
  void OnCreate() override { ++created; }
};

}  // namespace

TEST(ChildrenTest, ChildrenAreFoundByPathAndMissingOnesLogged) {
  TestWorld world;
  engine::Object& screen = world.Add("Screen");
  engine::Object& row = screen.AddChild("Content").AddChild("Row");
  // Here the object itself is missing: the result is empty and the log gives the whole path.
  ExpectLog("Can't find child view at path /Screen Content/Sell");
  EXPECT_FALSE(Get<Row>(screen, "Content/Sell"));
  // Here the object exists without the component, which has a message of its own, and using the
  // result throws.
  ExpectLog("Row is not attached to child at path Content/Row");
  EXPECT_THROW(Get<Row>(screen, "Content/Row")->OnCreate(), engine::MissingObject);
  Row& added = row.Add<Row>();
  EXPECT_EQ(Get<Row>(screen, "Content/Row"), &added);
}

TEST(ChildrenTest, SearchByNameFindsTheNearestDescendant) {
  TestWorld world;
  engine::Object& top = world.Add();
  engine::Object& deep = top.AddChild("A").AddChild("Name");
  EXPECT_EQ(FindRecursive(top, "Name"), &deep);
  engine::Object& near = top.AddChild("Name");
  // The direct child wins although it was added after the deeper one, so the depth decides and not
  // the order.
  EXPECT_EQ(FindRecursive(top, "Name"), &near);
  EXPECT_EQ(FindRecursive(top, "Nobody"), nullptr);
}

TEST(ChildrenTest, ChildrenAreClonedFromAnInactiveTemplate) {
  TestWorld world;
  engine::Object& list = world.Add("List");
  engine::Object& first = list.AddChild("Row");
  first.Add<Row>();
  first.SetLocalPosition({5, 5, 5});
  // Making it a template also switches the original off.
  const Row& pattern = GetAsTemplate<Row>(list, "Row");

  Row& shown = Clone(pattern, true);
  // A clone that stays inactive isn't created yet, so its counter remains 0.
  const Row& hidden = Clone(pattern, false);
  EXPECT_FALSE(first.Active());
  EXPECT_EQ(shown.created, 1);
  EXPECT_EQ(hidden.created, 0);
  // The clone starts at the origin and doesn't take over the template's 5, 5, 5.
  EXPECT_EQ(shown.Owner().LocalPosition(), engine::Vector3{});
  // The template and its two clones.
  EXPECT_EQ(list.ChildCount(), 3);
}
