#include "engine/audio/Recipe.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/TextLine.h"

namespace engine {

namespace {

constexpr float turn = 2 * std::numbers::pi_v<float>;
constexpr float highestPeak = 0.6f;  // -4.4 dB: several sounds at once still fit
constexpr float lowest = 30;         // Hz; below it nothing is heard, and loudspeakers only wander

// A damaged recipe must take neither all the memory nor all the time.
void Need(bool isSo, const char* expected) {
  if (!isSo) throw std::invalid_argument(fmt::format("expected {}", expected));
}
bool IsTime(float seconds) {
  return seconds >= 0 && seconds <= 60;
}

Recipe ReadHead(TextLine& line) {
  Recipe recipe;
  recipe.name = line.Word("a name");
  recipe.loudness = line.Number();
  recipe.isLoop = line.Take("loop");
  Need(recipe.loudness <= 0, "a loudness of at most 0 dB");
  if (recipe.isLoop) {
    recipe.length = line.Number();
    Need(recipe.length >= 0.1f && IsTime(recipe.length), "a loop of .1 to 60 s");
  }
  return recipe;
}

bool ReadSteps(TextLine& line, Layer& layer) {
  if (!line.Take("steps")) return false;
  for (std::string_view step : Split(line.Word("factors parted by commas"), ','))
    layer.steps.push_back(ReadText<float>(step));
  layer.times = std::max(layer.times, static_cast<int>(layer.steps.size()));
  return true;
}

void Check(const Layer& layer) {
  Need(layer.from > 0 && layer.to > 0 && layer.from <= sampleRate && layer.to <= sampleRate, "a pitch that is heard");
  Need(IsTime(layer.at) && IsTime(layer.rise) && IsTime(layer.hold) && IsTime(layer.every) && IsTime(layer.stray),
       "times from 0 to 60 s");
  Need(layer.fall > 0 && IsTime(layer.fall), "a fall of up to 60 s");
  Need(layer.times > 0 && IsTime(static_cast<float>(layer.times) * std::max(layer.Length(), layer.every)),
       "a layer of up to 60 s in all");
}

Layer ReadLayer(TextLine& line, bool isNoise) {
  struct Value {
    const char* name;
    float Layer::*member;
  };
  static constexpr Value values[] = {
      {"to", &Layer::to},     {"level", &Layer::level},   {"at", &Layer::at},       {"rise", &Layer::rise},
      {"hold", &Layer::hold}, {"fall", &Layer::fall},     {"width", &Layer::width}, {"bright", &Layer::bright},
      {"sway", &Layer::sway}, {"rate", &Layer::swayRate}, {"every", &Layer::every}, {"stray", &Layer::stray},
  };
  Layer layer{.isNoise = isNoise};
  layer.from = layer.to = line.Number();
  while (!line.AtEnd()) {
    if (ReadSteps(line, layer)) continue;
    const std::string_view name = line.Word("a value");
    if (name == "times") {
      layer.times = static_cast<int>(line.Number());
      continue;
    }
    const auto value = std::ranges::find(values, name, &Value::name);
    if (value == std::end(values)) throw std::invalid_argument(fmt::format("a layer has no \"{}\"", name));
    layer.*value->member = line.Number();
  }
  Check(layer);
  return layer;
}

// One layer, one time

float Envelope(const Layer& layer, float time) {
  if (time < layer.rise) return time / layer.rise;
  const float fallen = (time - layer.rise - layer.hold) / layer.fall;
  return fallen <= 0 ? 1 : std::exp(-4 * fallen) * (1 - fallen);
}

// A band of noise, by a filter with two states.
class Band {
 public:
  void Tune(float middle) { pitch = 2 * std::sin(turn / 2 * std::min(middle, sampleRate / 6.5f) / sampleRate); }
  float Next(float input, float width) {
    low += pitch * band;
    band += pitch * (input - low - width * band);
    return band * width;
  }

