/*
 * Checks the controls a player operates: sliders, scroll bars, scroll views, hotkeys, buttons and
 * text fields. Most tests send pointer, key or text input through a TestInterface and run frames,
 * while some scrolling tests call the drag and wheel handlers directly to control each step. Set
 * fills a component's fields by name from text. Elements sit in the centre of a window of 1280 by
 * 720 unless they are placed elsewhere, so pointer positions are counted from (640, 360).
 */
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "engine/ui/Hotkey.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollRect.h"
#include "tests/support/TestInterface.h"

using engine::Panel;
using engine::Vector2;

TEST(SliderTest, SliderFollowsThePointer) {
  TestInterface ui;
  engine::Bar& bar = ui.AddElement<engine::Bar>("volume");
  bar.SetSize({200, 20});  // in the centre of the window, from x = 540 to 740
  bar.SetTakesPresses(true);
  engine::Slider& slider = bar.Owner().Add<engine::Slider>();
  ui.Point({590, 360});
  ui.Press(true);
  // The pointer is 50 of 200 units along the bar, which gives 0.25.
  EXPECT_FLOAT_EQ(slider.Value(), 0.25f);
  // The pointer is now above the bar, but the slider keeps following it until the button is
  // released: (700 - 540) / 200 = 0.8. Past the right end the value stops at 1.
  ui.Point({700, 400});
  EXPECT_FLOAT_EQ(slider.Value(), 0.8f);
  EXPECT_FLOAT_EQ(bar.Amount(), 0.8f);
  ui.Point({900, 400});
  EXPECT_FLOAT_EQ(slider.Value(), 1);
}

TEST(ScrollBarTest, BarIsHiddenWhileEverythingFits) {
  TestInterface ui;
  auto& bar = ui.AddElement<Panel>("bar").Owner().Add<engine::ScrollBar>();
  bar.Show(0, 0.9f);
  EXPECT_TRUE(bar.Owner().Active());
  // The visible share is about 0.999997, which has to count as everything.
  bar.Show(0, 383 / 383.001f);
  EXPECT_FALSE(bar.Owner().Active()) << "the difference is a rounding error";
}

TEST(ScrollBarTest, HandleStaysWhereThePlayerGrabsIt) {
  TestInterface ui;
  Panel& track = ui.AddElement<Panel>("bar");
  track.SetSize({200, 20});  // from x = 540 to 740
  auto& bar = track.Owner().Add<engine::ScrollBar>();
  bar.Show(0, 0.5f);  // the handle ends at 640
  ui.Point({630, 360});
  ui.Press(true);
  // Grabbing the handle away from its middle must not make it jump to the pointer.
  EXPECT_EQ(bar.Value(), 0);
  // The handle takes up 100 of the track's 200 units and so can move by 100. The pointer has moved
  // by 50, hence 0.5.
  ui.Point({680, 360});
  EXPECT_FLOAT_EQ(bar.Value(), 0.5f) << "half of the way that the handle can move";
  ui.Press(false);
  // The handle now covers 590 to 690, so this press lands beside it and moves it to the end.
  ui.Point({730, 360});
  ui.Press(true);
  EXPECT_FLOAT_EQ(bar.Value(), 1) << "next to the handle";
}

// A view 100 high shows content 300 high, which leaves a range of 200. Anchors and pivot are at
// the top left, so the content's y is 0 at the top and grows as one scrolls down.
struct ScrollTest : testing::Test {
  ScrollTest() {
    view.SetSize({100, 100});
    content.SetAnchors({0, 1});
    Set(content, "pivot", "0 1");
    content.SetSize({100, 300});
    Set(scroll, "content", "content");
    ui.Frames(2);
  }
  // Members are initialised in this order, before the constructor's body: the view needs the
  // interface, and the content and the scroll component need the view.
  TestInterface ui;
  Panel& view = ui.AddElement<Panel>("view");
  Panel& content = ui.AddElement<Panel>("content", &view);
  engine::ScrollRect& scroll = view.Owner().Add<engine::ScrollRect>();
};

TEST_F(ScrollTest, ContentScrollsToAFractionOfItsRange) {
  EXPECT_EQ(scroll.Position(), 0) << "at the top";
  scroll.ScrollTo(0.5f);
  EXPECT_EQ(content.Position(), (Vector2{0, 100}));
  // Gives 1.5 * 200 = 300. The position isn't clamped at once, but returns to the end at 200 over
  // time.
  scroll.ScrollTo(1.5f);
  EXPECT_EQ(content.Position(), (Vector2{0, 300}));
  ui.Seconds(2);
  EXPECT_NEAR(content.Position().y, 200, 0.5f) << "it springs back on its own";
}

