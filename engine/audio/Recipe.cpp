/*
 * Turns recipe files into Recipe objects, one line at a time: a "sound" line begins a recipe, and
 * each layer line after it joins the latest one. Tables of member pointers connect the names of
 * optional values to the fields they fill. Limits are checked once a whole line has been read, and
 * a broken one throws std::invalid_argument. The length of a sound that isn't a loop is worked out
 * last, when all its layers are known.
 */
#include "engine/audio/Recipe.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/core/Text.h"
#include "engine/core/TextLine.h"

namespace engine {

namespace {

constexpr float highestPitch = 20000;  // Hz

// Limits keep a damaged recipe from using up all memory or taking forever.
void Expect(bool isValid, const char* expected) {
  if (!isValid) throw std::invalid_argument(fmt::format("expected {}", expected));
}
bool IsValidTime(float seconds) {
  return seconds >= 0 && seconds <= 60;
}

// Maps the name of a value to the float member that it sets, so a new optional value only needs a
// new entry in a table.
template <class T>
using Values = std::map<std::string_view, float T::*>;

template <class T>
void ReadValue(TextLine& line, std::string_view name, const Values<T>& values, T& owner) {
  const auto value = values.find(name);
  if (value == values.end()) throw std::invalid_argument(fmt::format("unknown value \"{}\"", name));
  owner.*value->second = line.Number();
}

// The range is checked before the conversion, because converting a float that doesn't fit an int
// is undefined. Fractions are cut off: 2.7 counts as 2.
int ReadCount(TextLine& line) {
  const float count = line.Number();
  Expect(count >= 1 && count <= 1000, "a count of 1 to 1000");
  return static_cast<int>(count);
}

// The line that begins a sound.
Recipe ReadSound(TextLine& line) {
  static const Values<Recipe> values{{"drive", &Recipe::drive}, {"echo", &Recipe::echo}, {"room", &Recipe::room}};
  Recipe recipe;
  recipe.name = line.Word("a name");
  recipe.loudness = line.Number();
  while (!line.AtEnd()) {
    const std::string_view name = line.Word("a value");
    if (name == "takes") {
      recipe.takes = ReadCount(line);
    } else if (name == "loop") {
      recipe.isLoop = true;
      recipe.length = line.Number();
    } else {
      ReadValue(line, name, values, recipe);
    }
  }
  Expect(recipe.loudness <= 0, "a loudness of at most 0 dB");
  // ReadCount lets up to 1000 through, so takes need this tighter limit.
  Expect(recipe.takes <= 9, "up to 9 takes");
  Expect(recipe.drive >= 0 && recipe.drive <= 10, "a drive of 0 to 10");
  Expect(recipe.echo >= 0 && recipe.echo <= 1, "an echo of 0 to 1");
  Expect(recipe.room >= 0 && recipe.room <= 20, "a room of up to 20 s");
  // Other sounds still have a length of 0 here; ReadRecipes fills it in.
  if (recipe.isLoop) Expect(recipe.length >= 0.1f && IsValidTime(recipe.length), "a loop of .1 to 60 s");
  return recipe;
}

void ReadSteps(TextLine& line, Layer& layer) {
  for (std::string_view step : Split(line.Word("comma-separated factors"), ','))
    layer.steps.push_back(ReadText<float>(step));
  // Steps 1,1.5,0 without "times" give max(1, 3) = 3 repetitions. After "times 6" it stays at 6,
  // so there are more repetitions than steps.
  layer.times = std::max(layer.times, static_cast<int>(layer.steps.size()));  // "times" may be missing, or repeat them
}

void CheckLimits(const Layer& layer) {
  // For a recorded layer these are MIDI keys, which the next check limits further.
  Expect(layer.from > 0 && layer.to > 0 && layer.from <= highestPitch && layer.to <= highestPitch, "an audible pitch");
  Expect(layer.kind != LayerKind::Recorded || layer.from < 128, "a key of 1 to 127");
  Expect(IsValidTime(layer.at) && IsValidTime(layer.rise) && IsValidTime(layer.hold) && IsValidTime(layer.every) &&
             IsValidTime(layer.stray),
         "times from 0 to 60 s");
  // Unlike the other times, the fall can't be 0, so Length() is always positive.
  Expect(layer.fall > 0 && IsValidTime(layer.fall), "a fall of up to 60 s");
  Expect(layer.width > 0 && layer.width <= 10, "a width of up to 10");

  // Repetitions may overlap. Each of them takes time to render, even if they all begin at once.
  const float longestPart = std::max(layer.Length(), layer.every);
  // In the cave example, one part lasts 1 + 1.5 + 1.5 = 4 s, which is more than the 2 s between
  // repetitions, so 6 * 4 = 24 s count towards the limit.
  Expect(IsValidTime(static_cast<float>(layer.times) * longestPart), "a layer of up to 60 s in all");
}

Layer ReadLayer(TextLine& line, LayerKind kind) {
  static const Values<Layer> values{{"to", &Layer::to},         {"level", &Layer::level},   {"at", &Layer::at},
                                    {"rise", &Layer::rise},     {"hold", &Layer::hold},     {"fall", &Layer::fall},
                                    {"width", &Layer::width},   {"bright", &Layer::bright}, {"sway", &Layer::sway},
                                    {"rate", &Layer::swayRate}, {"every", &Layer::every},   {"stray", &Layer::stray},
                                    {"rough", &Layer::rough}};
  Layer layer{.kind = kind};
  if (kind == LayerKind::Recorded) layer.instrument = line.Word("an instrument");
  // The pitch stays constant unless a "to" later in the line replaces the second value.
  layer.from = layer.to = line.Number();
  while (!line.AtEnd()) {
    const std::string_view name = line.Word("a value");
    if (name == "times")
      layer.times = ReadCount(line);
    else if (name == "steps")
      ReadSteps(line, layer);
    else
      ReadValue(line, name, values, layer);
  }
  CheckLimits(layer);
  return layer;
}

// How long a sound lasts that isn't a loop.
float LengthOfLayers(const Recipe& recipe) {
  constexpr float silenceAtEnd = 0.01f;
  float length = 0;
  // The layer that ends last decides. In the lid example, the noise ends at .05 + .3 = .35 s and
  // the castanets at .1 + .004 + .1 = .204 s, so the sound lasts .36 s. Without layers the length
  // is 0.
  for (const Layer& layer : recipe.layers) length = std::max(length, layer.End() + silenceAtEnd);
  return length;
}

}  // namespace

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file) {
  static const std::map<std::string_view, LayerKind> kinds{{"tone", LayerKind::Tone},
                                                           {"noise", LayerKind::Noise},
                                                           {"throat", LayerKind::Throat},
                                                           {"recorded", LayerKind::Recorded}};
  std::vector<Recipe> recipes;
  ReadLines(file, [&](TextLine& line, int) {
    const std::string_view word = line.Word("a sound or a layer");
    if (word == "sound") {
      recipes.push_back(ReadSound(line));
      return;
    }
    const auto kind = kinds.find(word);
    if (kind == kinds.end()) throw std::invalid_argument(fmt::format("expected a sound or a layer, not \"{}\"", word));
    // Without a recipe, back() below would be undefined.
    if (recipes.empty()) throw std::invalid_argument("a layer must follow a sound");
    recipes.back().layers.push_back(ReadLayer(line, kind->second));
  });
  for (Recipe& recipe : recipes) {
    // A loop keeps the length from its own line, even if its layers end later.
    if (!recipe.isLoop) recipe.length = LengthOfLayers(recipe);
  }
  return recipes;
}

}  // namespace engine
