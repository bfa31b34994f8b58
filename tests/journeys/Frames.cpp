/*
 * Draws the game offscreen and checks what a frame costs and leaves behind: memory allocations,
 * needless redrawing, images kept by closed windows and texts lost with an old display. Most tests
 * share a fixture with a small screen and one display, and they advance the game before each
 * drawing. The last one makes a new display for each picture instead.
 */
#include "engine/render/components/PreviewStage.h"
#include "engine/render/device/Screen.h"
#include "game/Display.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/Journey.h"

// Draws frames as in a window but with a fixed time step, because on a busy machine more would happen during a frame.
struct Frames : Journey {
  Frames() { engine::Screen::Resize({320, 180}); }  // faster to draw
  ~Frames() override { engine::Screen::Resize(originalSize); }

  long AllocationsIn(int frames) {
    const long before = Allocations();
    for (int i = 0; i < frames; ++i) {
      Frame();
      display.Draw(engine::Interface::Current());
    }
    return Allocations() - before;
  }

  // Members are initialised before the constructor's body resizes the screen, so this holds the
  // former size, which the destructor restores for later tests.
  const engine::Vector2 originalSize = engine::Screen::Size();
  static constexpr bool isOffscreen = true;
  Display display{isOffscreen, engine::processorQuality};
};

TEST_F(Frames, PausedFramesAllocateNothing) {
  EnterLocation();
  app::App::Game().PauseIngame();
  EXPECT_GT(AllocationsIn(60), 0) << "the first frames do allocate, until all lists are large enough for the effects";
  EXPECT_EQ(AllocationsIn(20), 0);
}

TEST_F(Frames, WorldStandsStillBehindTheBagWithoutAGraphicsCard) {
  // The result of drawing is taken as whether the picture differs from the one before, so a first
  // call is needed to have something to compare with.
  const auto hasMoved = [&] {
    Play(0.5);
    return display.Draw(engine::Interface::Current());
  };
  EnterLocation();
  hasMoved();
  EXPECT_TRUE(hasMoved()) << "the torches burn";

  app::App::FSM().Event(app::Event::ShowEquipment);
  WaitForState("EquipmentState");
  app::App::FSM().Event(app::Event::ShowInventory);
  WaitForState("InventoryState");
  Play(1);  // until the window has faded in
  // Takes in the change from the opening of the bag, so that the next call compares two pictures
  // of the same open window.
  hasMoved();
  EXPECT_FALSE(hasMoved());
}

TEST_F(Frames, ClosedWindowKeepsNoImageOfTheHero) {
  const auto images = [&] {
    Play(1);
    display.Draw(engine::Interface::Current());
    const auto stages = engine::World::Current().All<engine::PreviewStage>();
    return std::ranges::count_if(stages, [](const auto* stage) { return stage->Output().texture; });
  };
  EnterLocation();
  app::App::FSM().Event(app::Event::ShowEquipment);
  WaitForState("EquipmentState");
  EXPECT_EQ(images(), 1);
  app::App::FSM().Event(app::Event::ShowHall);
  WaitForState("MenuState");
  EXPECT_EQ(images(), 0);
}

struct FramesInNewWindow : Journey {};

// The cache of letters and icons outlives the window, but not what is on the graphics card.
TEST_F(FramesInNewWindow, TextsAndIconsAreDrawnAgain) {
  Play(1);
  const TempFolder folder;
  const auto draw = [&] {
    const auto file = folder.path / "frame.png";
    // The display lives only for this statement, so the second picture can't use anything the
    // first one put on the graphics card.
    Display(true).Save(engine::Interface::Current(), file, 1);
    return engine::Image::ReadPng(file);
  };
  const engine::Image before = draw();
  // Compared inside EXPECT_TRUE, because EXPECT_EQ would print the pixels on failure.
  EXPECT_TRUE(draw().pixels == before.pixels);
}
