/*
 * Reads a score from a text file, line by line, into notes with a time in beats, a key and a
 * velocity. Reader keeps what earlier lines have set, so their order matters: beats come before
 * chords, and bars need both the chords and a part. ReadBars repeats the words of its line until
 * the bars are full. ReadNote moves the position forward, and Sound looks up the chord at this
 * position and adds a note for every key that KeysOf returns.
 */
#include "tools/sounds/Score.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <tuple>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/TextLine.h"

namespace sounds {

namespace {

const std::map<std::string_view, int> dynamics{{"pp", 36}, {"p", 48}, {"mp", 60}, {"mf", 74}, {"f", 90}, {"ff", 108}};
// Sums of rounded lengths may just miss a bar line: three times 0.3333333 is 0.9999999, which must
// count as 1.
constexpr double tiny = 1e-6;  // beats
constexpr int accent = 14, velocityVariation = 5;
constexpr double timingVariation = 0.012;  // beats; no musician plays like a machine

std::invalid_argument ParseError(std::string_view text, const char* expected) {
  return std::invalid_argument(fmt::format("\"{}\" is not a {}", text, expected));
}

// Removes a tone such as "d", "bb" or "c#" from the beginning of the text.
std::optional<int> TakeTone(std::string_view& text) {
  constexpr std::string_view letters = "c d ef g a b";  // one character per semitone
  // A space would be found among the letters too, as a semitone between them.
  const size_t position = text.empty() || text[0] == ' ' ? std::string_view::npos : letters.find(text[0]);
  if (position == std::string_view::npos) return std::nullopt;
  text.remove_prefix(1);
  // In "bb", the first b is the tone and the second lowers it: 11 - 1 = 10. The result may leave
  // the octave: "cb" gives -1 and "b#" gives 12.
  int tone = static_cast<int>(position);
  if (text.starts_with('#')) ++tone;
  if (text.starts_with('b')) --tone;
  if (text.starts_with('#') || text.starts_with('b')) text.remove_prefix(1);
  return tone;
}

// Returns the MIDI key of a note with its octave, 0 to 8: "c4" is 0 + 12 * 5 = 60. Only small
// letters are accepted.
int KeyOf(std::string_view text) {
  std::string_view rest = text;
  const auto tone = TakeTone(rest);
  if (!tone || rest.size() != 1 || rest[0] < '0' || rest[0] > '8') throw ParseError(text, "note");
  return *tone + 12 * (rest[0] - '0' + 1);
}

struct Chord {
  int root = 0;
  std::array<int, 7> steps{};  // semitones above the root, up to the next octave
};
constexpr size_t third = 2, fifth = 4;  // the steps that belong to the chord itself

// Parses chords such as "Dm", "Bb", "A7" and "Gsus". The steps between the notes of a chord follow the key of all
// pieces, D minor.
Chord ReadChord(std::string_view text) {
  // TakeTone knows only small letters, but chords are written with capitals.
  const std::string lowered = engine::Lowered(text);
  std::string_view kind = lowered;
  const auto root = TakeTone(kind);
  if (!root) throw ParseError(text, "chord");
  constexpr int scale[] = {0, 2, 4, 5, 7, 9, 10};
  Chord chord{(*root + 12) % 12};
  size_t next = 1;
  // For D, this finds 2, 3, 5, 7, 8 and 10 semitones. A root outside the scale has seven such
  // steps, and the highest is left out.
  for (int step = 1; step < 12 && next < chord.steps.size(); ++step) {
    if (std::ranges::count(scale, (chord.root + step) % 12) > 0) chord.steps[next++] = step;
  }
  // The third and the fifth of each kind of chord.
  const std::map<std::string_view, std::pair<int, int>> kinds{{"", {4, 7}},   {"m", {3, 7}},   {"7", {4, 7}},
                                                              {"m7", {3, 7}}, {"sus", {5, 7}}, {"dim", {3, 6}}};
  const auto found = kinds.find(kind);
  if (found == kinds.end()) throw ParseError(text, "chord");
  // The kind of chord overrules the scale: above A the scale has a C, 3 semitones up, but the
  // chord "A" needs C sharp, so the third becomes 4.
  std::tie(chord.steps[third], chord.steps[fifth]) = found->second;
  return chord;
}

class Reader {
 public:
  void Read(engine::TextLine& line);
  Score Finish();

