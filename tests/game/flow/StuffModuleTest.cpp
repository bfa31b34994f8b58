/*
 * Loads game data through flow::StuffModule, first from an empty folder and then from a saved
 * pack, and checks what the module reports.
 */
#include "game/flow/StuffModule.h"

#include "engine/core/MainThread.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

TEST(StuffModuleTest, ModuleReportsTheResultOfTheLoad) {
  const TempFolder folder;
  config::StuffStorage storage{engine::Files(folder.path)};
  constexpr float loadingWeight = 20;

  flow::StuffModule failing(loadingWeight, storage);
  std::string reason;
  const auto failed = failing.OnLoadingFailed.Connect([&](const std::string& error) { reason = error; });
  ExpectLog("Config");
  failing.LoadModule();
  EXPECT_TRUE(failing.IsLoading()) << "results come in a later frame";
  // Delivers the result that the load has posted to the main thread.
  engine::MainThread::RunPosted();
  EXPECT_NE(reason, "");

  storage.Save(config::Pack(config::SmallData()), 1);
  flow::StuffModule module(loadingWeight, storage);
  // Both modules share one storage, so this successful load would also reach the failed module if
  // it were still connected.
  module.LoadModule();
  engine::MainThread::RunPosted();
  EXPECT_TRUE(module.IsLoaded());
  EXPECT_FALSE(failing.IsLoaded()) << "a failed module no longer listens";
}
