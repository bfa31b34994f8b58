#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/audio/Wave.h"
#include "tools/sounds/Score.h"

namespace sounds {

// The instruments of the soundfonts, by their names in lower case with underscores: "taiko_drum", "door_slam".
class Orchestra {
 public:
  Orchestra();
  ~Orchestra();

  std::vector<std::string> Instruments() const;
  engine::Samples Play(const Score& score);                                 // stereo
  const engine::Samples& PlayNote(const std::string& instrument, int key);  // mono, as loud as possible

 private:
  struct Instrument {
    int font, bank, program;
  };
  class Synth;

  void SelectInstrument(const std::string& name);
  engine::Samples PlayPart(const Score& score, size_t index);

  std::unique_ptr<Synth> synth;
  std::map<std::string, Instrument> instruments;
  std::map<std::pair<std::string, int>, engine::Samples> notes;
};

}  // namespace sounds
