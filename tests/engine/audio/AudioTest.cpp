#include "engine/audio/Audio.h"

#include <fstream>

#include "tests/support/TempFolder.h"

namespace {

using engine::Audio;
using engine::AudioOutput;
using engine::AudioSource;

struct AudioTest : testing::Test {
  AudioTest() {
    std::ofstream out(folder.path / "recipes.txt");
    out << "sound knock -12\n  tone 200 fall .5\nsound hum -12 loop 1\n  tone 200 rise .1 hold .9 fall .1\n";
  }
  void Pass(Audio& audio, double seconds) {
    for (double time = 0; time < seconds; time += 0.02) audio.Update(0.02);
  }
  TempFolder folder;
};

}  // namespace

// The same with and without an output: the rules may ask.
TEST_F(AudioTest, LetsSoundsRunOutAndLoopsGoOnUntilTheyAreStopped) {
  for (AudioOutput output : {AudioOutput::None, AudioOutput::Recording}) {
    Audio audio(folder.path, output);
    AudioSource source, other;
    source.PlayOneShot("knock");
    other.Play("hum");
    Pass(audio, 0.3);
    EXPECT_TRUE(source.IsPlaying());
    Pass(audio, 0.4);
    EXPECT_FALSE(source.IsPlaying());
    Pass(audio, 5);
    EXPECT_TRUE(other.IsPlaying());
    other.Stop();
    EXPECT_FALSE(other.IsPlaying());
  }
}

TEST_F(AudioTest, LetsTheOldestSoundGiveWayButNoLoop) {
  Audio audio(folder.path, AudioOutput::None);
  AudioSource music, source;
  music.Play("hum");
  for (int i = 0; i < 100; ++i) {
    source.PlayOneShot("knock", 1, 0.01f);  // they hardly end
    audio.Update(0.04);
  }
  EXPECT_EQ(audio.Voices(), 24u);
  EXPECT_TRUE(music.IsPlaying());
}

TEST_F(AudioTest, StandsStillWhilePaused) {
  Audio audio(folder.path, AudioOutput::None);
  AudioSource source;
  source.PlayOneShot("knock");
  audio.Pause(true);
  Pass(audio, 5);
  EXPECT_TRUE(source.IsPlaying());
  audio.Pause(false);
  Pass(audio, 1);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, ReportsALevelThatNobodyHasSet) {
  Audio audio(folder.path, AudioOutput::None);
  audio.SetLevel("Voice", -12);
  EXPECT_EQ(audio.Level("Voice"), -12);
  EXPECT_THROW(audio.Level("SFX Volume"), std::logic_error);
}
