/*
 * Turns a recipe into finished samples. Layers are added repeatedly into one buffer of the
 * recipe's length, either by resampling a recorded note or by synthesizing a tone, noise or a
 * voice. Each repetition sets the shared write position, and each sample added advances it and
 * wraps around at the end. The mix is then saturated, freed of low frequencies and brought to its
 * loudness, and its ends are faded unless it loops.
 */
#include "tools/sounds/SoundRenderer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/core/Random.h"
#include "tools/sounds/Loudness.h"

namespace sounds {

namespace {

using engine::Layer;
using engine::LayerKind;
using engine::Random;
using engine::Recipe;
using engine::sampleRate;
using engine::Samples;

constexpr float twoPi = 2 * std::numbers::pi_v<float>;
constexpr float highestPeak = 0.6f;  // -4.4 dB: leaves headroom for several sounds at once
constexpr float lowest = 40;         // Hz; lower frequencies are inaudible and only strain the loudspeakers
constexpr float pitchSpread = 0.06f, levelSpread = 0.25f;  // differences between takes

// Rises linearly to 1, holds, then falls. The factor 1 - fallen brings the fall to exactly 0,
// where exp(-4) alone would leave 0.018; halfway down, the result is exp(-2) * 0.5, about 0.07.
float Envelope(const Layer& layer, float time) {
  if (time < layer.rise) return time / layer.rise;
  const float fallen = (time - layer.rise - layer.hold) / layer.fall;
  return fallen <= 0 ? 1 : std::exp(-4 * fallen) * std::max(0.0f, 1 - fallen);
}

// A band-pass filter with two state variables.
class BandPass {
 public:
  void Tune(float frequency) {
    constexpr float highest = sampleRate / 6.5f;  // the filter is unstable above a sixth of the sample rate
    coefficient = 2 * std::sin(twoPi / 2 * std::min(frequency, highest) / sampleRate);
  }
  // Low must be updated first, because band uses its new value. A smaller width damps less and
  // gives a narrower band; multiplying by it at the end keeps the gain at the centre near 1.
  float Next(float input, float width) {
    low += coefficient * band;
    band += coefficient * (input - low - width * band);
    return band * width;
  }

 private:
  float coefficient = 0, low = 0, band = 0;
};

float Tone(float phase, float bright) {
  const float sine = std::sin(phase);
  if (bright == 0) return sine;
  return sine + bright * (0.5f * std::sin(2 * phase) + 0.33f * std::sin(3 * phase));
}

// A creature's voice: pulses and breath, filtered by three formants. The larger the creature, the wider its throat.
class FormantFilter {
 public:
  explicit FormantFilter(const Layer& layer) : layer(layer) {
    constexpr float frequencies[] = {650, 1250, 2700};
    for (size_t i = 0; i < formants.size(); ++i) formants[i].Tune(frequencies[i] / layer.width);
  }
  float Next(float phase, Random& random) {
    const float pulse = std::pow(0.5f + 0.5f * std::cos(phase), 2 + 14 * layer.bright) - 0.2f;
    const float raw = pulse * (1 - 0.5f * layer.rough) + layer.rough * random.Range(-1, 1);
    return 5 * (formants[0].Next(raw, 0.16f) + 0.8f * formants[1].Next(raw, 0.13f) +
                (0.3f + 0.5f * layer.bright) * formants[2].Next(raw, 0.1f));
  }

 private:
  const Layer& layer;
  std::array<BandPass, 3> formants;
};

// Interpolates between neighbours: position 2.25 gives three quarters of sample 2 and one quarter
// of sample 3. Beyond the last pair it returns silence, so a note may be shorter than its layer.
float At(const Samples& note, double position) {
  const auto index = static_cast<size_t>(position);
  if (index + 1 >= note.size()) return 0;
  const auto fraction = static_cast<float>(position - static_cast<double>(index));
  return note[index] * (1 - fraction) + note[index + 1] * fraction;
}

// Renders one take of a sound.
class SoundRenderer {
 public:
  SoundRenderer(const Recipe& recipe, int take, const PlayNote& playNote)
      : playNote(playNote), random(take), samples(static_cast<size_t>(recipe.length * sampleRate)) {
    // Take 1 keeps the levels and pitches of the recipe. Later takes vary them by up to 25% and
    // 6%, drawn once per layer, so that its repetitions stay in tune with each other.
    const float spread = take > 1 ? 1.0f : 0.0f;
    for (const Layer& layer : recipe.layers) {
      level = layer.level * (1 + spread * random.Range(-levelSpread, levelSpread));
      const float shift = 1 + spread * random.Range(-pitchSpread, pitchSpread);
      for (int i = 0; i < layer.times; ++i) AddOnce(layer, i, shift);
    }
  }
  Samples Take() { return std::move(samples); }

 private:
  void AddOnce(const Layer& layer, int index, float shift) {
    const float step = layer.steps.empty() ? 1 : layer.steps[static_cast<size_t>(index) % layer.steps.size()];
    if (step == 0) return;  // a rest
    const float start = layer.at + static_cast<float>(index) * layer.every + layer.stray * random.NextFloat();
    if (layer.kind == LayerKind::Recorded)
      AddRecorded(layer, start, step * shift);
    else
      AddSynthesized(layer, start, step * shift);
  }

