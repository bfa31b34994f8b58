// What a frame pays for the sounds of a fight, with a device that plays them to nobody; how soon they are ready, and
// the memory they take with the piece of music that is heard.
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "bench/Goals.h"
#include "engine/audio/Audio.h"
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
  const auto began = Clock::now();
  engine::Audio audio(engine::ContentFolder(), engine::AudioOutput::Speakers);
  const std::chrono::duration<double, std::milli> opening = Clock::now() - began;
  while (!audio.IsReady()) audio.Update(0.001);
  const std::chrono::duration<double, std::milli> preparing = Clock::now() - began;

  const char* const sounds[] = {"hit_flesh", "swing_axe", "middle_hurt", "step_stone", "fire_hit", "danger"};
  engine::AudioSource source, music;
  music.Play("king_wakes");
  int frame = 0;
  size_t most = 0;
  const auto wait = [] { std::this_thread::sleep_for(std::chrono::milliseconds(4)); };  // others use the machine
  const double each = MedianOf(600, wait, [&] {
    if (frame++ % 2 == 0) source.PlayOneShot(sounds[frame / 2 % 6]);
    audio.Update(1.0 / 60);
    most = std::max(most, audio.Voices());
  });

  Goals goals;
  goals.AtMost("opening the device, beside the game", opening.count(), 20, "ms");
  goals.AtMost("until all sounds are ready", preparing.count(), 1000, "ms");
  goals.AtMost("a frame of a fight", each, 0.03, "ms");
  goals.AtLeast("voices in it", static_cast<double>(most), 10, "voices");
  goals.AtMost("memory", MemoryInUse() - before, 30, "MB");
  return goals.Result();
}
