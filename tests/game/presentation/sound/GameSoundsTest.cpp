/*
 * Plays music, effects, skills and strikes through GameSounds and the hero, and checks which
 * sounds begin and how many voices go on. The fixture registers the game, loads the common and
 * theme handlers and then hands the loader to GameSounds::Ready. Sounds reported by the audio's
 * onPlayed hook gather in one list, which Played hands out and empties, so an expectation covers
 * what began since the previous one. VoiceCount tells what is still sounding. World time and audio
 * time advance separately, through Seconds and audio.Update.
 */
#include "game/presentation/sound/GameSounds.h"

#include "engine/audio/Audio.h"
#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/CreatureSounds.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemPrices.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/world/payloads/AttackPayloadManager.h"
#include "tests/support/CombatFixture.h"
#include "tests/support/GameTables.h"

namespace {

using presentation::DamageSfxEnum;
using presentation::GameSounds;
using State = GameSounds::State;

struct GameSoundsTest : testing::Test, CombatFixture {
  GameSoundsTest() {
    app::App::SetGame(game);
    // The game shares this location with the fixture, so a test can still change it later, as the
    // boss test does with isBossFight.
    game.SetLocation(location);
    audio.onPlayed = [this](const std::string& sound) { played.push_back(sound); };
    loader.LoadCommonSoundHandlers(config::PlayerClass::Dwarf);
    loader.LoadThemeSoundHandler(config::Theme::Catacomb);
    GameSounds::Ready(loader);
  }
  // Replaces the hero's basic attacks by a single one and starts it. The first part is a wind-up
  // without a payload, the second carries the strike, so the blow falls after windUp seconds: at
  // once for 0, after a second for 1.
  void StrikeAfter(float windUp) {
    const auto attack = std::make_shared<combat::BasicAttack>();
    attack->parts = {{.duration = windUp},
                     {.duration = 0.5f, .payloads = {{.area = std::make_shared<combat::CircularArea>(2.0f)}}}};
    hero.Attacker().basicAttacks = {attack};
    hero.Send(creatures::Event::Attack);
  }
  // The exchange leaves an empty list behind, so calling this without using the result discards
  // what has sounded so far.
  std::vector<std::string> Played() { return std::exchange(played, {}); }
  using Sounds = std::vector<std::string>;

  std::shared_ptr<config::Location> location = std::make_shared<config::Location>();
  // Sounds come from the content folder, so the names expected in these tests have to match that
  // content.
  engine::Audio audio{engine::ContentFolder(), engine::AudioOutput::None};
  presentation::SoundHandlerLoader& loader = app::App::Service<presentation::SoundHandlerLoader>();
  std::vector<std::string> played;
};

}  // namespace

// In the dungeon, the music is accompanied by its ambience, "crypt".
TEST_F(GameSoundsTest, MusicFollowsTheSituation) {
  GameSounds::PlayMusicMenu();
  // Asking for the music that already plays starts nothing: the list holds one "by_the_fire" for
  // two calls.
  GameSounds::PlayMusicMenu();
  EXPECT_EQ(Played(), Sounds{"by_the_fire"});
  GameSounds::PlayMusicShop();
  EXPECT_EQ(Played(), Sounds{"counting_coins"});
  GameSounds::PlayBattleMusic();
  EXPECT_EQ(Played(), (Sounds{"crypt", "silent_choir"}));
  GameSounds::PlayBossFightMusic();
  EXPECT_EQ(Played(), (Sounds{"crypt", "king_wakes"}));
  // Six sounds have begun by now, one each for menu and shop and two each for battle and boss.
  // Only the last pair remains, because a change of music ends what played before, ambience
  // included.
  EXPECT_EQ(audio.VoiceCount(), 2u);
  GameSounds::StopAllMusic();
  EXPECT_EQ(GameSounds::CurrentState(), State::Menu);
}

TEST_F(GameSoundsTest, BossOnlyRunStartsWithTheBossMusic) {
  // Must be set before the music starts, since PlayBattleMusic then enters the boss state
  // directly.
  location->isBossFight = true;
  GameSounds::PlayBattleMusic();
  EXPECT_EQ(GameSounds::CurrentState(), State::Boss);
  EXPECT_EQ(Played(), (Sounds{"crypt", "king_wakes"}));
}

TEST_F(GameSoundsTest, EffectSoundStopsWithTheLastAffectedCreature) {
  const Monster &first = Add({1, 0}), &second = Add({2, 0});
  GameSounds::PlayEffect("eff_burn", first.Owner());
  // The second burning creature starts no second sound, but it is remembered as a user of the
  // first one.
  GameSounds::PlayEffect("eff_burn", second.Owner());
  GameSounds::PlayEffect("eff_stun", second.Owner());
  EXPECT_EQ(Played(), (Sounds{"burning", "stunned"}));
  // Ends "stunned", which only this creature had, while "burning" goes on for the first creature.
  // That leaves one of two voices.
  GameSounds::StopAllEffectsOn(second.Owner());
  EXPECT_EQ(audio.VoiceCount(), 1u);
  GameSounds::StopEffect("eff_burn", first.Owner());
  EXPECT_EQ(audio.VoiceCount(), 0u);
}

TEST_F(GameSoundsTest, EffectSoundResumesAfterTheMenu) {
  GameSounds::PlayBattleMusic();
  GameSounds::PlayEffect("eff_burn", Add({1, 0}).Owner());
  GameSounds::PlayMusicMenu();
  // Drops the sounds of the preparation, so that the check below sees only what the return to
  // battle starts.
  Played();
  // The effect isn't requested again, yet "burning" is heard: effects outlive the menu as long as
  // nobody stops them.
  GameSounds::PlayBattleMusic();
  EXPECT_EQ(Played(), (Sounds{"crypt", "silent_choir", "burning"}));
}

