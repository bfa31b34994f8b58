/*
 * Plays short generated tones through Audio and checks how many voices are left and how loud the
 * recording is. The fixture fills a temporary content folder with recipes, which give volume and
 * length, and with the rendered files that belong to them. Time advances by the steps handed to
 * Update, mostly through Pass, so a test can skip seconds without waiting for them. In each test
 * the Audio is declared before its sources, so the sources are destroyed first.
 */
#include "engine/audio/Audio.h"

#include <algorithm>
#include <cmath>
#include <fstream>

#include "engine/audio/AudioSource.h"
#include "engine/core/MainThread.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

namespace {

using engine::Audio;
using engine::AudioOutput;
using engine::AudioSource;

struct AudioTest : testing::Test {
  AudioTest() {
    // The folders have to come first, because an ofstream doesn't create them and would fail
    // without a message.
    for (const char* part : {"sounds/recipes", "music", "built/sounds", "built/music"})
      std::filesystem::create_directories(folder.path / part);
    // Recipes set volume and length. The sounds themselves are wave files, as the build would render them.
    std::ofstream(folder.path / "sounds/recipes/recipes.txt")
        << "sound knock -12\n  tone 200 fall .4\nsound hum -30 loop 1\n  tone 200 rise .1 hold .9 fall .1\n";
    std::ofstream(folder.path / "music/theme.txt") << "chords Dm\n";
    WriteTone("sounds/knock.1.wav", 0.4);
    WriteTone("sounds/hum.1.wav", 1);
    WriteTone("music/theme.ogg", 1);
  }
  void WriteTone(const char* file, double seconds) {
    engine::Samples samples(static_cast<size_t>(seconds * engine::sampleRate));
    // The peak of 0.25 is about -12 dB. At 0.05 radians per sample, a period takes about 126
    // samples.
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = 0.25f * std::sin(static_cast<float>(i) * 0.05f);
    // This writes wave data whatever the file is called, so the tests need theme.ogg to be
    // accepted with such content.
    engine::WriteWave(folder.path / "built" / file, {1, samples});
  }
  void Pass(Audio& audio, double seconds) {
    // Rounding in the sum may add a step, so the tests stay well over 20 ms away from the moment
    // when a sound ends.
    for (double time = 0; time < seconds; time += 0.02) audio.Update(0.02);
  }
  // The peak of the last tenth of a second.
  float RecordedPeak(const Audio& audio) {
    const engine::Samples& all = audio.Recording();
    constexpr int channels = 2;
    // The channels are interleaved, so a tenth of a second has twice as many values as it has
    // sample times. The recording must be at least that long, or the range would start before its
    // beginning.
    return *std::max_element(all.end() - channels * engine::sampleRate / 10, all.end());
  }
  TempFolder folder;
};

}  // namespace

// With and without an audio device.
TEST_F(AudioTest, LoopsPlayUntilStoppedAndOtherSoundsEnd) {
  for (AudioOutput output : {AudioOutput::None, AudioOutput::Recording}) {
    Audio audio(folder.path, output);
    AudioSource source;
    auto other = std::make_unique<AudioSource>();
    source.Play("knock");
    other->Play("hum");
    Pass(audio, 0.3);
    EXPECT_EQ(audio.VoiceCount(), 2u);
    // Now 0.7 s have passed. The knock of 0.4 s is over, while the hum of 1 s is a loop and goes
    // on even after five more seconds.
    Pass(audio, 0.4);
    EXPECT_EQ(audio.VoiceCount(), 1u);
    Pass(audio, 5);
    EXPECT_EQ(audio.VoiceCount(), 1u);
    // Destroying the source ends its loop at once, without another Update.
    other.reset();
    EXPECT_EQ(audio.VoiceCount(), 0u);
  }
}

