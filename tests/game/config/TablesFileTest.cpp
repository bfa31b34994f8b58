/*
 * Saves packed tables in a temporary folder, loads them again and checks which tables and which
 * timestamp remain, above all after a failed load. The helpers change one thing in a small valid
 * document and pack it, so the rest of the file can't be the cause of an error.
 */
#include <gmock/gmock.h>

#include "game/config/Locations.h"
#include "game/config/TablesFile.h"

#include "engine/data/Base64.h"
#include "engine/data/LZ4.h"
#include "game/config/ClientConfig.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/TempFolder.h"

using namespace config;

namespace {

std::string Packed(const std::function<void(TablesDocument&)>& change) {
  TablesDocument document = SmallData();
  change(document);
  return Pack(document);
}

std::string WithFirstDungeon(std::string id) {
  return Packed([&](auto& data) { Fill(data.Dungeons, {EmptyDungeon(id)}); });
}

class TablesFileTest : public testing::Test {
 protected:
  // Returns the error, which is empty if the tables were loaded.
  std::string Load() {
    try {
      storage.Load();
      return {};
    } catch (const std::exception& error) {
      return error.what();
    }
  }

  TempFolder folder;
  // Declared after the folder because members are initialized in this order and the path must
  // exist first.
  TablesFile storage{engine::Files(folder.path)};
};

}  // namespace

TEST_F(TablesFileTest, TablesFromTheServerAreLoaded) {
  storage.SaveServersTables({.lastModified = 7, .bodyLz4Base64 = engine::ToBase64(WithFirstDungeon("gallery"))});
  // The empty body changes neither the file nor the timestamp, which stays 7 instead of becoming
  // 9.
  storage.SaveServersTables({.lastModified = 9, .bodyLz4Base64 = ""});  // sent if the tables are up to date
  EXPECT_EQ(TablesFile::Timestamp(), 7);
  EXPECT_EQ(Load(), "");
  EXPECT_EQ(storage.dungeons.At(0).id, "gallery");

  storage.Save(WithFirstDungeon("crypt"), 8);
  Load();
  EXPECT_EQ(storage.dungeons.At(0).id, "crypt");
}

TEST_F(TablesFileTest, FailedLoadKeepsTheOldTablesAndRequestsNewOnes) {
  storage.Save(WithFirstDungeon("gallery"), 7);
  Load();

  const std::string whole = WithFirstDungeon("crypt");
  // The cases fail at different stages: unpacking, parsing, reading the fields and building the
  // tables. The file that is one byte short is broken as LZ4; the others unpack well.
  const std::pair<std::string, const char*> cases[] = {
      {whole.substr(0, whole.size() - 1), "LZ4 block is corrupted"},
      {engine::LZ4::Compress("{\"Gems\":[{}"), "Can't read the tables: "},
      {engine::LZ4::Compress("null"), "Can't read the tables: "},
      {engine::LZ4::Compress(R"({"Gems":[{},{"Level":"x"}]})"), "Gems[1].Level: expected a whole number, found text"},
      {Packed([](auto& data) { data.Leveling.reset(); }), "Leveling: the table is missing"},
  };
  for (const auto& [file, reason] : cases) {
    storage.Save(file, 8);
    EXPECT_THAT(Load(), testing::HasSubstr(reason));
    // The file was saved with 8. If that number stayed, the server would take the tables for
    // current and not send them again.
    EXPECT_EQ(TablesFile::Timestamp(), 0) << "the server sends newer tables only";
    EXPECT_EQ(storage.dungeons.At(0).id, "gallery");
  }
}

TEST_F(TablesFileTest, LoadFailsWithoutAFile) {
  EXPECT_THAT(Load(), testing::HasSubstr("Config"));
}