TEST_F(GameSoundsTest, AuraSoundLastsAsLongAsTheAura) {
  const auto skill = std::make_shared<combat::Skill>();
  skill->sfxID = "fire_lasting";
  // The tick of 9 is longer than the duration of 1, so the aura doesn't hit a second time and
  // "air_hit" appears just once.
  skill->parts = {{.payloads = {{.durationType = combat::Payload::DurationTypes::Constant,
                                 .duration = 1,
                                 .tick = 9,
                                 .area = std::make_shared<combat::CircularArea>(2.0f)}}}};
  const auto execution = std::make_shared<combat::AttackExecution>(skill, &hero);
  auto& payloads = app::Session<world::AttackPayloadManager>();
  payloads.LaunchPayload(combat::ShareStrike(execution, skill->parts[0].payloads[0]), &hero);
  payloads.Update();
  EXPECT_EQ(Played(), (Sounds{"air_hit", "lasting"}));
  GameSounds::StopSkillChanneling(skill->sfxID);  // the cast is over, which also stops the sound of the aura
  payloads.Update();
  EXPECT_EQ(Played(), Sounds{"lasting"}) << "it starts again";

  // Longer than the aura's duration of 1. The loop still sounds after that, because the aura ends
  // only when the payload manager is updated.
  Seconds(1.1);
  audio.Update(5);  // the hit fades away
  EXPECT_EQ(audio.VoiceCount(), 1u);
  payloads.Update();
  EXPECT_EQ(audio.VoiceCount(), 0u);
}

TEST_F(GameSoundsTest, SkillSoundsUntilTheCastIsOver) {
  const auto skill = std::make_shared<combat::Skill>();
  skill->sfxID = "fire_lasting";
  skill->parts = {{.duration = 0.5f}};
  hero.Attacker().SetPreparedAttack(skill);
  hero.Send(creatures::Event::Attack);
  // The cast takes 0.5 seconds: at 0.3 it is still going on, and after the next 0.5, at 0.8, it is
  // over and its loop has to be gone.
  Seconds(0.3);
  audio.Update(5);  // only a loop is left
  EXPECT_EQ(audio.VoiceCount(), 1u);
  Seconds(0.5);
  EXPECT_EQ(audio.VoiceCount(), 0u);
}

// This matters for heavy monsters, which lift their weapon a second before they strike.
TEST_F(GameSoundsTest, SwingSoundsShortlyBeforeTheStrike) {
  hero.Sound().SetDefaultEvents({"Hero"});
  StrikeAfter(1);
  // The strike comes after 1 second. Silence at 0.8 and a swing by 0.9 place the sound between 0.1
  // and 0.2 seconds ahead of it; at 1.4 the strike is past and no second swing has followed.
  Seconds(0.8);
  EXPECT_EQ(Played(), Sounds{});
  Seconds(0.1);
  EXPECT_EQ(Played(), Sounds{"swing_axe"});
  Seconds(0.5);
  EXPECT_EQ(Played(), Sounds{});
}

TEST_F(GameSoundsTest, DyingMonsterCriesOnce) {
  Monster& monster = Add({1, 0});
  StrikeAfter(0);
  Seconds(0.4);
  EXPECT_EQ(Played(), Sounds{"middle_hurt"});
  // Leaves the monster a single point of life, so that the next strike kills it.
  monster.Stats().damageTaken = monster.Stats().MaximumLife() - 1;
  Seconds(1);
  audio.Update(1);
  StrikeAfter(0);
  Seconds(0.4);
  // The deadly strike gives the death cry alone, without "middle_hurt" before it.
  EXPECT_EQ(Played(), Sounds{"middle_death"});
}

TEST_F(GameSoundsTest, MaterialsDetermineTheHitSound) {
  using enum DamageSfxEnum;
  // Gore sounds like leather, but only as a target.
  const struct {
    DamageSfxEnum attacker, target;
    Sounds expected;
  } cases[] = {
      {Iron, Rock, {"hit_rock"}},   {Rock, Iron, {"hit_rock"}}, {Arrow, Leather, {"hit_arrow"}},
      {Arrow, Gore, {"hit_arrow"}}, {Gore, Arrow, {}},          {NoSfx, Rock, {}},
  };
  for (const auto& [attacker, target, expected] : cases) {
    // Keeps the cases apart in both clocks, since "hit_rock" is expected twice in a row.
    Seconds(1);
    audio.Update(1);
    GameSounds::PlayDamageSound(attacker, target);
    EXPECT_EQ(Played(), expected) << engine::NameOf(attacker) << " " << engine::NameOf(target);
  }
}

TEST_F(GameSoundsTest, WeaponDeterminesTheSwingSound) {
  const auto hammer = std::make_shared<model::Gear>();
  hammer->slot = config::GearTypeEnum::Weapon;
  hammer->id = "UnisexDwarfWeapon2b16";
  model::Equipment worn(GameTables());
  const auto strike = [&] {
    // The sounds depend on the gear that was worn at this call, so it has to be repeated after
    // each change of equipment and before the attack.
    hero.Sound().UpdateSfx(worn, GameTables());
    hero.Sound().SetDefaultEvents({"Hero"});
    hero.Sound().AttackDefault();
    return Played();
  };
  worn.PutOn(hammer);
  EXPECT_EQ(strike(), Sounds{"swing_great"});
  // Placing null empties the slot, which brings back the swing of the default "Hero" events.
  worn.At(hammer->slot).PlaceItem(nullptr);
  EXPECT_EQ(strike(), Sounds{"swing_axe"}) << "an ordinary weapon";
}
