/*
 * Checks how SoundHandler turns event texts into sounds, including cooldowns, children, muting and
 * volume, and whether the shipped sound files agree with each other and with the game tables. Most
 * tests write a few events to a temporary file, read a handler from it and raise events by name.
 * The fixture's own audio engine has no output and serves to count voices and collect names.
 * Volume tests create a second engine that records, and compare its samples before and after a
 * change of settings.
 */
#include "game/config/ItemRecords.h"
#include "game/config/MonsterRecords.h"
#include "game/presentation/sound/SoundHandler.h"

#include <fstream>
#include <set>

#include "engine/audio/Audio.h"
#include "engine/core/Text.h"
#include "engine/core/TextLine.h"
#include "engine/data/Folders.h"
#include "engine/data/Settings.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

namespace {

using presentation::SoundHandler;

struct SoundHandlerTest : testing::Test {
  SoundHandlerTest() {
    audio.onPlayed = [this](const std::string& sound) { played.push_back(sound); };
  }
  // Each call overwrites the same file. A handler has read its events by the time it is returned,
  // so several can be made one after the other.
  SoundHandler With(const char* text) {
    const auto file = folder.path / "events.txt";
    // The stream is a temporary that closes at the end of this statement, so the text is on disk
    // before the handler reads it.
    std::ofstream(file) << text;
    return SoundHandler(file);
  }
  // Has only one sound, "hum", whose recording shows its volume.
  std::unique_ptr<engine::Audio> RecordHum() {
    create_directories(folder.path / "sounds/recipes");
    create_directories(folder.path / "built/sounds");
    std::ofstream(folder.path / "sounds/recipes/all.txt") << "sound hum -30 loop 1\n  tone 200\n";
    // A constant level instead of a wave: any sample of the recording is then proportional to the
    // volume, wherever the loop happens to be.
    engine::WriteWave(folder.path / "built/sounds/hum.1.wav", {1, engine::Samples(engine::sampleRate, 0.5f)});
    return std::make_unique<engine::Audio>(folder.path, engine::AudioOutput::Recording);
  }
  // Advances the recording by two seconds and returns its last sample. The first update gets past
  // the fade, the second records the settled level, so two results can be compared directly.
  static float Volume(engine::Audio& recorder) {
    recorder.Update(1);  // loops fade in
    recorder.Update(1);
    return recorder.Recording().back();
  }

  // Declared before the settings, which are built from its path, and therefore destroyed after
  // them.
  TempFolder folder;
  engine::Settings settings{folder.path};
  TestWorld world;
  engine::Audio audio{engine::ContentFolder(), engine::AudioOutput::None};
  std::vector<std::string> played;
};

}  // namespace

TEST_F(SoundHandlerTest, LoopPlaysOnceUntilItIsStopped) {
  SoundHandler root = With("Play play burning\nStop stop burning\n");
  root.RaiseEvent("Play");
  root.RaiseEvent("Play");
  EXPECT_EQ(audio.VoiceCount(), 1u);
  root.RaiseEvent("Stop");
  root.RaiseEvent("Stop");
  EXPECT_EQ(audio.VoiceCount(), 0u);
  // Neither an empty nor an unknown name throws or plays anything, so the count of sounds stays at
  // the one loop from above.
  root.RaiseEvent("");
  root.RaiseEvent("Nobody_Knows");
  EXPECT_EQ(played.size(), 1u);
}

TEST_F(SoundHandlerTest, EventWaitsForItsCooldown) {
  SoundHandler root = With("Hit play hit_iron cooldown .5\n");
  // The waits add up: the event is raised at 0, 0.2 and 0.6 seconds. With a cooldown of 0.5 the
  // second is refused and the third plays. It comes just 0.4 after the refused one, so a refusal
  // doesn't start the cooldown anew.
  for (const auto& [wait, count] : {std::pair{0.0, 1u}, {0.2, 1u}, {0.4, 2u}}) {
    world.Seconds(wait);
    audio.Update(wait);
    root.RaiseEvent("Hit");
    EXPECT_EQ(played.size(), count);
  }
}

TEST_F(SoundHandlerTest, EventsOfChildrenPlayUnlessMuted) {
  SoundHandler root, first = With("Hit play hit_iron\n"), second = With("Hit play hit_rock\nStep play step_stone\n");
  root.AddSoundHandler(first);
  root.AddSoundHandler(second);
  root.RaiseEvent("Hit");
  first.mute = true;
  root.RaiseEvent("Hit");
  EXPECT_EQ(played, (std::vector<std::string>{"hit_iron", "hit_rock"}));
  root.mute = true;
  // Only the second child knows this event, and it isn't muted itself. Muting the root silences
  // its children too.
  root.RaiseEvent("Step");
  EXPECT_EQ(played.size(), 2u);
}

TEST_F(SoundHandlerTest, VolumeSettingIsClampedAndUnaffectedByScaling) {
  SoundHandler root;
  // A scale is kept apart from the player's setting, so the getter still returns 1 and not 0.3.
  root.ScaleSfx(0.3f);
  EXPECT_EQ(SoundHandler::GetSfxVolume(), 1);
  // Values below the range end up at 0.
  root.SetMusicVolume(-4);
  EXPECT_EQ(SoundHandler::GetMusicVolume(), 0);
}