TEST_F(ScrollTest, ScrollingContinuesAfterADrag) {
  ui.Point({640, 340});
  ui.Press(true);
  // The first step only begins the drag, so the content moves by 380 - 350 = 30.
  for (int y = 350; y <= 380; y += 10) ui.Point({640, static_cast<float>(y)});
  EXPECT_EQ(content.Position(), (Vector2{0, 30})) << "measured from 350, where the drag began";
  ui.Press(false);
  ui.Seconds(0.5);
  // The speed of the drag carries the content at least as far again after the release.
  EXPECT_GT(content.Position().y, 60);
  EXPECT_EQ(content.Position().x, 0);
}

TEST_F(ScrollTest, SidewaysDragScrollsTheOuterList) {
  Panel& shelf = ui.AddElement<Panel>("shelf");
  Panel& shelves = ui.AddElement<Panel>("content", &shelf);
  shelf.SetSize({100, 100});
  shelves.SetSize({300, 100});
  auto& outer = shelf.Owner().Add<engine::ScrollRect>();
  Set(outer, "content", "content");
  Set(outer, "vertical", "false");
  view.Owner().SetParent(&shelves.Owner());
  ui.Frames(2);
  // The larger part of the movement decides which list scrolls. A tie, as with 20 and 20, stays
  // with the inner list.
  const struct {
    Vector2 movement;
    bool isOuter;
  } cases[] = {{{30, 10}, true}, {{10, 30}, false}, {{20, 20}, false}};
  for (const auto& [movement, isOuter] : cases) {
    // Positions carry over from one case to the next, so each case compares with its own start.
    const Vector2 innerBefore = content.Position(), outerBefore = shelves.Position();
    const engine::PointerEvent press{.position = {640, 360}, .pressPosition = {640, 360}};
    const engine::PointerEvent moved{.position = press.position + movement, .pressPosition = press.position};
    // The events go to the inner list in every case. It has to pass a sideways drag on to the
    // outer one.
    scroll.OnBeginDrag(moved);
    scroll.OnDrag({.position = moved.position + movement, .pressPosition = press.position});
    scroll.OnEndDrag(moved);
    EXPECT_EQ(!(shelves.Position() == outerBefore), isOuter) << movement.x;
    EXPECT_EQ(!(content.Position() == innerBefore), !isOuter) << movement.x;
  }
}

TEST_F(ScrollTest, ScrollingSnapsToElements) {
  // Four rows of 75 fill the content exactly. They start at 0, 75, 150 and 225, but the range ends
  // at 200, so the last start can't be reached.
  for (int i = 0; i < 4; ++i) {
    auto& row = ui.AddElement("row", &content);
    row.SetAnchors({0, 1});
    Set(row, "pivot", "0 1");
    row.SetSize({100, 75});
    row.SetPosition({0, -75.0f * static_cast<float>(i)});
  }
  Set(scroll, "snaps", "true");
  // Puts the content somewhere, ends a drag there and returns where it has come to rest after two
  // seconds.
  const auto positionAfter = [&](float position) {
    content.SetPosition({0, position});
    scroll.OnEndDrag({});
    ui.Seconds(2);
    return content.Position().y;
  };
  EXPECT_NEAR(positionAfter(-40), 0, 0.5f) << "it was dragged beyond its end, and springs back no further than that";
  EXPECT_NEAR(positionAfter(30), 0, 0.5f);
  // From 50 it is 25 to the second row and 50 to the first. From 180 the end at 200 is nearer than
  // the row at 150.
  EXPECT_NEAR(positionAfter(50), 75, 0.5f);
  EXPECT_NEAR(positionAfter(180), 200, 0.5f) << "the end counts although no element starts there";
  scroll.OnWheel({.wheel = 1});
  ui.Seconds(1);
  EXPECT_NEAR(content.Position().y, 150, 0.5f) << "one element per notch";
  // Starts snapping towards another row and is interrupted after three frames. Without that
  // interruption the content would be pulled away from the end again.
  scroll.OnWheel({.wheel = 1});
  ui.Frames(3);
  scroll.ScrollTo(1);
  ui.Seconds(1);
  EXPECT_NEAR(content.Position().y, 200, 0.5f) << "the scroll bar ends the snapping";

  // Snapping from 50 towards 75 is under way when the pointer is pressed. No drag follows, so it
  // still has to arrive.
  content.SetPosition({0, 50});
  scroll.OnEndDrag({});
  ui.Frames(2);
  scroll.OnPossibleDrag({});
  ui.Seconds(1);
  EXPECT_NEAR(content.Position().y, 75, 0.5f) << "a click doesn't stop it between two elements";
}

