#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace engine {

// How the build synthesises the sounds of the game. Recipes are written like this:
//   sound lid -20 takes 4 echo .3
//     noise 900 to 300 width 1.2 rise .05 fall .3
//     recorded castanets 60 at .1 fall .1
//   sound cave -34 loop 12 room 2.5
//     recorded wind 55 rise 1 hold 1.5 fall 1.5 times 6 every 2
// The first sound has a name and a loudness, and is a mixture of two layers. Values after that are optional, and have
// the names of the members below.

enum class LayerKind {
  Tone,      // a pure tone with some overtones
  Noise,     // a band of noise around a frequency
  Throat,    // the voice of a creature
  Recorded,  // a note of an instrument from the soundfonts
};

// Times are in seconds.
struct Layer {
  LayerKind kind = LayerKind::Tone;
  std::string instrument;        // for recorded layers, which have a MIDI key instead of a frequency
  float from = 0, to = 0;        // frequency in Hz, sliding from the first to the second; written as "900 to 300"
  float sway = 0, swayRate = 5;  // vibrato: its depth as a fraction of the frequency, and its own frequency ("rate")

  // What it sounds like. A narrow band of noise sounds like a whistle, and a creature with a wide throat is large.
  float width = 1;   // of the band of noise, relative to its frequency; or of the throat
  float bright = 0;  // overtones; 0 is a sine wave, or a voice with its mouth closed
  float rough = 0;   // breathiness of a voice

  // How loud it is: it begins at a certain time, then rises to its level, holds it, and falls.
  float level = 1;  // relative to the other layers
  float at = 0;
  float rise = 0.004f, hold = 0, fall = 0.1f;

  // A layer can be repeated. "times 3 every 2 steps 1,1.5,0" plays it, plays it a fifth higher after 2 s, and then
  // pauses.
  int times = 1;
  float every = 0;           // time from one repetition to the next
  float stray = 0;           // the longest random delay of each
  std::vector<float> steps;  // the frequency of each, relative to the first; 0 is a rest

  // One repetition, and the end of the last one.
  float Length() const { return rise + hold + fall; }
  float End() const { return at + static_cast<float>(times - 1) * every + stray + Length(); }
};

struct Recipe {
  std::string name;
  float loudness = -20;  // dB at its loudest moment
  int takes = 1;         // slightly different versions, for sounds that are played often
  float drive = 0;       // saturation
  float echo = 0;        // amount of reverb

  // What still sounds at the end of a loop is mixed into its beginning, so that it can be repeated without a gap.
  bool isLoop = false;
  float length = 0;  // seconds; only written for loops ("loop 12"). All others end with their last layer
  float room = 0;    // for the loop of a location: the length of the reverb there, in seconds

  std::vector<Layer> layers;
};

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file);

}  // namespace engine