  // Sound that lasts beyond the end of a loop continues at its beginning.
  void AddSample(float value) {
    samples[position] += value * level;
    if (++position == samples.size()) position = 0;
  }

  void AddRecorded(const Layer& layer, float start, float factor) {
    // For a recording, from is a key and not a frequency. A factor of 2 reads the note twice as
    // fast, which sounds an octave higher.
    const Samples& note = playNote(layer.instrument, static_cast<int>(layer.from));
    position = static_cast<size_t>(start * sampleRate) % samples.size();
    const auto count = static_cast<size_t>(layer.Length() * sampleRate);
    for (size_t i = 0; i < count; ++i)
      AddSample(At(note, static_cast<double>(i) * static_cast<double>(factor)) *
                Envelope(layer, static_cast<float>(i) / sampleRate));
  }

  void AddSynthesized(const Layer& layer, float start, float factor) {
    const auto count = static_cast<size_t>(layer.Length() * sampleRate);
    // The pitch changes by a constant ratio per sample: on the way from 400 to 100 Hz, it passes
    // 200 Hz halfway.
    const float slide = std::pow(layer.to / layer.from, 1 / static_cast<float>(count));
    position = static_cast<size_t>(start * sampleRate) % samples.size();
    constexpr size_t pitchInterval = 16;  // samples
    float step = 0, phase = 0;
    BandPass band;
    FormantFilter voice(layer);
    for (size_t i = 0; i < count; ++i) {
      const float time = static_cast<float>(i) / sampleRate;
      // Sine and power are costly, so the pitch is only updated every 16 samples. The first update
      // comes at i = 0, before the step and the filter are used.
      if (i % pitchInterval == 0) {
        const float sway = 1 + layer.sway * std::sin(twoPi * layer.swayRate * time);
        const float pitch = layer.from * factor * std::pow(slide, static_cast<float>(i)) * sway;
        band.Tune(pitch);
        step = twoPi * pitch / sampleRate;
      }
      // Adding up the phase, instead of deriving it from the time, keeps the wave continuous when
      // the pitch changes. The wrap keeps it small enough for the precision of a float.
      phase += step;
      if (phase > twoPi) phase -= twoPi;
      const float raw = layer.kind == LayerKind::Tone    ? Tone(phase, layer.bright)
                        : layer.kind == LayerKind::Noise ? 1.4f * band.Next(random.Range(-1, 1), layer.width)
                                                         : voice.Next(phase, random);
      AddSample(raw * Envelope(layer, time));
    }
  }

  const PlayNote& playNote;
  Random random;
  Samples samples;
  size_t position = 0;
  float level = 1;
};

void RemoveRumble(Samples& samples, bool isLoop) {
  const float decay = 1 - twoPi * lowest / sampleRate;
  float previousInput = 0, output = 0;
  // The algorithms below take this lambda by value; its state still carries over from one to the
  // other, because it is captured by reference.
  const auto filter = [&](float input) {
    output = decay * (output + input - previousInput);
    previousInput = input;
    return output;
  };
  if (isLoop) std::ranges::for_each(samples, filter);  // starts as if the loop had already played once
  std::ranges::transform(samples, samples.begin(), filter);
}

// Saturates the loudest parts, so that the rest stands out.
void Drive(Samples& samples, float drive) {
  const float peak = Peak(samples);
  if (drive == 0 || peak == 0) return;
  // Dividing by the peak makes drive work the same at any level: with a drive of 2, the peak
  // becomes 0.96 and a sample of half that height 0.76.
  for (float& sample : samples) sample = std::tanh(drive * sample / peak);
}

float LoudestWindow(const Samples& samples) {
  constexpr size_t window = sampleRate / 20;
  double loudest = 0;
  for (size_t begin = 0; begin < samples.size(); begin += window) {
    double sum = 0;
    for (size_t i = begin; i < std::min(begin + window, samples.size()); ++i) sum += samples[i] * samples[i];
    loudest = std::max(loudest, sum / window);
  }
  return static_cast<float>(std::sqrt(loudest));
}

void SetLoudness(Samples& samples, float loudness) {
  const float peak = Peak(samples);
  if (peak == 0) return;
  // The limit for the peak wins over the loudness: a target gain of 0.3 and a loudest window of
  // 0.1 ask for a factor of 3, but a peak of 0.4 allows only 1.5.
  const float factor = std::min(engine::DecibelsToGain(loudness) / LoudestWindow(samples), highestPeak / peak);
  for (float& sample : samples) sample *= factor;
}

// A recording that starts or ends abruptly would click.
void SoftenEnds(Samples& samples) {
  constexpr size_t fadeLength = sampleRate / 1000;
  for (size_t i = 0; i < std::min(fadeLength, samples.size()); ++i) {
    const float gain = static_cast<float>(i) / fadeLength;
    samples[i] *= gain;
    samples[samples.size() - 1 - i] *= gain;
  }
}

}  // namespace

Samples Render(const Recipe& recipe, int take, const PlayNote& playNote) {
  Samples samples = SoundRenderer(recipe, take, playNote).Take();
  // Saturation and the filter both change the level, so the loudness is set after them. The fades
  // come last, as they can only lower the peak.
  Drive(samples, recipe.drive);
  RemoveRumble(samples, recipe.isLoop);
  SetLoudness(samples, recipe.loudness);
  if (!recipe.isLoop) SoftenEnds(samples);
  return samples;
}

}  // namespace sounds
