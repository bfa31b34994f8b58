#include "game/model/account/Data.h"

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/model/save/Save.h"
#include "game/online/PlayerRecords.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

namespace {

constexpr const char* key = "local_player_save";
constexpr const char* backupKey = "local_player_save_backup";

struct DataTest : testing::Test {
  // What a start of the program does.
  model::Player& Start() {
    data = std::make_unique<model::Data>(GameTables(), around, around.random, around.analytics, files);
    data->LoadLocalSave();
    data->ParseSave();
    return data->Player();
  }
  void Pass(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
      engine::Time::Advance(1.0 / 60);
      data->Update();
    }
  }
  static std::string Stored(const char* under = key) { return engine::Settings::Current().Get(under); }

  TestWorld world;
  const TempFolder folder;
  const engine::Files files{folder.path};
  Surroundings around{GameTables()};
  std::unique_ptr<model::Data> data;
};

}  // namespace

TEST_F(DataTest, WritesALittleLaterWhatHasChanged) {
  Start().ChangeHard(5, "gift");
  Pass(3.1);
  const std::string first = Stored();
  EXPECT_NE(first.find(R"("hrd":5)"), std::string::npos);
  Pass(10);
  EXPECT_EQ(Stored(), first);
  data->Player().ChangeHard(1, "gift");
  data->ForceSave();
  EXPECT_EQ(Start().Hard, 6);
}

TEST_F(DataTest, KeepsTheTextOfASaveThatItCannotRead) {
  const struct {
    const char* text;
    const char* log;
  } cases[] = {
      {R"({"save":{"hrd":)", "Error during loading local save"},
      {R"({"save":{"chs":[{"cid":"troll_male"}]}})", "troll_male"},
  };
  for (const auto& [text, log] : cases) {
    engine::Settings::Current().Set(key, text);
    ExpectLog(log);
    Start().ChangeHard(5, "gift");
    data->ForceSave();
    EXPECT_EQ(Stored(backupKey), text);
    EXPECT_EQ(Start().Hard, 5);
  }
}

TEST_F(DataTest, TakesTheFileOfAnOlderVersionOnce) {
  Start().ChangeHard(5, "gift");
  data->ForceSave();
  files.Replace("Save", R"({"hrd":9})");
  EXPECT_EQ(Start().Hard, 9);
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_NE(Stored(backupKey).find(R"("hrd":5)"), std::string::npos);

  files.Replace("Save", "no save");
  ExpectLog("Error during loading local save");
  EXPECT_EQ(Start().Hard, 9);
  EXPECT_TRUE(files.Exists("Save.damaged"));
}

TEST_F(DataTest, TheServersSaveCountsForWhoHasNoneOrHasJustRegistered) {
  const struct {
    const char* here;
    bool registers;
    int hard;
  } cases[] = {{"", false, 9}, {R"({"save":{"hrd":5}})", false, 5}, {R"({"save":{"hrd":5}})", true, 9}};
  for (const auto& [here, registers, hard] : cases) {
    engine::Settings::Current().Set(key, here);
    data = std::make_unique<model::Data>(GameTables(), around, around.random, around.analytics, files);
    data->LoadLocalSave();
    data->SetServerProfile({.playerSave = R"({"hrd":9})"}, registers);
    data->ParseSave();
    EXPECT_EQ(data->Player().Hard, hard) << here << registers;
  }
}

TEST_F(DataTest, AnAccountOfASingleStartIsNeverWritten) {
  data = std::make_unique<model::Data>(GameTables(), around, around.random, around.analytics, files);
  data->Player().ChangeHard(5, "gift");
  Pass(4);
  data->ForceSave();
  EXPECT_EQ(Stored(), "");
}

TEST_F(DataTest, CountdownsGoOnWhileNobodyPlays) {
  model::PlayerTimers& timers = Start().Timers;
  timers.GetOrCreateTimer("market").Start(std::chrono::hours(2));
  timers.GetOrCreateTimer("never").Start(std::chrono::hours(24 * 8));
  EXPECT_FALSE(timers.GetOrCreateTimer("never").IsRunning()) << "nothing waits for more than a week";
  data->ForceSave();
  around.now = around.now + std::chrono::hours(1);
  int ended = 0;
  model::PTimer& market = Start().Timers.GetOrCreateTimer("market");
  EXPECT_TRUE(market.IsRunning());
  const auto listening = market.OnEnded.Connect([&] { ++ended; });
  around.now = around.now + std::chrono::hours(1);
  Pass(1);
  EXPECT_EQ(ended, 1);
  data->ForceSave();
  EXPECT_FALSE(Start().Timers.GetOrCreateTimer("market").IsRunning());
}
