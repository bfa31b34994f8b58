#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace engine {

// How a sound is made: layers of tones and filtered noise, each with its own rise and fall. A file of recipes reads
//   sound lid -20                       how loud its loudest moment is, in dB
//     noise 900 to 300 width 1.2 level .6 rise .05 fall .3
//     tone 180 to 140 bright .3 at .1 fall .25
// A loop adds its length ("sound cave -34 loop 12"): what rings on after it sounds at its beginning, so that it has no
// seam.
struct Layer {
  bool isNoise = false;
  float from = 0, to = 0;  // Hz: the pitch of a tone, the middle of a band of noise
  float level = 1;         // beside the other layers
  float at = 0;            // seconds, as all that follow
  float rise = 0.004f, hold = 0, fall = 0.1f;
  float width = 1;               // of the band; small is a whistle
  float bright = 0;              // of a tone: 0 is a sine
  float sway = 0, swayRate = 5;  // how far the pitch goes up and down, as a share, and how often a second
  int times = 1;
  float every = 0, stray = 0;  // from one time to the next, and how far it comes too late
  std::vector<float> steps;    // the pitch of each time, as factors of the first

  float Length() const { return rise + hold + fall; }
};

struct Recipe {
  std::string name;
  float loudness = -20;
  bool isLoop = false;
  float length = 0;
  std::vector<Layer> layers;
};

constexpr int sampleRate = 24000;
using Samples = std::vector<float>;  // one channel, -1 to 1

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file);
Samples Render(const Recipe& recipe);

float Decibels(float factor);
float FactorOf(float decibels);

}  // namespace engine
