#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace sounds {

struct Note {
  size_t part;
  double at, length;  // beats
  int key;            // as in MIDI: c4 is 60
  int velocity;       // 1 to 127
};

struct Part {
  std::string instrument;
  float loudness = 0;            // dB, relative to the other parts
  float pan = 0, reverb = 0.5f;  // pan: -1 is left
  int from = 48;                 // the lowest note of its chords
  float sounds = 1;              // fraction of a note's length for which it sounds
};

// A piece of music that loops. Its file looks like this:
//   tempo 72                       beats per minute; a bar has four, or three after "beats 3"
//   chords Dm Bb Gm A              one per bar
//   part harp -6 from d3 pan -.4   6 dB below the leading part
//   1-2  mf   d4:2 a4:1 -          notes and rests with their lengths in beats; a length applies until the next one
//   3-4  p>f  1:.5 3 5! *          steps of the bar's chord above the lowest note of the part; "*" is the whole chord
// The notes of a line repeat until its bars are full.
struct Score {
  float loudness = -24;  // LUFS
  float tempo = 80;      // beats per minute
  double length = 0;     // beats
  std::vector<Part> parts;
  std::vector<Note> notes;

  double Seconds() const { return length * 60 / static_cast<double>(tempo); }
};

Score ReadScore(const std::filesystem::path& file);

}  // namespace sounds
