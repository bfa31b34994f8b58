/*
 * Checks how the interface finds the element under the pointer and passes presses, clicks and
 * drags to its components, and how buttons call functions and elements are painted between frames.
 * Recording components append what they receive to one global string, which the fixture clears
 * before each test. The tests move and press the pointer through a TestInterface and compare that
 * string, or ask the interface directly what is visible or hit.
 */
#include "engine/ui/Interface.h"

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "tests/support/TestInterface.h"

using engine::Element;
using engine::Panel;
using engine::PointerEvent;
using engine::Vector2;

namespace {

std::string events;

struct ButtonRecorder : engine::Component, engine::PressHandler, engine::ClickHandler {
  void OnPointerDown(const PointerEvent&) override { events += "down "; }
  void OnPointerUp(const PointerEvent&) override { events += "up "; }
  // Also notes whether the click ended a drag, as the event carries that flag.
  void OnPointerClick(const PointerEvent& event) override { events += event.dragging ? "click in drag " : "click "; }
};

// Logs the stages of a drag, with the horizontal distance since the previous event for each
// movement.
struct Handle : engine::Component, engine::DragHandler {
  void OnPossibleDrag(const PointerEvent&) override { events += "possible "; }
  void OnBeginDrag(const PointerEvent&) override { events += "begin "; }
  void OnDrag(const PointerEvent& event) override { events += fmt::format("{} ", event.delta.x); }
  void OnEndDrag(const PointerEvent&) override { events += "end "; }
};

struct Bell : engine::Component {
  std::string rung;
  void Ring(const std::string& how) { rung += how; }
  // Makes Ring known by name, so that a button's onClick text can call it.
  static void Describe(engine::Description<Bell>& d) { d.AddFunction("Ring", &Bell::Ring); }
};

// Remembers where it was last painted. The field is mutable because Paint is const.
struct Marker : engine::Element {
  mutable float shownAt = 0;
  void Paint(engine::Painter& painter) const override { shownAt = painter.Origin().x; }
};

struct InterfaceTest : testing::Test {
  void SetUp() override { events.clear(); }
  TestInterface ui;
};

}  // namespace

TEST_F(InterfaceTest, TopmostElementReceivesTheClick) {
  Panel& below = ui.AddElement<Panel>("below");
  below.Owner().Add<ButtonRecorder>();
  Panel& above = ui.AddElement<Panel>("above");
  ui.Point({640, 360});
  ui.Press(true);
  EXPECT_EQ(events, "") << "the upper panel keeps the press to itself";
  ui.Press(false);
  // The upper panel stays visible but lets presses through, so the lower one now gets the whole
  // click.
  above.SetTakesPresses(false);
  ui.Seconds(0.5);
  ui.Press(true);
  ui.Press(false);
  EXPECT_EQ(events, "down up click ");
}

TEST_F(InterfaceTest, DraggingAChildDragsItsParent) {
  Panel& list = ui.AddElement<Panel>("list");
  list.Owner().Add<Handle>();
  ui.AddElement<Panel>("row", &list).Owner().Add<ButtonRecorder>();
  ui.Point({640, 360});
  ui.Press(true);
  ui.Point({645, 360});
  EXPECT_EQ(events, "down possible ") << "a slight movement is not a drag";
  // The row gives up its press when the drag begins: it gets its "up" first and no click. The
  // distances are 660 - 645 = 15 and 670 - 660 = 10.
  ui.Point({660, 360});
  ui.Point({670, 360});
  ui.Press(false);
  EXPECT_EQ(events, "down possible up begin 15 10 end ");
}

TEST_F(InterfaceTest, DraggedElementIsAlsoClickedOnRelease) {
  Panel& card = ui.AddElement<Panel>("card");
  card.Owner().Add<Handle>();
  card.Owner().Add<ButtonRecorder>();
  ui.Point({640, 360});
  ui.Press(true);
  ui.Point({660, 360});
  ui.Press(false);
  // Here the pressed object handles the drag itself, so its press lasts until the release. The
  // click comes before the end of the drag and is marked as part of one.
  EXPECT_EQ(events, "down possible begin 20 up click in drag end ");
}

TEST_F(InterfaceTest, DragWithinOneFrameIsNotLost) {
  Panel& card = ui.AddElement<Panel>("card");
  card.Owner().Add<Handle>();
  ui.Point({640, 360});
  ui.Press(true);
  // Goes straight into the input instead of through ui.Point, so that the movement and the release
  // are handled together.
  engine::Input::AddPointer({670, 360});
  ui.Press(false);
  EXPECT_EQ(events, "possible begin 30 end ");
}

