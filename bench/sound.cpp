// What a frame pays for the sounds of a fight, with a device that plays them to nobody; how soon they are ready, and
// the memory they take with the piece of music that is heard.
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>
#include <vector>

#include "engine/audio/Audio.h"
#include "engine/data/Folders.h"

namespace {

constexpr int frames = 600;
constexpr double mostTime = 0.03, mostPreparing = 1000;  // ms
constexpr double mostMemory = 30;                        // MB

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
  std::vector<double> spent;  // ms, by each frame: a busy machine disturbs some
  size_t most = 0;
  for (int frame = 0; frame < frames; ++frame) {
    const auto start = Clock::now();
    if (frame % 2 == 0) source.PlayOneShot(sounds[frame / 2 % 6]);
    audio.Update(1.0 / 60);
    spent.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    most = std::max(most, audio.Voices());
    std::this_thread::sleep_for(std::chrono::milliseconds(4));
  }
  std::ranges::nth_element(spent, spent.begin() + frames / 2);
  const double each = spent[frames / 2], memory = MemoryInUse() - before;
  fmt::print("sounds: {:.4f} ms a frame with up to {} voices (at most {})\n", each, most, mostTime);
  fmt::print("        {:.1f} ms at the start, ready after {:.0f} ms beside it (at most {})\n", opening.count(),
             preparing.count(), mostPreparing);
  fmt::print("        {:.1f} MB (at most {})\n", memory, mostMemory);
  return each <= mostTime && preparing.count() <= mostPreparing && memory <= mostMemory ? 0 : 1;
}
