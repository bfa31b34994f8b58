/*
 * Checks the sounds and music that the build made, and how recipes are read and rendered. The
 * shipped files are tested for loudness, shrillness, clicks and gaps, but only if
 * WITH_BUILT_CONTENT is set. Their samples are loaded once by Shipped and shared by those tests.
 * The last test needs no built files: it damages a recipe in many ways and accepts either an error
 * that names the file or samples within the valid range.
 */
#include "tools/sounds/SoundRenderer.h"

#include <cmath>
#include <fstream>
#include <numeric>

#include "engine/data/Folders.h"
#include "tests/support/TempFolder.h"

namespace {

using engine::Samples;

float Peak(const Samples& samples) {
  float peak = 0;
  for (float sample : samples) peak = std::max(peak, std::abs(sample));
  return peak;
}

// The sum of the squared samples. It grows with the length, so divide it by the number of samples
// before comparing sounds.
double Energy(const Samples& samples) {
  return std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0);
}

// The fraction of the energy that a gentle low-pass filter at 4 kHz removes.
double EnergyAboveFourKilohertz(const Samples& samples) {
  // The share of the way that the filter moves towards each new sample. At 48,000 samples per
  // second it would be 1 - exp(-0.52), or about 0.41.
  const float pass = 1 - std::exp(-2 * 3.14159f * 4000 / engine::sampleRate);
  Samples highPart = samples;
  float low = 0;
  for (float& sample : highPart) {
    low += pass * (sample - low);
    // What the low-pass filter has not followed is the high part.
    sample -= low;
  }
  // Silence gives 0 / 0 here, and since NaN is not less than anything, EXPECT_LT fails for it.
  return Energy(highPart) / Energy(samples);
}

// Replaces the instruments that a recipe may use.
const Samples& PlayNothing(const std::string&, int) {
  // Static, because the caller gets a reference that must outlive the call.
  static const Samples silence(10);
  return silence;
}

struct RenderedSound {
  engine::Recipe recipe;
  Samples samples;
};

// All sounds as the build made them.
const std::vector<RenderedSound>& Shipped() {
  static const std::vector<RenderedSound> all = [] {
    std::vector<RenderedSound> rendered;
    for (const auto& file : std::filesystem::directory_iterator(engine::ContentFolder() / "sounds/recipes")) {
      for (const engine::Recipe& recipe : engine::ReadRecipes(file)) {
        for (int take = 1; take <= recipe.takes; ++take) {
          const auto wave =
              engine::ReadWave(engine::BuiltContentFolder() / "sounds" / engine::SoundFileName(recipe.name, take));
          // Starts with zeros of the right length, which the next statement overwrites.
          rendered.push_back({recipe, Samples(wave.samples.size())});
          std::ranges::transform(wave.samples, rendered.back().samples.begin(),
                                 [](int16_t sample) { return static_cast<float>(sample) / 32768; });
        }
      }
    }
    return rendered;
  }();
  return all;
}

struct ShippedSoundsTest : testing::Test {
  void SetUp() override {
    // Skipping in SetUp also keeps the body of the test from running, so Shipped never looks for
    // files that may be absent.
    if (!std::getenv("WITH_BUILT_CONTENT")) GTEST_SKIP() << "the built sounds may be outdated; run ./test instead";
  }
};

}  // namespace

TEST_F(ShippedSoundsTest, SoundsAreNeitherShrillNorClipped) {
  // Without any sounds, the loop below would pass without checking anything.
  ASSERT_FALSE(Shipped().empty());
  for (const auto& [recipe, samples] : Shipped()) {
    // A mean away from 0 is a constant offset, which can't be heard but takes away headroom and
    // clicks when the sound starts or stops.
    const double mean = std::accumulate(samples.begin(), samples.end(), 0.0) / static_cast<double>(samples.size());
    EXPECT_LT(Peak(samples), 0.7f) << recipe.name;
    EXPECT_GT(Peak(samples), 0.005f) << recipe.name;
    EXPECT_LT(std::abs(mean), 0.002) << recipe.name;
    EXPECT_LT(EnergyAboveFourKilohertz(samples), 0.4) << recipe.name;
  }
}

// A jump between two samples is heard as a click, both at the ends of a sound and where a loop restarts.
TEST_F(ShippedSoundsTest, SoundsDontClick) {
  for (const auto& [recipe, samples] : Shipped()) {
    float largestJump = 0;
    for (size_t i = 1; i < samples.size(); ++i)
      largestJump = std::max(largestJump, std::abs(samples[i] - samples[i - 1]));
    // A loop may start anywhere in its wave, as long as the step from its last sample to its first
    // one is no larger than the steps within it.
    if (recipe.isLoop) {
      EXPECT_LE(std::abs(samples.front() - samples.back()), largestJump) << recipe.name;
      continue;
    }
    // Other sounds come out of silence and return to it, so both ends must be within 1% of full
    // scale.
    EXPECT_LT(std::abs(samples.front()), 0.01f) << recipe.name;
    EXPECT_LT(std::abs(samples.back()), 0.01f) << recipe.name;
  }
}

