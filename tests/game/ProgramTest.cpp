/*
 * Runs the whole program offscreen, frame by frame, and checks how it starts, loads, restarts,
 * pauses and quits. The fixture gives it small tables in a temporary folder and asks for dungeon
 * 1. Start advances it to "MenuLoadingState", after which the tests use the app's services and
 * state machine. These are reached through static functions of App and not through `program`.
 */
#include "game/Program.h"

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/ui/Bar.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/States.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/TempFolder.h"

using app::App;

namespace {

// Lets the tests run even if the game's tables haven't been built.
struct FolderWithTables : TempFolder {
  FolderWithTables() { engine::Files(path).Replace("Config", config::Pack(config::SmallData())); }
};

struct ProgramTest : testing::Test {
  // Runs until the game is up. The dungeon is loaded later.
  void Start() {
    // The state machine is only asked for its state once it exists. The limit of 60 frames keeps a
    // failed start from hanging the test.
    for (int i = 0; i < 60 && !(App::HasFSM() && App::FSM().StateName() == "MenuLoadingState"); ++i) program.Frame();
  }
  FolderWithTables folder;
  // Declared after `folder`, so the program is created with the tables in place and destroyed
  // before they are.
  Program program{{.offscreen = true, .data = folder.path, .start = {.dungeon = 1}}};
};

}  // namespace

TEST_F(ProgramTest, ProgramLoadsTablesAndStartsTheGame) {
  Start();
  EXPECT_EQ(App::FSM().StateName(), "MenuLoadingState");
  EXPECT_GT(App::Service<config::Tables>().gemsMaxLevel, 0);
}

TEST_F(ProgramTest, LoadingScreenCoversTheGameWhileItLoads) {
  Start();
  const engine::Object& screen = *engine::World::Current().Find("LoadingScreen");
  const engine::Canvas& canvas = screen.Need<engine::Canvas>();
  const auto& progress = screen.Find("Panel/ProgressBar")->Need<engine::Bar>();
  program.Frame();
  EXPECT_TRUE(canvas.Enabled());
  EXPECT_NE(screen.Find("Panel/Message")->Need<engine::Label>().Text(), "");
  EXPECT_LT(progress.Amount(), 0.1f);

  loading::LoadingQueue& queue = loading::LoadingQueue::Instance();
  queue.Stop();
  program.Frame();
  EXPECT_FALSE(canvas.Enabled());
  // Both steps are done within the next frame, yet the canvas stays enabled until the one after
  // it.
  for (int step = 0; step < 2; ++step) queue.Add(1, "", [] {});
  queue.Start();
  EXPECT_TRUE(canvas.Enabled()) << "the frame in which it starts is already covered";
  program.Frame();
  EXPECT_FALSE(queue.IsLoading());
  EXPECT_TRUE(canvas.Enabled()) << "what it covers isn't complete before the next frame";
  program.Frame();
  EXPECT_FALSE(canvas.Enabled());
}

TEST_F(ProgramTest, RestartReplacesTheApp) {
  Start();
  const engine::Ref<App> old = App::Instance();
  // Two requests, as from a double click, must still lead to a single new app. The loop then waits
  // until the old one is destroyed, so that Start can't take it for the new one.
  for (int clicks = 0; clicks < 2; ++clicks) App::FSM().ChangeState(app::State::Reloading);
  while (old) program.Frame();
  Start();
  EXPECT_EQ(engine::World::Current().All<App>().size(), 1u);
  EXPECT_EQ(App::FSM().StateName(), "MenuLoadingState");
}

// Objects that still make a sound when the player quits stop it themselves, and need the sound service for that. If it
// were gone, the address sanitiser would stop this test.
TEST_F(ProgramTest, ServicesOutliveAllObjects) {
  struct Farewell : engine::Component {
    void OnDestroy() override { App::Service<presentation::SoundHandler>().RaiseEvent("Farewell"); }
  };
  Start();
  App::Service<presentation::SoundHandlerLoader>().LoadInterfaceSoundHandler();
  // There is nothing to expect here. The component is still alive when the test body ends, so its
  // OnDestroy asks for the service while the fixture takes the program down.
  engine::World::Current().PersistentScene().AddObject("Farewell").Add<Farewell>();
}

TEST(ProgramRunTest, SecondsOptionLimitsTheRunTime) {
  const FolderWithTables folder;
  Program program({.offscreen = true, .seconds = 0.25, .data = folder.path});
  program.Run();
  // At 60 frames a second, 0.25 seconds are 15 frames.
  EXPECT_EQ(engine::Time::Frame(), 15);
}

TEST_F(ProgramTest, PauseAndQuitEventsAreRaisedOnceTheGameHasStarted) {
  std::string events;
  const auto suspending = App::OnSuspend().Connect([&] { events += "suspend "; });
  const auto resuming = App::OnResume().Connect([&] { events += "resume "; });
  const auto quitting = App::OnQuit().Connect([&] { events += "quit "; });
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  EXPECT_EQ(events, "") << "there are no events before the start";

  Start();
  engine::Application::Pause(true);
  // A repeated pause adds no second "suspend" to the events.
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  engine::Application::OnQuit().RaiseSafely();
  EXPECT_EQ(events, "suspend resume quit suspend ") << "quitting ends the session, as a pause does";
}
