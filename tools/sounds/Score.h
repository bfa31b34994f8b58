#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace sounds {

struct Note {
  size_t part;
  double at, length;  // beats
  int key;            // as MIDI counts them: c4 is 60
  int force;          // 1 to 127
};

struct Part {
  std::string instrument;
  float loudness = 0;          // dB, beside the other parts
  float pan = 0, echo = 0.5f;  // pan: -1 is left
  int from = 48;               // the lowest note of its chords
  float sounds = 1;            // the share of a note's length that it sounds for
};

// A piece of music that begins anew when it ends.
struct Score {
  float loudness = -24;  // LUFS
  float tempo = 80;      // beats a minute
  double length = 0;     // beats
  std::vector<Part> parts;
  std::vector<Note> notes;

  double Seconds() const { return length * 60 / static_cast<double>(tempo); }
};

Score ReadScore(const std::filesystem::path& file);

}  // namespace sounds
