#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace engine {

enum class LayerKind { Tone, Noise, Throat, Recorded };

// How a sound is made when the project is built: layers, each with its own rise and fall. A file of recipes reads
//   sound lid -20 takes 4 drive 1.5 echo .3         how loud its loudest moment is, in dB
//     noise 900 to 300 width 1.2 level .6 rise .05 fall .3
//     tone 180 to 140 bright .3 at .1 fall .25
//     throat 210 to 150 width .9 rough .3 fall .2   a voice; the width is that of its throat
//     recorded castanets 60 fall .1                 an instrument of the soundfonts, and its key
// What is heard often has several takes, each a little different. `drive` makes it denser, `echo` is its share in the
// echo of the place. A loop adds its length ("sound cave -34 loop 12"): what rings on after it sounds at its beginning,
// so that it has no seam. The loop of a place says how long things echo there ("room 2.5").
struct Layer {
  LayerKind kind = LayerKind::Tone;
  std::string instrument;  // of what is recorded
  float from = 0, to = 0;  // Hz: the pitch of a tone or a voice, the middle of a band of noise. Or a key
  float level = 1;         // beside the other layers
  float at = 0;            // seconds, as all that follow
  float rise = 0.004f, hold = 0, fall = 0.1f;
  float width = 1;               // of the band; small is a whistle
  float bright = 0;              // 0 is a sine, or a voice with a closed mouth
  float rough = 0;               // breath in a voice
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
  int takes = 1;
  float drive = 0, echo = 0, room = 0;
  std::vector<Layer> layers;
};

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file);

}  // namespace engine
