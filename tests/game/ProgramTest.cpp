#include "game/Program.h"

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/CommonUI.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/app/SceneLoaderWithCallbacks.h"
#include "game/app/StateMachine.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/TempFolder.h"

using app::App;

namespace {

// Where no tables are built, these do.
struct FolderWithTables : TempFolder {
  FolderWithTables() { engine::Files(path).Replace("Config", config::Pack(config::SmallData())); }
};

// The game itself is there; the share of its states is still to come.
constexpr float atTheGate = 300 / 1290.0f;

struct ProgramTest : testing::Test {
  void Frames(int count) {
    for (int i = 0; i < count; ++i) program.Frame();
  }
  FolderWithTables folder;
  Program program{{.offscreen = true, .data = folder.path}};
};

}  // namespace

TEST_F(ProgramTest, StartsAndWaitsAtTheGate) {
  Frames(60);
  EXPECT_EQ(App::FSM().StateName(), "InitState");
  EXPECT_FLOAT_EQ(app::GlobalLoadingQueue::Root()->LoadingProgress(), atTheGate);
  EXPECT_EQ(app::GlobalLoadingQueue::Root()->LoadingMessage(), "Knocking at the gate");
}

TEST_F(ProgramTest, ShowsTheLoadingScreenFromTheStartOfAModuleToItsEnd) {
  Frames(60);
  app::LoadingInterface& loading = *App::CommonUI().Loading;
  engine::Object& screen = loading.Owner();
  EXPECT_EQ(screen.Find("Panel/Message")->Need<engine::Label>().Text(), "Knocking at the gate");
  EXPECT_FLOAT_EQ(screen.Find("Panel/ProgressBar")->Need<engine::Bar>().Amount(), atTheGate);

  const engine::Canvas& canvas = screen.Need<engine::Canvas>();
  const auto module = std::make_shared<app::EmptyModule>(1.0f);
  EXPECT_TRUE(canvas.Enabled());
  loading.AttachModule(module);
  EXPECT_FALSE(canvas.Enabled());
  module->LoadModule();
  EXPECT_TRUE(canvas.Enabled());
  module->ModuleLoaded();
  EXPECT_FALSE(canvas.Enabled());
}

TEST_F(ProgramTest, StartsAnewWithOneRootAndNothingOfTheOldFlow) {
  Frames(60);
  const engine::Ref<App> old = App::Instance();
  int callbacks = 0;
  app::SceneLoaderWithCallbacks::LoadInit([&] { ++callbacks; });
  app::SceneLoaderWithCallbacks::LoadInit([&] { callbacks += 100; });  // one is under way
  Frames(60);
  EXPECT_EQ(callbacks, 1);
  EXPECT_FALSE(old);
  EXPECT_EQ(engine::World::Current().All<App>().size(), 1u);
  EXPECT_EQ(App::FSM().StateName(), "InitState");
  EXPECT_FLOAT_EQ(app::GlobalLoadingQueue::Root()->LoadingProgress(), atTheGate);
}

TEST(Program, RunsForTheTimeThatIsAskedFor) {
  const FolderWithTables folder;
  Program program({.offscreen = true, .seconds = 0.5, .data = folder.path});
  program.Run();
  EXPECT_EQ(engine::Time::Frame(), 30);
}

TEST_F(ProgramTest, TellsOfPausesOnceItHasStartedAndOfTheEnd) {
  std::string heard;
  const auto suspending = App::OnSuspend().Connect([&] { heard += "suspend "; });
  const auto resuming = App::OnResume().Connect([&] { heard += "resume "; });
  const auto quitting = App::OnQuit().Connect([&] { heard += "quit "; });
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  EXPECT_EQ(heard, "") << "nobody is there yet";

  Frames(60);
  engine::Application::Pause(true);
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  engine::Application::OnQuit().RaiseEach();
  EXPECT_EQ(heard, "suspend resume quit suspend ");
}
