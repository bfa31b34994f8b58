/*
 * Tests the storage that keeps the tables in a file and loads them from there. A test saves a
 * packed document, either directly or as an answer from the server, then loads it and compares the
 * events, the timestamp and the tables in memory. The results of a load arrive through the main
 * thread's queue, which the fixture runs by hand.
 */
#include "game/config/Locations.h"
#include "game/config/StuffStorage.h"

#include "engine/core/MainThread.h"
#include "engine/data/Base64.h"
#include "engine/data/LZ4.h"
#include "game/config/ClientConfig.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

using namespace config;

namespace {

std::string Packed(const std::function<void(StuffStorageData&)>& change) {
  StuffStorageData data = SmallData();
  change(data);
  return Pack(data);
}

std::string WithFirstDungeon(std::string id) {
  return Packed([&](auto& data) { Fill(data.Dungeons, {EmptyDungeon(id)}); });
}

// Each test gets a folder of its own. It is declared before the storage, so it exists first and is
// removed last.
class StuffStorageTest : public testing::Test {
 protected:
  // Loads the tables and returns the events raised. After "later: " come those that were posted to the main thread.
  std::string Load() {
    std::string events;
    // The handlers write to the local string, so the connections must not outlive this call.
    const auto failed = storage.OnLoadingFailed.Connect([&] { events += "failed "; });
    const auto progress = storage.OnProgressChanged.Connect([&] { events += "progress "; });
    const auto complete = storage.OnLoaded.Connect([&] { events += "complete "; });
    storage.Load();
    // Marks the point where Load has returned. An event raised directly inside it would end up in
    // front of this text.
    events += "later: ";
    engine::MainThread::RunPosted();
    return events;
  }

  TempFolder folder;
  StuffStorage storage{engine::Files(folder.path)};
};

}  // namespace

TEST_F(StuffStorageTest, TablesFromTheServerAreLoaded) {
  storage.SaveServersTables({.lastModified = 7, .bodyLz4Base64 = engine::ToBase64(WithFirstDungeon("gallery"))});
  storage.SaveServersTables({.lastModified = 9, .bodyLz4Base64 = ""});  // sent if the tables are up to date
  // The second answer brings no tables, so the timestamp remains 7 and does not become 9.
  EXPECT_EQ(StuffStorage::Timestamp(), 7);
  EXPECT_EQ(Load(), "later: progress complete ");
  EXPECT_EQ(storage.Dungeons.At(0).Id, "gallery");

  storage.Save(WithFirstDungeon("crypt"), 8);
  Load();
  EXPECT_EQ(storage.Dungeons.At(0).Id, "crypt");
}

TEST_F(StuffStorageTest, FailedLoadKeepsTheOldTablesAndRequestsNewOnes) {
  storage.Save(WithFirstDungeon("gallery"), 7);
  Load();

  const std::string whole = WithFirstDungeon("crypt");
  // The files fail at successive stages: unpacking, parsing, reading a field of the wrong type,
  // and finally the check for missing tables.
  const std::pair<std::string, const char*> cases[] = {
      {whole.substr(0, whole.size() - 1), "LZ4 block is corrupted"},
      {engine::LZ4::Compress("{\"Gems\":[{}"), "Can't read the tables: "},
      {engine::LZ4::Compress("null"), "Can't read the tables: "},
      {engine::LZ4::Compress(R"({"Gems":[{},{"Level":"x"}]})"), "Gems[1].Level: expected a whole number, found text"},
      {Packed([](auto& data) { data.Leveling.reset(); }), "Leveling: the table is missing"},
  };
  for (const auto& [file, reason] : cases) {
    ExpectLog(reason);
    storage.Save(file, 8);
    EXPECT_EQ(Load(), "later: failed ");
    // Saving set the timestamp to 8, and the failure resets it. Otherwise the server would regard
    // the broken file as up to date and not send its tables again.
    EXPECT_EQ(StuffStorage::Timestamp(), 0) << "the server sends newer tables only";
    // The dungeon from the first load is still there, so a failed load must not touch the tables
    // in memory before it is sure of the new ones.
    EXPECT_EQ(storage.Dungeons.At(0).Id, "gallery");
  }
}

TEST_F(StuffStorageTest, LoadFailsWithoutAFile) {
  // Nothing was saved in the new folder. The failure is still reported through the queue, as with
  // a damaged file.
  ExpectLog("Config");
  EXPECT_EQ(Load(), "later: failed ");
}
