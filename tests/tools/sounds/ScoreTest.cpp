#include "tools/sounds/Score.h"

#include <gmock/gmock.h>

#include <cmath>
#include <fstream>

#include "tests/support/TempFolder.h"

namespace {

sounds::Score Read(const std::string& text) {
  const TempFolder folder;
  std::ofstream(folder.path / "piece.txt") << text;
  return sounds::ReadScore(folder.path / "piece.txt");
}

// As "62 at 0 for 2": the key, and its start and length in beats. Notes start slightly late, as if played by hand, so
// the start is rounded down.
std::vector<std::string> NotesOf(const sounds::Score& score) {
  std::vector<std::string> notes;
  for (const auto& note : score.notes)
    notes.push_back(fmt::format("{} at {:.4g} for {:.4g}", note.key, std::floor(note.at * 4) / 4, note.length));
  return notes;
}

}  // namespace

// The notes of bars 1 and 2: d4 for two beats, a rest of the same length, then a4 and an accented f#4 for half a beat.
TEST(ScoreTest, NotesRepeatUntilTheBarsAreFull) {
  const auto score = Read("chords Dm Bb\npart harp 0 from c4\n1-2 mf d4:2 - a4:.5 f#4!\n");
  EXPECT_EQ(score.length, 8);
  EXPECT_THAT(NotesOf(score),
              testing::ElementsAre("62 at 0 for 2", "69 at 4 for 0.5", "66 at 4.5 for 0.5", "62 at 5 for 2"));
}

// 1, 3, 5 and 8 are steps of the chord. "*" is the whole chord, with all its tones in the octave above c4.
TEST(ScoreTest, NotesFollowTheChordOfTheBar) {
  const auto score = Read("chords Dm A\npart harp 0 from c4\n1-2 1:1 3 5 8\n1-2 *:4\n");
  EXPECT_THAT(NotesOf(score),
              testing::ElementsAre("62 at 0 for 1", "65 at 1 for 1", "69 at 2 for 1", "74 at 3 for 1", "69 at 4 for 1",
                                   "73 at 5 for 1", "76 at 6 for 1", "81 at 7 for 1",                   // one by one
                                   "62 at 0 for 4", "65 at 0 for 4", "69 at 0 for 4", "69 at 4 for 4",  // as chords
                                   "61 at 4 for 4", "64 at 4 for 4"));
}

TEST(ScoreTest, ErrorsNameTheLine) {
  const char* const faults[] = {"1-3 d4", "1-2 h4", "1-2 d9", "0-1 d4", "1-2 d4:0", "1-2 mf", "part", "chords Xm"};
  for (const std::string fault : faults) {
    try {
      Read("chords Dm A\npart harp 0\n" + fault + "\n");
      ADD_FAILURE() << fault;
    } catch (const std::runtime_error& error) {
      EXPECT_NE(std::string_view(error.what()).find("piece.txt:3: "), std::string_view::npos) << error.what();
    }
  }
}
