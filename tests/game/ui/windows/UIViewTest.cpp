/*
 * Tests which name a view goes by and how it is registered. UIContext knows a view by the type of
 * a component beside it and the name of their object, so Add puts a Lever on the object before the
 * view. No game flow runs here, which is why sending an event throws after the name has been
 * stored.
 */
#include "game/ui/windows/UIView.h"

#include "game/ui/windows/UIContext.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using ui::UIContext;
using ui::UIView;

namespace {

struct Lever : engine::Component {};

struct UIViewTest : testing::Test {
  UIView& Add(const std::string& name) {
    engine::Object& object = world.Add(name);
    object.Add<Lever>();
    return object.Add<UIView>();
  }
  // Nobody hears of it without a game flow, but the view remembers what it was called.
  void Send(UIView& view, const std::string& name) { EXPECT_THROW(view.Event(name), std::logic_error); }
  TestWorld world;
};

}  // namespace

TEST_F(UIViewTest, IsNamedByItsLastEventElseByContentElseByItsObject) {
  UIView& view = Add("Gate");
  EXPECT_EQ(view.ViewName(), "Gate");
  view.SetViewName("open_gate");
  EXPECT_EQ(view.ViewName(), "open_gate");
  Send(view, "close_gate");
  EXPECT_EQ(view.ViewName(), "close_gate");
  // An empty event clears the last one, so the name from the content counts again.
  Send(view, "");
  EXPECT_EQ(view.ViewName(), "open_gate");
}

TEST_F(UIViewTest, IsKnownWhileItExistsAndOnlyOnceForAKindAndName) {
  UIView& view = Add("Gate");
  ExpectLog("Trying to register existing component type:Lever, name:Gate.");
  Add("Gate");
  EXPECT_TRUE(UIContext::Exists(typeid(Lever), "Gate"));
  EXPECT_FALSE(UIContext::Exists(typeid(Lever), "gate"));
  // The second Gate still exists, but it was refused at registration and doesn't take over the
  // entry.
  view.Owner().DestroyNow();
  EXPECT_FALSE(UIContext::Exists(typeid(Lever), "Gate"));
}
