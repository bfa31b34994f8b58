/*
 * Feeds lists of arguments to ReadOptions and checks the options it returns or the message of the
 * WrongOption it throws. Read lets exceptions through, so an unexpected one fails the test.
 * ErrorOf returns "none" if nothing is thrown, which no expected message equals.
 */
#include "game/Options.h"

namespace {

Options Read(std::vector<const char*> arguments) {
  return ReadOptions(arguments);
}

std::string ErrorOf(std::vector<const char*> arguments) {
  try {
    ReadOptions(arguments);
    return "none";
  } catch (const WrongOption& error) {
    return error.what();
  }
}

}  // namespace

TEST(OptionsTest, OptionsAreReadInAnyOrder) {
  const Options options = Read({"--seed", "-7", "--offscreen", "--seconds", "1.5", "--picture", "a.png"});
  EXPECT_TRUE(options.offscreen);
  EXPECT_EQ(options.seed, -7);
  EXPECT_EQ(options.seconds, 1.5);
  EXPECT_EQ(options.picture, "a.png");
  EXPECT_FALSE(options.frames);
}

TEST(OptionsTest, PicturesOfEmptyDungeonsAreTakenOffscreen) {
  // A theme with a picture and no duration implies `offscreen`. The name of the theme may also be
  // in lower case.
  EXPECT_TRUE(Read({"--theme", "icecave", "--picture", "a.png"}).offscreen);
  EXPECT_FALSE(Read({"--theme", "IceCave"}).offscreen);
  EXPECT_FALSE(Read({"--theme", "IceCave", "--picture", "a.png", "--seconds", "9"}).offscreen)
      << "the player wants to see these 9 seconds";
}

TEST(OptionsTest, ControlPagesOpenOverADungeon) {
  EXPECT_EQ(Read({"--controls"}).start.dungeon, 1);
  EXPECT_FALSE(Read({"--controls", "--tower", "3"}).start.dungeon) << "the pages open over the tower";
}

TEST(OptionsTest, HelpListsOptionsWithTheirEffect) {
  EXPECT_NE(Read({"--help"}).answer.find("--data DIR        keep saves"), std::string::npos);
  EXPECT_TRUE(Read({"--version"}).answer.starts_with("The Buried King "));
  EXPECT_TRUE(Read({"--offscreen"}).answer.empty());
}

TEST(OptionsTest, InvalidOptionsHaveClearErrorMessages) {
  // A position of 0 means that the message begins with this text. What follows it is left open.
  EXPECT_EQ(ErrorOf({"--window"}).find("Unknown option \"--window\""), 0u);
  EXPECT_EQ(ErrorOf({"--frames", "many"}), "--frames needs a whole number from 0 to 1000000000, not \"many\"");
  EXPECT_EQ(ErrorOf({"--seconds", "-1"}), "--seconds needs a number from 0 to 1000000000, not \"-1\"");
  // Three billion exceeds the largest 32-bit number and is refused instead of wrapping round to a
  // negative seed.
  EXPECT_EQ(ErrorOf({"--seed", "3000000000"}),
            "--seed needs a whole number from -2147483648 to 2147483647, not \"3000000000\"");
  // The next option isn't taken for a file name, whereas "-1" above is read as a value and then
  // refused for its range.
  EXPECT_EQ(ErrorOf({"--picture", "--offscreen"}), "--picture needs a file, not \"--offscreen\"");
  EXPECT_EQ(ErrorOf({"--data"}), "--data needs a folder");
  EXPECT_EQ(ErrorOf({"--dungeon", "0"}), "--dungeon needs a number of at least 1, not \"0\"");
  EXPECT_EQ(ErrorOf({"--theme", "Cellar"}),
            "--theme needs one of Mineshaft, Catacomb, Sewers, IceCave, EmberDelve, Ossuary, SunkenMarket, "
            "OldMineshaft, Plains, not \"Cellar\"");
  // Unlike the names of themes, those of heroes must be in lower case.
  EXPECT_EQ(ErrorOf({"--hero", "Drow"}), "--hero needs dwarf or drow, not \"Drow\"");
}
