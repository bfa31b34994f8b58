/*
 * Checks what happens to a monster that the hero leaves behind in a room. The fixture puts one
 * monster into the room's list of ordinary monsters; each test then gives it an agent or a burning
 * sound, calls Leave() and looks at what remains. Leave() builds a HeroRoom from fresh parts on
 * each call, so the room and the monster carry the state.
 */
#include "game/run/HeroRoom.h"

#include "engine/audio/Audio.h"
#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/assets/Templates.h"
#include "game/config/Tables.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/TestPools.h"

namespace {

struct HeroRoomTest : testing::Test, CombatFixture {
  // The member initializer of monster has already run at this point, so the reference is bound.
  HeroRoomTest() { creatures::MonstersIn(room).ordinaryMonsters.push_back(monster); }
  void Leave() {
    engine::Assets assets{{engine::ContentFolder()}};
    assets::Templates templates{assets};
    const config::Tables tables;
    const app::Gates gates;
    presentation::SoundHandler sound;
    auto& rooms = TestWorld::Add("Rooms").Add<TestRoomsPool>();
    run::HeroRoom({game, templates, tables, gates, sound, rooms}, &nav).Leave(room);
  }

  Monster& monster = Add({3, 0});
};

}  // namespace

// The agents are needed for the monsters of the next room.
TEST_F(HeroRoomTest, MonstersLeftBehindLoseTheirAgents) {
  monster.AttachAgent();
  ASSERT_TRUE(monster.Movement().AttachedAgent());
  Leave();
  EXPECT_FALSE(monster.Movement().AttachedAgent());
}

// For example, the player may open the portal to the boss while the monsters around the hero are on fire.
TEST_F(HeroRoomTest, MonstersLeftBehindAreNotHeardBurning) {
  const engine::Audio audio{engine::ContentFolder(), engine::AudioOutput::None};
  auto& loader = app::App::Service<presentation::SoundHandlerLoader>();
  loader.LoadCommonSoundHandlers(config::PlayerClass::Dwarf);
  presentation::GameSounds::Ready(loader);
  const auto fire = std::make_shared<combat::DamageOverTimeEffect>();
  fire->duration = 5;
  fire->sfxID = "eff_burn";
  monster.TakeDamageOverTime(fire);
  // One voice has to be heard first; otherwise the zero after Leave() would prove nothing.
  ASSERT_EQ(audio.VoiceCount(), 1u);
  Leave();
  EXPECT_EQ(audio.VoiceCount(), 0u);
}