// The jump from the end to the beginning must be no larger than those in the 10 ms before and after it.
TEST_F(ShippedSoundsTest, MusicRestartsWithoutAClick) {
  // Left and right samples alternate, so 10 ms take twice sampleRate / 100 values. Doubling last
  // keeps the number even, so that the seam starts with a left sample.
  constexpr size_t nearby = engine::sampleRate / 100 * 2;  // stereo samples
  for (const auto& file : std::filesystem::directory_iterator(engine::BuiltContentFolder() / "music")) {
    const std::vector<int16_t> all = engine::ReadWave(file).samples;
    // The end of the piece followed by its beginning, as the player hears it. The first sample
    // after the restart is at index `nearby`.
    std::vector<int> seam(all.end() - nearby, all.end());
    seam.insert(seam.end(), all.begin(), all.begin() + nearby);
    int jump = 0, largestNearby = 0;
    // Two back is the previous sample of the same channel. Comparing neighbours would measure the
    // difference between left and right.
    for (size_t i = 2; i < seam.size(); ++i) {
      // The restart shows up twice, once for each channel.
      int& largest = i == nearby || i == nearby + 1 ? jump : largestNearby;
      largest = std::max(largest, std::abs(seam[i] - seam[i - 2]));
    }
    EXPECT_LE(jump, largestNearby) << file.path();
  }
}

// Wind and water blow and flow all the time: no fifth of a second is much quieter than the whole loop.
TEST_F(ShippedSoundsTest, AmbientSoundsHaveNoGaps) {
  constexpr int length = engine::sampleRate / 5;
  for (const auto& [recipe, samples] : Shipped()) {
    const bool isAmbient = recipe.room > 0;  // only ambient sounds set the reverb of their place
    if (!isAmbient) continue;
    // Energy per sample, so that parts and the whole can be compared. A tenth of it means an
    // amplitude about 3.2 times smaller.
    const double average = Energy(samples) / static_cast<double>(samples.size());
    // A rest shorter than a fifth of a second is left out.
    for (auto part = samples.begin(); samples.end() - part >= length; part += length)
      EXPECT_GT(Energy({part, part + length}) / length, average / 10) << recipe.name;
  }
}

TEST(SoundRendererTest, DamagedRecipesAreRejectedOrHarmless) {
  const TempFolder folder;
  const auto file = folder.path / "damaged.txt";
  const std::string sound =
      "sound a -20 takes 2 drive 2\n"
      "  noise 900 to 300 width 1.2 level .6 rise .05 fall .3 at .1 times 3 every .2 stray .1\n"
      "sound b -34 loop 2\n"
      "  throat 180 steps 1,2,0 bright .3 fall .25\n";
  int rejected = 0;
  const auto read = [&](const std::string& text) {
    // The temporary stream is closed at the end of this statement, so the whole text is in the
    // file before it is read.
    std::ofstream(file) << text;
    try {
      for (const engine::Recipe& recipe : engine::ReadRecipes(file)) {
        // NaN fails this comparison too. A failed ASSERT only leaves the lambda, and the loop
        // below goes on with the next text.
        for (const float sample : sounds::Render(recipe, 1, PlayNothing)) ASSERT_LE(std::abs(sample), 1) << text;
      }
    } catch (const std::runtime_error& error) {
      EXPECT_NE(std::string_view(error.what()).find("damaged.txt:"), std::string_view::npos) << error.what();
      ++rejected;
    }
  };
  for (size_t i = 0; i < sound.size(); ++i) {
    std::string flipped = sound;
    // The remainder is taken before the shift, so this flips one of the bits 0 to 6 and the
    // character stays in ASCII. At i = 0, 's' becomes 'r'.
    flipped[i] ^= static_cast<char>(1 << i % 7);
    read(flipped);
    // Also tries each shorter beginning of the text, as if writing had stopped there, starting
    // with an empty file.
    read(sound.substr(0, i));
  }
  // Some damage leaves a valid recipe, such as another name or digit, so only a lower bound can be
  // expected.
  EXPECT_GT(rejected, 100);

  rejected = 0;
  const std::string faults[] = {"sound a -20 loop 9e9",
                                "sound a -20 loop 0",
                                "sound a nan",
                                "sound a -20 takes 0",
                                "sound a -20\ntone 90 fall 0",
                                "sound a -20\ntone 0",
                                "sound a -20\ntone 90 at -1",
                                "sound a -20\ntone 90 times 2000000000"};
  for (const std::string& fault : faults) read(fault + "\n");
  // Here each text must be refused, as none of these values can be rendered sensibly.
  EXPECT_EQ(rejected, std::ssize(faults));
}
