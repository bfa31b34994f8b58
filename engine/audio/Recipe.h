#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace engine {

enum class LayerKind { Tone, Noise, Throat, Recorded };

// How the build synthesises a sound: from layers, each with its own envelope. Recipes are written like this:
//   sound lid -20 takes 4 drive 1.5 echo .3         -20 dB at its loudest moment
//     noise 900 to 300 width 1.2 level .6 rise .05 fall .3
//     tone 180 to 140 bright .3 at .1 fall .25
//     throat 210 to 150 width .9 rough .3 fall .2   a voice; `width` is that of its throat
//     recorded castanets 60 fall .1                 an instrument from the soundfonts, and its key
// Sounds that are played often have several takes, each slightly different. `drive` adds saturation and `echo` is the
// amount of reverb. A loop specifies its length ("sound cave -34 loop 12"). Whatever rings on after the end is mixed
// into the beginning, which makes the loop seamless. The loop of a location also sets the length of the reverb there
// ("room 2.5").
struct Layer {
  LayerKind kind = LayerKind::Tone;
  std::string instrument;  // for recorded layers
  float from = 0, to = 0;  // Hz: pitch of a tone or voice, centre of a noise band; for recorded layers, the key
  float level = 1;         // relative to the other layers
  float at = 0;            // start time in seconds, like all times below
  float rise = 0.004f, hold = 0, fall = 0.1f;
  float width = 1;               // of the band of noise, relative to its centre; a narrow one sounds like a whistle
  float bright = 0;              // overtones; 0 is a sine wave, or a voice with its mouth closed
  float rough = 0;               // breathiness of a voice
  float sway = 0, swayRate = 5;  // vibrato: its depth as a fraction of the pitch, and its frequency in Hz
  int times = 1;
  float every = 0, stray = 0;  // time between repetitions, and the longest random delay of each
  std::vector<float> steps;    // pitch of each repetition, relative to the first; 0 is a rest

  float Length() const { return rise + hold + fall; }
};

struct Recipe {
  std::string name;
  float loudness = -20;
  bool isLoop = false;
  float length = 0;
  int takes = 1;
  float drive = 0, echo = 0, room = 0;
  std::vector<Layer> layers;
};

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file);

}  // namespace engine
