/*
 * Renders the recipes of the content folder and measures the samples for loudness, offset,
 * shrillness and clicks. Shipped does the rendering once, on first use, and both tests read the
 * same result. A failure names the recipe, and the cause may be its text as well as the renderer.
 */
#include "engine/audio/Recipe.h"

#include <cmath>
#include <numeric>

#include "engine/data/Folders.h"

namespace {

using engine::Samples;

float Peak(const Samples& samples) {
  float peak = 0;
  for (float sample : samples) peak = std::max(peak, std::abs(sample));
  return peak;
}

double Energy(const Samples& samples) {
  // The start value 0.0 makes the sum a double. With an int, the fraction would be cut off after
  // every addition.
  return std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0);
}

// Whatever a gentle low-pass at 4 kHz leaves over.
double ShareAboveFourKilohertz(const Samples& samples) {
  // The share of the remaining distance that a one-pole filter covers per sample. At 48000 samples
  // a second it would be about 0.41.
  const float pass = 1 - std::exp(-2 * 3.14159f * 4000 / engine::sampleRate);
  Samples left = samples;
  float low = 0;
  for (float& sample : left) {
    // The filter follows the signal first, and what it can't follow is then left in the sample.
    low += pass * (sample - low);
    sample -= low;
  }
  // Silence gives 0 / 0, which is NaN and fails the comparison in the test.
  return Energy(left) / Energy(samples);
}

struct Rendered {
  engine::Recipe recipe;
  Samples samples;
};

const std::vector<Rendered>& Shipped() {
  static const std::vector<Rendered> all = [] {
    std::vector<Rendered> rendered;
    for (const auto& file : std::filesystem::directory_iterator(engine::ContentFolder() / "sounds/recipes")) {
      for (const engine::Recipe& recipe : engine::ReadRecipes(file)) rendered.push_back({recipe, Render(recipe)});
    }
    return rendered;
  }();
  return all;
}

}  // namespace

TEST(Recipe, MakesSoundsThatAreNeitherShrillNorCutOff) {
  ASSERT_FALSE(Shipped().empty());
  for (const auto& [recipe, samples] : Shipped()) {
    // The mean should be close to zero, since a constant offset wastes range and can be heard as a
    // click when the sound starts or stops.
    const double middle = std::accumulate(samples.begin(), samples.end(), 0.0) / static_cast<double>(samples.size());
    EXPECT_LT(Peak(samples), 0.7f) << recipe.name;
    EXPECT_GT(Peak(samples), 0.005f) << recipe.name;
    EXPECT_LT(std::abs(middle), 0.002) << recipe.name;
    EXPECT_LT(ShareAboveFourKilohertz(samples), 0.25) << recipe.name;
  }
}

// A step between two samples is a click: at the ends of a sound, and where a loop begins anew.
TEST(Recipe, MakesSoundsThatDoNotClick) {
  for (const auto& [recipe, samples] : Shipped()) {
    float widest = 0;
    for (size_t i = 1; i < samples.size(); ++i) widest = std::max(widest, std::abs(samples[i] - samples[i - 1]));
    if (recipe.isLoop) {
      // When a loop begins anew, its last sample is followed by its first. That step may be as
      // wide as the widest one inside the sound, but no wider. Other sounds start from silence and
      // end in it, so their two ends have to be close to zero.
      EXPECT_LE(std::abs(samples.front() - samples.back()), widest) << recipe.name;
      continue;
    }
    EXPECT_LT(std::abs(samples.front()), 0.01f) << recipe.name;
    EXPECT_LT(std::abs(samples.back()), 0.01f) << recipe.name;
  }
}
