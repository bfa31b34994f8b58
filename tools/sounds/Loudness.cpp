/*
 * Measures how loud samples are and filters out low frequencies. Loudness and TruePeak feed all
 * samples to a Meter, a libebur128 state that lives for one measurement and is set up for the one
 * value they read from it. HighPass needs no library and changes the samples in place.
 */
#include "tools/sounds/Loudness.h"

#include <ebur128.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <utility>

namespace sounds {

namespace {

struct Meter {
  Meter(const engine::Samples& samples, int mode) : state(ebur128_init(2, engine::sampleRate, mode)) {
    // The library counts frames, and a frame holds one sample for each of the two channels.
    if (!state || ebur128_add_frames_float(state, samples.data(), samples.size() / 2) != EBUR128_SUCCESS)
      throw std::runtime_error("Can't measure the loudness");
  }
  ~Meter() { ebur128_destroy(&state); }
  Meter(const Meter&) = delete;

  ebur128_state* state;
};

}  // namespace

float Peak(const engine::Samples& samples) {
  float peak = 0;
  for (float sample : samples) peak = std::max(peak, std::abs(sample));
  return peak;
}

double Loudness(const engine::Samples& samples) {
  const Meter meter(samples, EBUR128_MODE_I);
  double loudness = 0;
  ebur128_loudness_global(meter.state, &loudness);
  return loudness;
}

double TruePeak(const engine::Samples& samples) {
  const Meter meter(samples, EBUR128_MODE_TRUE_PEAK);
  double left = 0, right = 0;
  ebur128_true_peak(meter.state, 0, &left);
  ebur128_true_peak(meter.state, 1, &right);
  // A peak of 0.5 gives about -6 dB, and silence gives minus infinity.
  return 20 * std::log10(std::max(left, right));
}

// Butterworth, 24 dB per octave: two biquads with the usual coefficients, where b2 equals b0.
void HighPass(float frequency, engine::Samples& samples) {
  const double angle = 2 * std::numbers::pi * static_cast<double>(frequency) / engine::sampleRate;
  // The second round filters the output of the first, so their slopes of 12 dB per octave add up.
  for (const double q : {0.5412, 1.3066}) {
    const double alpha = std::sin(angle) / (2 * q), a0 = 1 + alpha, cosine = std::cos(angle);
    const double b1 = -(1 + cosine) / a0, b0 = (1 + cosine) / 2 / a0;
    const double a1 = -2 * cosine / a0, a2 = (1 - alpha) / a0;
    for (size_t channel = 0; channel < 2; ++channel) {
      // The filter remembers its last two inputs and outputs. They start at zero for each channel,
      // or the left one would leak into the right.
      double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
      for (size_t i = channel; i < samples.size(); i += 2) {
        const auto in = static_cast<double>(samples[i]);
        const double out = b0 * (in + in2) + b1 * in1 - a1 * out1 - a2 * out2;
        in2 = std::exchange(in1, in);
        out2 = std::exchange(out1, out);
        samples[i] = static_cast<float>(out);
      }
    }
  }
}

}  // namespace sounds
