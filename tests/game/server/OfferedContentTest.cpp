/*
 * Checks which files the server offers for download and how it answers requests for them. Offer()
 * writes a file below the folder of a version, and List() fetches the list through Handle() as a
 * game would, so its wire format is tested as well.
 */
#include "game/server/OfferedContent.h"

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

namespace {

struct OfferedContentTest : testing::Test {
  // The first folder in path becomes the bundle, and the rest is the path within it.
  void Offer(const std::string& path, const std::string& text = "text") const {
    const std::filesystem::path file = folder.path / "0.1.0" / path;
    engine::Files(file.parent_path()).Write(file.filename().string(), text);
  }
  std::vector<online::OfferedFile> List() {
    return engine::FromWire<online::ContentList>(content.Handle("0.1.0/list.json").body).files;
  }

  TempFolder folder;
  server::OfferedContent content{folder.path};
};

}  // namespace

TEST_F(OfferedContentTest, FilesThatGamesWouldRejectAreSkipped) {
  Offer("crypt/rooms/hall.room");
  const char* oddFiles[] = {
      "crypt/rooms/hall copy.room",
      "crypt/rooms/.hall.room.swp",
      "crypt/rooms/hall.room~",
      "old crypt/rooms/gate.room",
      "tower/rooms/hall.room",  // the crypt already has this path
      "tower/list.json",        // the name of the list itself
  };
  for (const char* odd : oddFiles) {
    Offer(odd);
    // Each skipped file has to be named in the log.
    ExpectLog(odd);
  }
  const auto files = List();
  ASSERT_EQ(files.size(), 1u);
  EXPECT_EQ(files[0].bundle + "/" + files[0].path, "crypt/rooms/hall.room");
}

TEST_F(OfferedContentTest, ListReflectsChangedFiles) {
  Offer("crypt/a.txt", "old");
  const auto before = List();
  Offer("crypt/a.txt", "newer");
  // The same content object answers both times, so it must notice that the file has changed.
  const auto after = List();
  EXPECT_EQ(after.at(0).size, 5);
  EXPECT_NE(after[0].hash, before.at(0).hash);
  EXPECT_NE(after[0].version, before[0].version);
  EXPECT_EQ(content.Handle("0.1.0/crypt/a.txt").body, "newer");
}

TEST_F(OfferedContentTest, InvalidPathsAreNotFound) {
  Offer("a.txt");
  // The first path would lead to the existing file if it were resolved, so it has to be refused
  // for its form. The long ones must give an ordinary answer, too, not an exception from the file
  // system.
  for (const std::string& path : {std::string("0.1.0/../0.1.0/a.txt"), std::string("0.1.0//a.txt"),
                                  std::string(300, 'a'), std::string(1'000'000, 'a')})
    EXPECT_EQ(content.Handle(path).status, 404) << path.size();
}
