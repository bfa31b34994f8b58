#include <fstream>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/world/rooms/RoomFile.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/ExpectLog.h"

namespace {

// A server that offers a corrected version of a room.
struct ContentUpdates : Journey {
  ContentUpdates() : Journey({}) {}  // the normal start, not right in a dungeon
  void SetUp() override {
    create_directories(offered);
    copy_file(engine::BuiltContentFolder() / "rooms/plains/plains_room_boss.room", offered / bossRoomFile.filename());
    engine::Files(data.path).Replace(
        "services.xml", fmt::format("<services><Content address=\"{}/content/\"/></services>", server.Address()));
  }
  void TearDown() override { Quit(); }  // before its folder is deleted
  static std::string BossRoom() { return world::FindRoomFile("mineshaft/mineshaft_room_boss")->Name; }
  // The player can't get into the dungeon, and tries again.
  void FailOnce() {
    EnterHall();
    ExpectLog("isn't a room file of this version");
    app::App::FSM().Event(app::Event::GoIntoBattle);
    WaitForState("ConnectionLostState");
    WaitFor("Panel/Retry");
    Play(0.5);  // the second time, the button has appeared under the pointer
    Tap("Panel/Retry");
  }

  const std::filesystem::path bossRoomFile = engine::BuiltContentFolder() / "rooms/mineshaft/mineshaft_room_boss.room";
  ServerProcess server;
  const std::filesystem::path offered =
      server.folder.path / "content" / engine::GameVersion() / "corrected/built/rooms/mineshaft";
  TempFolder data;
};

}  // namespace

TEST_F(ContentUpdates, CorrectedFilesAreDownloaded) {
  EXPECT_EQ(BossRoom(), "mineshaft_room_boss");
  Quit();
  UseData(data.path);
  Restart();
  EnterHall();
  EXPECT_EQ(BossRoom(), "plains_room_boss");

  server.Stop();
  ExpectLog("Can't check for new content");
  Restart();
  EnterHall();
  EXPECT_EQ(BossRoom(), "plains_room_boss") << "downloaded content works without the server";
}

TEST_F(ContentUpdates, DamagedFilesAreDownloadedAgain) {
  Quit();
  UseData(data.path);
  Restart();
  EnterHall();
  const std::filesystem::path downloaded = engine::ContentFile(bossRoomFile);
  const std::string rubbish(file_size(downloaded), '#');
  std::ofstream(downloaded) << rubbish;
  Restart();
  FailOnce();
  EnterLocation();
  EXPECT_EQ(BossRoom(), "plains_room_boss");
}

TEST_F(ContentUpdates, BrokenDownloadsDontBlockTheGame) {
  std::ofstream(offered / bossRoomFile.filename()) << "rubbish";
  Quit();
  UseData(data.path);
  Restart();
  FailOnce();  // the file is downloaded again
  FailOnce();  // from now on, the game uses its own file
  EnterLocation();
  EXPECT_EQ(BossRoom(), "mineshaft_room_boss");
}