TEST_F(InterfaceTest, CanvasesAreSortedByOrder) {
  Panel& tab = ui.AddElement<Panel>("tab");
  engine::Canvas& raised = tab.Owner().Add<engine::Canvas>();
  ui.AddElement<Panel>("later");
  engine::Object& lower = ui.Add("lower");
  lower.Add<engine::Canvas>().SetOrder(-1);
  lower.AddChild("deepest").Add<Panel>();

  const auto names = [&] {
    std::string all;
    // Each name is put in front of the earlier ones, so the string starts with the last element of
    // the list, which is the topmost.
    for (const auto& visible : ui.interface.VisibleElements()) all = visible.element->Owner().Name() + " " + all;
    return all;
  };
  ui.Frames();
  EXPECT_EQ(names(), "later tab deepest ");
  // With equal orders the later element was on top. A higher order lifts the tab above it, and
  // disabling the canvas hides the tab altogether.
  raised.SetOrder(1);
  EXPECT_EQ(names(), "tab later deepest ");
  raised.SetEnabled(false);
  EXPECT_EQ(names(), "later deepest ");
  lower.Add<engine::Group>().SetAlpha(0);
  EXPECT_EQ(names(), "later ") << "invisible elements can't be clicked";
}

TEST_F(InterfaceTest, ViewportClipsClicks) {
  Panel& window = ui.AddElement<Panel>("window");
  window.Owner().Add<engine::Viewport>();
  ui.AddElement<Panel>("wide", &window).SetSize({400, 50});
  ui.Frames();
  // The inner panel reaches from x = 440 to 840, so both points are on it. Only the viewport of
  // its parent makes the second one miss.
  EXPECT_TRUE(ui.interface.HitTest({680, 360}));
  EXPECT_FALSE(ui.interface.HitTest({700, 360}));
}

TEST_F(InterfaceTest, DisabledGroupDisablesItsButtons) {
  Panel& panel = ui.AddElement<Panel>("panel");
  engine::Group& group = panel.Owner().Add<engine::Group>();
  engine::Button& button = ui.AddElement<Panel>("button", &panel).Owner().Add<engine::Button>();
  int clicks = 0;
  const auto connection = button.onPressed.Connect([&] { ++clicks; });
  engine::Click(button.Owner());
  group.SetInteractable(false);
  engine::Click(button.Owner());
  // Only the first click counts, as the button itself was never disabled.
  EXPECT_EQ(clicks, 1);
}

TEST_F(InterfaceTest, CopiedButtonCallsTheCopiedComponent) {
  engine::Object& tower = ui.canvas->Owner().AddChild("tower");
  Bell& original = tower.AddChild("bell").Add<Bell>();
  engine::Button& button = tower.AddChild("button").Add<engine::Button>();
  const engine::Field& onClick = *button.Class().FindField("onClick");
  // Each entry gives a path from the button, a component, a function and its argument. Semicolons
  // separate the entries, which are called in sequence.
  onClick.Read(button, "../bell:Bell.Ring(twice); ../bell:Bell.Ring(!)");
  // Neither of the two failed reads may disturb the calls that were read before, since the click
  // below still relies on them.
  EXPECT_THROW(onClick.Read(button, "../bell:Bell.Toll"), std::invalid_argument);
  EXPECT_THROW(onClick.Read(button, "Bell.Ring"), std::runtime_error)
      << "neither the button nor its parents have a Bell";

  // The bell and the button are copied together, so the paths have to lead to the new bell. The
  // original must stay silent.
  engine::Object& copy = engine::Instantiate(tower, &ui.canvas->Owner());
  engine::Click(*copy.Find("button"));
  EXPECT_EQ(copy.Find("bell")->Need<Bell>().rung, "twice!");
  EXPECT_EQ(original.rung, "");
}

TEST_F(InterfaceTest, ElementsMoveEvenlyBetweenWorldFramesUnlessTheyJump) {
  Marker& marker = ui.AddElement<Marker>("marker");
  // Paints once at a given fraction of the way from the previous world frame to the latest and
  // returns where the marker appeared.
  const auto placeShown = [&](float progress) {
    engine::Painter painter;
    ui.interface.Paint(painter, progress);
    return marker.shownAt;
  };
  ui.Frames();
  const float start = placeShown(1);
  marker.SetPosition({20, 0});
  ui.Frames();
  // A quarter of the way from 0 to 20 is 5.
  EXPECT_FLOAT_EQ(placeShown(0.25f), start + 5);
  EXPECT_FLOAT_EQ(placeShown(1), start + 20);
  // A move of 380 units counts as a jump and is shown at its target at once. Evenly moved, the
  // marker would appear at 20 + 95 = 115.
  marker.SetPosition({400, 0});
  ui.Frames();
  EXPECT_FLOAT_EQ(placeShown(0.25f), start + 400);
}
