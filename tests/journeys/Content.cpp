/*
 * Starts the game with a data folder whose services.xml points at a local server, and checks which
 * copy of one room it plays. The server offers the plains boss room under the file name of the
 * mineshaft boss room, so the Name of the loaded room tells the two copies apart. Both tests end
 * the running game, switch the data folder and start again, because the address has to be there
 * when the game starts.
 */
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/world/rooms/RoomFile.h"
#include "tests/journeys/support/Journey.h"
#include "tests/journeys/support/ServerProcess.h"
#include "tests/support/ExpectLog.h"

namespace {

// Somebody who runs a server has mended a room.
struct Content : Journey {
  Content() : Journey({}) {}
  void SetUp() override {
    const auto offered = server.Folder.path / "content" / engine::GameVersion() / "mended/built/rooms/mineshaft";
    const auto rooms = engine::BuiltContentFolder() / "rooms";
    create_directories(offered);
    copy_file(rooms / "plains/plains_room_boss.room", offered / "mineshaft_room_boss.room");
    engine::Files(data.path).Replace(
        "services.xml", fmt::format("<services><Content address=\"{}/content/\"/></services>", server.Address()));
  }
  void TearDown() override { End(); }  // while its folder is still there
  static std::string BossRoom() { return world::FindRoomFile("mineshaft/mineshaft_room_boss")->Name; }

  ServerProcess server;
  TempFolder data;
};

}  // namespace

TEST_F(Content, ThatWasMendedReachesThePlayer) {
  EXPECT_EQ(BossRoom(), "mineshaft_room_boss");
  End();
  UseData(data.path);
  StartAgain();
  EnterHall();
  EXPECT_EQ(BossRoom(), "plains_room_boss");

  // From here on, the room can only come from what the previous start has stored.
  server.Stop();
  ExpectLog("No further content could be fetched");
  StartAgain();
  EnterHall();
  EXPECT_EQ(BossRoom(), "plains_room_boss") << "he has it, even if nobody answers";
}

TEST_F(Content, ThatIsDamagedComesAgain) {
  End();
  UseData(data.path);
  StartAgain();
  EnterHall();
  const auto file = engine::ContentFile(engine::BuiltContentFolder() / "rooms/mineshaft/mineshaft_room_boss.room");
  // Just as long as the real file, so its size doesn't give the damage away.
  const std::string damaged(file_size(file), '#');
  engine::Files(file.parent_path()).Replace(file.filename().string(), damaged);
  StartAgain();
  EnterHall();
  ExpectLog("is not a room of this version");
  app::App::FSM().Event(app::events::GoIntoBattle);
  WaitForState("ConnectionLostState");
  WaitFor("Panel/Retry");
  Tap("Panel/Retry");
  EnterLocation();
  EXPECT_EQ(BossRoom(), "plains_room_boss");
}
