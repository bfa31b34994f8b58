// The cost per frame of the sounds in a fight, played on a null device; how long the sounds take to load; and how much
// memory they use, including the music that is playing.
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "bench/Limits.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Folders.h"

namespace {

double MemoryInUse() {
  std::ifstream status("/proc/self/statm");
  double all = 0, resident = 0;
  status >> all >> resident;
  return resident * 4096 / 1e6;
}

}  // namespace

int main() {
  using Clock = std::chrono::steady_clock;
  setenv("ALSOFT_DRIVERS", "null", 1);
  const double before = MemoryInUse();
  const auto start = Clock::now();
  engine::Audio audio(engine::ContentFolder(), engine::AudioOutput::Speakers);
  const std::chrono::duration<double, std::milli> opening = Clock::now() - start;
  while (!audio.IsReady()) audio.Update(0.001);
  const std::chrono::duration<double, std::milli> preparing = Clock::now() - start;

  const char* const sounds[] = {"hit_flesh", "swing_axe", "middle_hurt", "step_stone", "fire_hit", "danger"};
  engine::AudioSource source, music;
  music.Play("king_wakes");
  size_t frame = 0, maxVoices = 0;
  // Leave some time to other programs.
  const auto wait = [] { std::this_thread::sleep_for(std::chrono::milliseconds(4)); };
  const double frameTime = MedianOf(600, wait, [&] {
    if (frame % 2 == 0) source.Play(sounds[frame / 2 % std::size(sounds)]);
    ++frame;
    audio.Update(1.0 / 60);
    maxVoices = std::max(maxVoices, audio.VoiceCount());
  });

  Limits limits;
  limits.AtMost("constructor, which opens the device in parallel", opening.count(), 20, "ms");
  limits.AtMost("loading all sounds", preparing.count(), 1000, "ms");
  limits.AtMost("frame of a fight", frameTime, 0.03, "ms");
  limits.AtLeast("  voices", static_cast<double>(maxVoices), 10, "voices");
  limits.AtMost("memory", MemoryInUse() - before, 30, "MB");
  return limits.ExitCode();
}