TEST_F(AudioTest, LoudSoundsLowerTheMusic) {
  Audio audio(folder.path, AudioOutput::Recording);
  AudioSource music, source;
  music.Play("theme");
  Pass(audio, 1);
  const float musicOnly = RecordedPeak(audio);
  EXPECT_GT(musicOnly, 0.1f);
  source.Play("knock", 0.3f);  // from -12 to -22 dB, which is just loud enough
  // The knock ends after 0.4 s, so the last tenth of a second contains just the music, which is
  // still lowered. One more second brings it back to within 2% of its old level.
  Pass(audio, 0.6);
  EXPECT_LT(RecordedPeak(audio), 0.9f * musicOnly);
  Pass(audio, 1);
  EXPECT_NEAR(RecordedPeak(audio), musicOnly, 0.02f * musicOnly);
}

TEST_F(AudioTest, UnreadableFilesDontAffectOtherSounds) {
  std::ofstream(folder.path / "sounds/recipes/damaged.txt") << "sound bell\n";
  std::ofstream(folder.path / "built/sounds/knock.1.wav") << "RIFF";
  std::filesystem::remove(folder.path / "built/music/theme.ogg");
  // The expected messages are announced before the Audio exists, so that those logged while it is
  // constructed are covered too.
  ExpectLog("damaged.txt:1");
  ExpectLog("knock.1.wav is damaged");
  ExpectLog("theme.ogg");
  Audio audio(folder.path, AudioOutput::Recording);
  EXPECT_FALSE(audio.HasSound("bell"));
  AudioSource source, music;
  source.Play("knock");
  music.Play("theme");
  Pass(audio, 1);
  EXPECT_EQ(audio.VoiceCount(), 1u) << "the music";
  // Music without its file still counts as a voice but adds nothing to the recording.
  EXPECT_EQ(RecordedPeak(audio), 0);
  source.Play("hum");
  Pass(audio, 1);
  EXPECT_GT(RecordedPeak(audio), 0.1f);
  engine::MainThread::RunPosted();  // delivers what other threads have logged
}

TEST_F(AudioTest, NewSoundsReplaceTheOldestButNoLoops) {
  Audio audio(folder.path, AudioOutput::None);
  AudioSource source;
  auto music = std::make_unique<AudioSource>();
  music->Play("hum");
  // At a hundredth of its pitch, a knock of 0.4 s takes 40 s, and the whole loop covers just 4 s.
  for (int i = 0; i < 100; ++i) {
    source.Play("knock", 1, 0.01f);  // pitched so low that none of them ends
    audio.Update(0.04);
  }
  EXPECT_EQ(audio.VoiceCount(), 24u) << "the limit, which includes loops";
  // Had a knock replaced the hum, all 24 voices would be knocks and the count would stay at 24.
  music.reset();
  EXPECT_EQ(audio.VoiceCount(), 23u) << "the loop was still playing";
}

TEST_F(AudioTest, SoundsThatWaitedForTheDevicePlayToTheEnd) {
  Audio audio(folder.path, AudioOutput::Speakers);
  AudioSource source;
  source.Play("knock");  // .4 s
  Pass(audio, 0.3);
  while (!audio.IsReady()) audio.Update(0);
  // Time before the device was ready must not count. Otherwise 0.3 and 0.3 s would add up to more
  // than the 0.4 s of the knock, and its voice would be gone here.
  Pass(audio, 0.3);
  EXPECT_EQ(audio.VoiceCount(), 1u);
  Pass(audio, 0.4);
  EXPECT_EQ(audio.VoiceCount(), 0u);
}

TEST_F(AudioTest, SoundsDontAdvanceWhilePaused) {
  Audio audio(folder.path, AudioOutput::None);
  AudioSource source;
  source.Play("knock");
  audio.Pause(true);
  // Without the pause, the knock would have ended after 0.4 s.
  Pass(audio, 5);
  EXPECT_EQ(audio.VoiceCount(), 1u);
  audio.Pause(false);
  Pass(audio, 1);
  EXPECT_EQ(audio.VoiceCount(), 0u);
}