 private:
  float pitch = 0, low = 0, band = 0;
};

float Tone(float phase, float bright) {
  const float pure = std::sin(phase);
  if (bright == 0) return pure;
  return pure + bright * (0.5f * std::sin(2 * phase) + 0.33f * std::sin(3 * phase));
}

// What lasts beyond the end of a loop goes on at its beginning.
void Add(const Layer& layer, float start, float factor, Random& random, Samples& samples) {
  const auto count = static_cast<size_t>(layer.Length() * sampleRate);
  const float slide = std::pow(layer.to / layer.from, 1 / static_cast<float>(count));
  size_t place = static_cast<size_t>(start * sampleRate) % samples.size();
  constexpr size_t glide = 16;  // samples that share a pitch
  float step = 0, phase = 0;
  Band band;
  for (size_t i = 0; i < count; ++i) {
    const float time = static_cast<float>(i) / sampleRate;
    if (i % glide == 0) {
      const float sway = 1 + layer.sway * std::sin(turn * layer.swayRate * time);
      const float pitch = layer.from * factor * std::pow(slide, static_cast<float>(i)) * sway;
      band.Tune(pitch);
      step = turn * pitch / sampleRate;
    }
    phase += step;
    if (phase > turn) phase -= turn;
    const float raw = layer.isNoise ? band.Next(random.Range(-1, 1), layer.width) : Tone(phase, layer.bright);
    samples[place] += raw * layer.level * Envelope(layer, time);
    if (++place == samples.size()) place = 0;
  }
}

void AddAll(const Layer& layer, Random& random, Samples& samples) {
  for (int i = 0; i < layer.times; ++i) {
    const float step = layer.steps.empty() ? 1 : layer.steps[static_cast<size_t>(i) % layer.steps.size()];
    if (step == 0) continue;  // a rest
    Add(layer, layer.at + static_cast<float>(i) * layer.every + layer.stray * random.NextFloat(), step, random,
        samples);
  }
}

// The whole

// Goes over a loop twice, so that it begins as it has ended.
void TakeOutLowest(Samples& samples, bool isLoop) {
  const float kept = 1 - turn * lowest / sampleRate;
  float before = 0, passed = 0;
  for (int round = isLoop ? 0 : 1; round < 2; ++round) {
    for (float& sample : samples) {
      passed = kept * (passed + sample - before);
      before = sample;
      if (round == 1) sample = passed;
    }
  }
}

float LoudestMoment(const Samples& samples) {
  constexpr size_t moment = sampleRate / 20;
  double loudest = 0;
  for (size_t begin = 0; begin < samples.size(); begin += moment) {
    double sum = 0;
    for (size_t i = begin; i < std::min(begin + moment, samples.size()); ++i) sum += samples[i] * samples[i];
    loudest = std::max(loudest, sum / moment);
  }
  return static_cast<float>(std::sqrt(loudest));
}

void SetLoudness(Samples& samples, float loudness) {
  float peak = 0;
  for (float sample : samples) peak = std::max(peak, std::abs(sample));
  if (peak == 0) return;
  const float factor = std::min(FactorOf(loudness) / LoudestMoment(samples), highestPeak / peak);
  for (float& sample : samples) sample *= factor;
}

float LengthOf(const Recipe& recipe) {
  float length = recipe.length;
  if (recipe.isLoop) return length;
  for (const Layer& layer : recipe.layers) {
    const float last = layer.at + static_cast<float>(layer.times - 1) * layer.every + layer.stray;
    length = std::max(length, last + layer.Length() + 0.01f);
  }
  return length;
}

}  // namespace

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file) {
  std::vector<Recipe> recipes;
  ReadLines(file, [&](TextLine& line, int) {
    const std::string_view kind = line.Word("a sound or a layer");
    if (kind == "sound") {
      recipes.push_back(ReadHead(line));
      return;
    }
    if (kind != "tone" && kind != "noise") throw std::invalid_argument(fmt::format("there is no layer \"{}\"", kind));
    if (recipes.empty()) throw std::invalid_argument("a layer belongs to a sound");
    recipes.back().layers.push_back(ReadLayer(line, kind == "noise"));
  });
  for (Recipe& recipe : recipes) recipe.length = LengthOf(recipe);
  return recipes;
}

Samples Render(const Recipe& recipe) {
  Samples samples(static_cast<size_t>(recipe.length * sampleRate));
  Random random(1);
  for (const Layer& layer : recipe.layers) AddAll(layer, random, samples);
  TakeOutLowest(samples, recipe.isLoop);
  SetLoudness(samples, recipe.loudness);
  return samples;
}

float Decibels(float factor) {
  return 20 * std::log10(factor);
}
float FactorOf(float decibels) {
  return std::pow(10.0f, decibels / 20);
}

}  // namespace engine
