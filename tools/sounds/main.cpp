// Renders the game's sounds and music from recipes and scores.
#include <fmt/format.h>

#include <algorithm>
#include <string_view>

#include "tools/sounds/Loudness.h"
#include "tools/sounds/Orchestra.h"
#include "tools/sounds/SoundRenderer.h"

namespace {

constexpr const char* usage =
    "sounds_tool instruments            lists the instruments\n"
    "sounds_tool recipes FOLDER OUT     renders all sounds in a folder, one WAV file per take\n"
    "sounds_tool score FILE OUT         renders a score to an OGG file, or to a WAV file\n";

constexpr int mono = 1, stereo = 2;  // channels

void MakeSounds(const std::filesystem::path& recipes, const std::filesystem::path& out) {
  sounds::Orchestra orchestra;
  std::filesystem::create_directories(out);
  // The return type must be spelled out: without it the lambda would return a copy, and the
  // reference that PlayNote hands on would refer to a destroyed temporary.
  const auto playNote = [&](const std::string& instrument, int key) -> const engine::Samples& {
    return orchestra.PlayNote(instrument, key);
  };
  for (const auto& file : std::filesystem::directory_iterator(recipes)) {
    for (const engine::Recipe& recipe : engine::ReadRecipes(file)) {
      // Takes count from 1, the one that Render leaves at the recipe's own pitch and levels.
      for (int take = 1; take <= recipe.takes; ++take)
        engine::WriteWave(out / engine::SoundFileName(recipe.name, take),
                          {mono, sounds::Render(recipe, take, playNote)});
    }
  }
}

constexpr float lowest = 60;         // Hz; below it, drums would only take headroom from everything else
constexpr float highestPeak = 0.7f;  // -3 dB

// Filters two copies in a row and keeps the second, so that the end of the loop fits its beginning.
void RemoveRumble(engine::Samples& loop) {
  const auto length = static_cast<std::ptrdiff_t>(loop.size());
  engine::Samples twice = loop;
  twice.insert(twice.end(), loop.begin(), loop.end());
  sounds::HighPass(lowest, twice);
  loop.assign(twice.begin() + length, twice.end());
}

void PlayScore(const std::filesystem::path& file, const std::filesystem::path& out) {
  const sounds::Score score = sounds::ReadScore(file);
  engine::Samples samples = sounds::Orchestra().Play(score);
  RemoveRumble(samples);
  // Measured after the filter, which changes the loudness. The difference in decibels becomes a
  // factor: from -30 to -24 LUFS it is 6 dB, about 2. With a peak of 0.5, however, the next line
  // only allows 0.7 / 0.5 = 1.4.
  const float gain = engine::DecibelsToGain(score.loudness - static_cast<float>(sounds::Loudness(samples)));
  const float factor = std::min(gain, highestPeak / sounds::Peak(samples));
  for (float& sample : samples) sample *= factor;
  // A bare file name has an empty parent path, for which there is no folder to create.
  if (out.has_parent_path()) std::filesystem::create_directories(out.parent_path());
  engine::WriteWave(out, {stereo, samples});
}

}  // namespace

// Returns 0 on success, 1 if an exception ended the work, and 2 after printing the usage if no
// command matches. The count includes the program's name, so a command with two paths makes 4.
int main(int count, char** arguments) {
  try {
    const std::string_view command = count > 1 ? arguments[1] : "";
    if (command == "instruments") {
      for (const std::string& name : sounds::Orchestra().Instruments()) fmt::print("{}\n", name);
    } else if (command == "recipes" && count == 4) {
      MakeSounds(arguments[2], arguments[3]);
    } else if (command == "score" && count == 4) {
      PlayScore(arguments[2], arguments[3]);
    } else {
      fmt::print(stderr, "{}", usage);
      return 2;
    }
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
