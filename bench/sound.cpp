// What a frame pays for the sounds of a fight, with a device that plays them to nobody.
#include <fmt/format.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/audio/Audio.h"
#include "engine/data/Folders.h"

namespace {
constexpr int frames = 600;
constexpr double limit = 0.05;  // ms
}  // namespace

int main() {
  using Clock = std::chrono::steady_clock;
  setenv("ALSOFT_DRIVERS", "null", 1);
  const auto began = Clock::now();
  engine::Audio audio(engine::ContentFolder(), engine::AudioOutput::Speakers);
  const std::chrono::duration<double, std::milli> opening = Clock::now() - began;
  while (!audio.IsReady()) audio.Update(0.001);
  const std::chrono::duration<double, std::milli> preparing = Clock::now() - began;

  const char* const sounds[] = {"hit_flesh", "swing_axe", "middle_hurt", "step_stone", "fire_hit", "danger"};
  engine::AudioSource source, music;
  music.Play("king_wakes");
  std::chrono::duration<double, std::milli> spent{};
  size_t most = 0;
  for (int frame = 0; frame < frames; ++frame) {
    const auto start = Clock::now();
    if (frame % 2 == 0) source.PlayOneShot(sounds[frame / 2 % 6]);
    audio.Update(1.0 / 60);
    spent += Clock::now() - start;
    most = std::max(most, audio.Voices());
    std::this_thread::sleep_for(std::chrono::milliseconds(4));
  }
  const double each = spent.count() / frames;
  fmt::print(
      "sounds: {:.4f} ms a frame with up to {} voices (at most {}); {:.1f} ms at the start, {:.0f} ms beside it\n",
      each, most, limit, opening.count(), preparing.count());
  return each <= limit ? 0 : 1;
}