 private:
  void ReadPart(engine::TextLine& line);
  void ReadBars(std::string_view bars, engine::TextLine& line);
  bool ReadDynamics(std::string_view text);
  void ReadNote(std::string_view text);
  void Sound(std::string_view text, int velocity);
  std::vector<int> KeysOf(std::string_view text, const Chord& chord) const;

  Score score;
  std::vector<Chord> chords;                      // one per bar
  int beats = 4;                                  // per bar
  double begin = 0, end = 0, at = 0, length = 1;  // position in the bars being read, in beats
  int velocityFrom = 0, velocityTo = 0;
  // The seed is fixed, so that a score doesn't sound different whenever it is read.
  engine::Random random{7};
};

void Reader::Read(engine::TextLine& line) {
  const std::string_view word = line.Word("a line of a score");
  if (word == "loudness") {
    score.loudness = line.Number();
  } else if (word == "tempo") {
    score.tempo = line.Number();
  } else if (word == "beats") {
    beats = static_cast<int>(line.Number());
  } else if (word == "chords") {
    while (!line.AtEnd()) chords.push_back(ReadChord(line.Word("a chord")));
    // Uses the beats known at this moment, so "beats" has to come first. Several lines of chords
    // add up.
    score.length = static_cast<double>(chords.size()) * beats;
  } else if (word == "part") {
    ReadPart(line);
  } else {
    // Any other word is taken for a range of bars.
    ReadBars(word, line);
  }
}

void Reader::ReadPart(engine::TextLine& line) {
  const std::map<std::string_view, float Part::*> values{
      {"pan", &Part::pan}, {"reverb", &Part::reverb}, {"sounds", &Part::sounds}};
  Part part{std::string(line.Word("an instrument"))};
  part.loudness = line.Number();
  while (!line.AtEnd()) {
    const std::string_view name = line.Word("a value");
    const auto value = values.find(name);
    if (name == "from")
      part.from = KeyOf(line.Word("a note"));
    else if (value != values.end())
      part.*value->second = line.Number();
    else
      throw ParseError(name, "value of a part");
  }
  score.parts.push_back(part);
}

void Reader::ReadBars(std::string_view bars, engine::TextLine& line) {
  // A single bar such as "5" has no hyphen, so both ends are the same piece.
  const auto ends = engine::Split(bars, '-');
  const int first = engine::ReadText<int>(ends.front()), last = engine::ReadText<int>(ends.back());
  if (score.parts.empty()) throw std::invalid_argument("notes must follow a part");
  if (first < 1 || last < first || last > static_cast<int>(chords.size())) throw ParseError(bars, "range of bars");
  std::vector<std::string_view> words;
  while (!line.AtEnd()) words.push_back(line.Word("a note"));
  // With 4 beats, the bars 5-8 go from beat 16 to beat 32.
  begin = at = (first - 1) * beats;
  end = last * beats;
  // Length and dynamics don't carry over from the line before.
  length = 1;
  velocityFrom = velocityTo = dynamics.at("mf");
  while (at < end - tiny) {
    const double roundStart = at;
    for (const std::string_view word : words) {
      if (at < end - tiny && !ReadDynamics(word)) ReadNote(word);
    }
    // A round of nothing but dynamics, or of no words at all, would repeat forever.
    if (at == roundStart) throw std::invalid_argument("bars without notes");
  }
}

void Reader::ReadNote(std::string_view text) {
  // In a crescendo the velocity depends on the position within the bars: "p>f" over 16 beats has
  // reached 48 + 42 * 8 / 16 = 69 at the middle.
  int velocity = velocityFrom + static_cast<int>((velocityTo - velocityFrom) * (at - begin) / (end - begin));
  if (text.ends_with('!')) {
    velocity += accent;
    text.remove_suffix(1);
  }
  const auto parts = engine::Split(text, ':');
  // The length also holds for the notes after this one: in "d4:0.5 e4", both last half a beat. A
  // rest can set it too.
  if (parts.size() > 1) length = engine::ReadText<double>(parts[1]);
  if (length <= 0) throw std::invalid_argument("the length of a note must be above 0");
  if (parts[0] != "-") Sound(parts[0], velocity);
  at += length;
}

// Reads "mf", or "p>f" for a crescendo. Returns false if the text is neither.
bool Reader::ReadDynamics(std::string_view text) {
  const auto ends = engine::Split(text, '>');
  const auto first = dynamics.find(ends.front()), last = dynamics.find(ends.back());
  if (first == dynamics.end() || last == dynamics.end()) return false;
  velocityFrom = first->second;
  velocityTo = last->second;
  return true;
}

void Reader::Sound(std::string_view text, int velocity) {
  // With 4 beats, beat 16 belongs to the fifth chord. ReadBars has checked that there is a chord
  // for each of its bars.
  const Chord& chord = chords[static_cast<size_t>(at + tiny) / static_cast<size_t>(beats)];
  for (const std::string_view note : engine::Split(text, '+')) {
    for (const int key : KeysOf(note, chord)) {
      // The delay goes into the note but not into `at`, so delays don't add up.
      const double delay = timingVariation * random.NextDouble();
      // A note that would cross the end of the bars is cut there, before `sounds` scales it.
      const double soundingLength = std::min(length, end - at) * static_cast<double>(score.parts.back().sounds);
      // At least 1, since Orchestra takes a velocity of 0 for the end of a note.
      const int played = std::clamp(velocity + random.Next(-velocityVariation, velocityVariation + 1), 1, 127);
      score.notes.push_back({score.parts.size() - 1, at + delay, soundingLength, key, played});
    }
  }
}

// Reads a note's name, the number of a step in the chord, or "*" for the whole chord.
std::vector<int> Reader::KeysOf(std::string_view text, const Chord& chord) const {
  const int from = score.parts.back().from;
  // The lowest key of this tone that isn't below `from`. For 57 and a D, (2 - 57) % 12 is -7,
  // which becomes 5, so the key is 62.
  const auto above = [&](int tone) { return from + ((tone - from) % 12 + 12) % 12; };
  // Each tone is placed on its own, so the root needn't be the lowest: Dm from 57 gives 62, 65 and
  // 57.
  if (text == "*")
    return {above(chord.root), above(chord.root + chord.steps[third]), above(chord.root + chord.steps[fifth])};
  if (text.empty() || !std::isdigit(text[0])) return {KeyOf(text)};
  const int step = engine::ReadText<int>(text) - 1;
  constexpr int highest = 4 * 7;  // four octaves above the first
  if (step < 0 || step > highest) throw ParseError(text, "step of a chord");
  // Every seven steps are an octave: "9" is the second step, 12 semitones higher. For Dm from 57
  // that is 62 + 2 + 12 = 76.
  return {above(chord.root) + chord.steps[static_cast<size_t>(step % 7)] + 12 * (step / 7)};
}

Score Reader::Finish() {
  if (score.notes.empty()) throw std::runtime_error("the score has no notes");
  // Moves the score out, so a Reader is good for one file.
  return std::move(score);
}

}  // namespace

Score ReadScore(const std::filesystem::path& file) {
  Reader reader;
  engine::ReadLines(file, [&](engine::TextLine& line, int) { reader.Read(line); });
  return reader.Finish();
}

}  // namespace sounds
