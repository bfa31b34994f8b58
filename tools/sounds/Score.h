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

// A piece of music that begins anew when it ends. Its file reads
//   tempo 72                       beats a minute; a bar has four, or "beats 3"
//   chords Dm Bb Gm A              one for each bar
//   part harp -6 from d3 pan -.4   6 dB below the leading part
//   1-2  mf   d4:2 a4:1 -          notes and rests with their lengths in beats; a length holds for what follows
//   3-4  p>f  1:.5 3 5! *          steps of the bar's chord above the lowest note of the part; "*" is the whole chord
// What is written for some bars repeats until they are full.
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