TEST(HotkeyTest, HotkeyWorksOnlyWhileItsButtonIsClickable) {
  TestInterface ui;
  Panel& panel = ui.AddElement<Panel>("button");
  engine::Button& button = panel.Owner().Add<engine::Button>();
  panel.Owner().Add<engine::Hotkey>().SetKey(engine::Key::E);
  int clicks = 0;
  const auto connection = button.onPressed.Connect([&] { ++clicks; });
  // Presses and releases the key, then returns the clicks this caused and resets the count, so
  // that each check stands alone.
  const auto press = [&] {
    engine::Input::AddKey(engine::Key::E, true);
    engine::Input::AddKey(engine::Key::E, false);
    ui.Frames(2);
    return std::exchange(clicks, 0);
  };
  ui.Frames();
  EXPECT_EQ(press(), 1);
  button.SetInteractable(false);
  EXPECT_EQ(press(), 0);
  button.SetInteractable(true);
  // Added later and also in the centre, so it lies on top of the button. It is deactivated below,
  // or the text field's effect couldn't be told from its own.
  Panel& lid = ui.AddElement<Panel>("lid");
  EXPECT_EQ(press(), 0) << "the button is covered";
  lid.Owner().SetActive(false);

  Panel& line = ui.AddElement<Panel>("line");
  // Moved out of the centre, so that it takes the key by having the focus and not by covering the
  // button.
  line.SetPosition({0, 200});
  ui.AddElement<engine::Label>("Label", &line);
  engine::InputField& field = line.Owner().Add<engine::InputField>();
  Set(field, "label", "Label");
  engine::Click(line.Owner());
  EXPECT_EQ(press(), 0) << "the text field takes the key";
  field.SetFocused(false);
  EXPECT_EQ(press(), 1);
}

TEST(ButtonTest, DisabledButtonReportsItsReason) {
  TestInterface ui;
  Panel& window = ui.AddElement<Panel>("window");
  engine::Group& group = window.Owner().Add<engine::Group>();
  engine::Button& button = ui.AddElement<Panel>("button", &window).Owner().Add<engine::Button>();
  std::string reason;
  const auto connection = ui.interface.onDisabledPressed.Connect([&](const std::string& why) { reason = why; });
  const auto press = [&] {
    engine::Click(button.Owner());
    return std::exchange(reason, "");
  };
  EXPECT_EQ(press(), "");
  // A reason given to the group disables the buttons inside it and is reported when one of them is
  // pressed.
  group.SetDisabledReason("it is late");
  EXPECT_EQ(press(), "it is late");
  button.SetDisabledReason("too heavy");
  EXPECT_EQ(press(), "too heavy") << "the button's own reason comes first";
  // Both obstacles have to be lifted where they were set, on the button and on the group, before
  // it can be pressed again.
  button.SetDisabledReason("");
  group.SetInteractable(true);
  EXPECT_TRUE(button.CanBePressed());
  EXPECT_EQ(press(), "");
}

TEST(InputFieldTest, TextCanBeTypedErasedAndReplaced) {
  TestInterface ui;
  Panel& line = ui.AddElement<Panel>("line");
  ui.AddElement<engine::Label>("Label", &line);
  engine::InputField& field = line.Owner().Add<engine::InputField>();
  Set(field, "label", "Label");
  // No field has the focus yet. This text must be dropped and not turn up once the field is
  // clicked.
  engine::Input::AddTyped("lost");
  ui.Frames();

  engine::Click(line.Owner());
  engine::Input::AddTyped("Żo ra");
  ui.Frames();
  EXPECT_EQ(field.Text(), "Żo ra");
  // Erases four characters, from the last letter back to the "o", and leaves the first letter
  // whole although it takes two bytes in UTF-8.
  engine::Input::AddTyped("\b\b\b\b");
  ui.Frames();
  EXPECT_EQ(field.Text(), "Ż");
  const std::string selectAll(1, engine::Input::selectAll);
  // The selection comes in the middle of the typed text, so the input has to be handled in
  // sequence: the name is completed, selected and then replaced by the first letter that follows.
  engine::Input::AddTyped("ofia" + selectAll + "Ada");
  ui.Frames();
  EXPECT_EQ(field.Text(), "Ada");
}