TEST_F(SoundHandlerTest, VolumeCanBeSetInTheHallAndDuringPauses) {
  const struct {
    const char* why;
    const char* events;
    // Brings the handler into the situation under test before its loop starts.
    void (*enter)(SoundHandler&);
  } cases[] = {
      {"the hall makes effects quieter", "Play play hum\n", [](SoundHandler& root) { root.ScaleSfx(0.35f); }},
      {"pauses mute all loops but ambience", "Play play hum ambience\n",
       [](SoundHandler& root) { root.MuteLoops(true); }},
  };
  for (const auto& [why, events, enter] : cases) {
    const auto recorder = RecordHum();
    SoundHandler root = With(events);
    // The getter is static, so the setting isn't tied to one handler: without this line the second
    // case would begin at the 0.5 that the first one left.
    root.SetSfxVolume(1);
    enter(root);
    root.RaiseEvent("Play");
    const float before = Volume(*recorder);
    EXPECT_GT(before, 0) << why;
    root.SetSfxVolume(0.5f);
    // Only the ratio is checked, which makes the scale of the hall irrelevant. The tolerance of a
    // twentieth accepts 0.45 to 0.55 times the former level.
    EXPECT_NEAR(Volume(*recorder), before / 2, before / 20) << why;
  }
}

TEST_F(SoundHandlerTest, MusicFollowsOnlyItsOwnVolumeSetting) {
  const auto recorder = RecordHum();
  SoundHandler root = With("Play play hum music\n");
  root.RaiseEvent("Play");
  const float before = Volume(*recorder);
  EXPECT_GT(before, 0);
  // Even silenced effects leave the level of the music as it was; only the music setting below
  // halves it.
  root.SetSfxVolume(0);
  EXPECT_NEAR(Volume(*recorder), before, before / 20);
  root.SetMusicVolume(0.5f);
  EXPECT_NEAR(Volume(*recorder), before / 2, before / 20);
}

TEST_F(SoundHandlerTest, MutedLoopsResume) {
  const auto recorder = RecordHum();
  SoundHandler root = With("Play play hum\n");
  root.MuteLoops(true);
  // The loop is started while loops are muted. It runs silently and becomes audible once they are
  // unmuted, without another event.
  root.RaiseEvent("Play");
  EXPECT_EQ(Volume(*recorder), 0);
  root.MuteLoops(false);
  EXPECT_GT(Volume(*recorder), 0);
}

TEST_F(SoundHandlerTest, DuplicateEventsAreLogged) {
  // Has to precede the reading of the text, which is when the duplicate is noticed. The first
  // definition is kept.
  ExpectLog("Duplicated event Hit");
  SoundHandler root = With("Hit play hit_iron\nHit play hit_rock\n");
  root.RaiseEvent("Hit");
  EXPECT_EQ(played.front(), "hit_iron");
}

// A misspelt name would be silent, or throw where the event is raised.
TEST_F(SoundHandlerTest, ShippedEventsAndSoundsExist) {
  const auto sounds = engine::ContentFolder() / "sounds";
  std::set<std::string> events;
  for (const auto& file : std::filesystem::directory_iterator(sounds / "handlers")) {
    const SoundHandler handler(file);
    for (const auto& [name, actions] : handler.Events()) {
      // Gathers the events of all handler files, because uses.txt, read afterwards, may name an
      // event from any of them.
      events.insert(name);
      for (const auto& action : actions) {
        if (action.name == "music") continue;  // stands for all music
        for (const std::string& sound : action.sounds) EXPECT_TRUE(audio.HasSound(sound)) << name << ": " << sound;
      }
    }
  }
  engine::ReadLines(sounds / "uses.txt", [&](engine::TextLine& line, int) {
    // A line holds a kind, an id and then events. Damage lines have two materials in front of
    // their events, so one more word has to be skipped.
    const bool isDamage = line.Word("a kind") == "damage";
    line.Word("an id");
    if (isDamage) line.Word("a material");
    while (!line.AtEnd()) {
      const std::string event(line.Word("an event"));
      const bool isNeverRaised = event == "Blessing_Hit";  // it harms nobody
      EXPECT_TRUE(isNeverRaised || events.contains(event)) << event;
    }
  });
}

// Sounds of materials that nobody attacks with or wears would never be heard.
TEST_F(SoundHandlerTest, ShippedMaterialsAreUsedInTheGame) {
  using enum config::GearTypeEnum;
  // Materials that strike and materials that are struck are kept apart, since a material may occur
  // on one side only.
  std::set<config::DamageSfxEnum> weapons, bodies;
  for (const config::MonsterParametersRow& monster : GameTables().monstersParameters) {
    weapons.insert(monster.SendSfx);
    bodies.insert(monster.ReceiveSfx);
  }
  for (const auto& [id, gear] : GameTables().equipments) {
    // Monsters count for both sides, but gear for one: weapons strike and body armour is struck.
    // Other slots don't count.
    if (gear.Type == Weapon) weapons.insert(gear.SendSfx);
    if (gear.Type == BodyArmor) bodies.insert(gear.ReceiveSfx);
  }
  engine::ReadLines(engine::ContentFolder() / "sounds/uses.txt", [&](engine::TextLine& line, int) {
    // Only the two materials are of interest here. The remaining words, and the whole of other
    // lines, are read to the end without a check.
    if (line.Word("a kind") == "damage") {
      EXPECT_TRUE(weapons.contains(engine::ReadText<config::DamageSfxEnum>(line.Word("a weapon"))));
      const std::string_view body = line.Word("a body");
      EXPECT_TRUE(bodies.contains(engine::ReadText<config::DamageSfxEnum>(body))) << body;
    }
    while (!line.AtEnd()) line.Word("the rest");
  });
}
