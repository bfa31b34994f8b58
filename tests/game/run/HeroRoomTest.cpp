#include "game/run/HeroRoom.h"

#include "engine/data/Folders.h"
#include "game/app/Gates.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffTables.h"
#include "game/presentation/sound/SoundHandler.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/TestPools.h"

namespace {
struct HeroRoomTest : testing::Test, CombatFixture {};
}  // namespace

// The agents are needed for the monsters of the next room.
TEST_F(HeroRoomTest, MonstersLeftBehindLoseTheirAgents) {
  Monster& monster = Add({3, 0});
  creatures::MonstersIn(room).OrdinaryMonsters.push_back(monster);
  monster.AttachAgent();
  ASSERT_TRUE(monster.Movement().AttachedAgent());

  engine::Assets assets{{engine::ContentFolder()}};
  assets::ResourceManager resources{assets};
  const config::StuffTables stuff;
  const app::Gates gates;
  presentation::SoundHandler sound;
  auto& rooms = TestWorld::Add("Rooms").Add<TestRoomsPool>();
  run::HeroRoom({game, resources, stuff, gates, sound, rooms}, &nav).Leave(room);
  EXPECT_FALSE(monster.Movement().AttachedAgent());
}
