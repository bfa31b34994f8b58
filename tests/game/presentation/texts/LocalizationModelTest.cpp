/*
 * Checks a language model that takes corrected texts from a folder standing for the server. Offer
 * writes a version and a text there, TryUpdate reads them, and Translate shows the outcome as soon
 * as it returns. What was accepted is kept in the separate data folder for the next model. The
 * TermUpdate cases test the parser and the comparison of versions alone.
 */
#include "game/presentation/texts/LocalizationModel.h"

#include <gtest/gtest.h>

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/data/Settings.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

using engine::Translate;
using presentation::LocalizationModel;
using presentation::ReadTermUpdate;

namespace {

const std::string corrected =
    "version=12,script_version=5,"
    "[vqcategory]Default[/vqcategory]Key[*]Type[*]Desc[*]English[*]Russian[ln]yes[*]Text[*][*]Aye[*]Ага[/vqcsv]"
    "[vqcategory]More[/vqcategory]Key[*]Type[*]Desc[*]English[ln]cancel[*]Text[*][*]Never mind[/vqcsv]";

struct LocalizationModelTest : testing::Test {
  // Replaces both files, as the version decides whether the text is looked at.
  void Offer(const std::string& version, const std::string& text) {
    engine::Files server(folder.path / "server");
    server.Replace("vq_qir_ver.txt", version);
    server.Replace("vq_qir.txt", text);
  }

  TempFolder folder;
  engine::Files files{folder.path / "data"};
  engine::Settings settings{folder.path / "data"};
};

}  // namespace

TEST_F(LocalizationModelTest, RemembersTheLanguageThatWasChosen) {
  LocalizationModel(files, {}).ChangeLanguage("russian");
  // A second model on the same data folder, so the language can only come from what the first one
  // stored.
  const LocalizationModel later(files, {});
  EXPECT_EQ(later.CurrentLanguage(), "Russian");
  EXPECT_EQ(Translate("yes"), "Да");
  EXPECT_EQ(LocalizationModel::TitleOf("English"), "English");
}

TEST_F(LocalizationModelTest, LaysCorrectedTextsOverTheShippedOnes) {
  Offer("a", corrected);
  {
    LocalizationModel texts(files, folder.path / "server");
    texts.TryUpdate();
    EXPECT_EQ(Translate("yes"), "Aye");
    EXPECT_EQ(Translate("cancel"), "Never mind");
    // The correction has no entry for "no", and a missing entry leaves the shipped text in place.
    EXPECT_EQ(Translate("no"), "No") << "as shipped";
  }
  // Gets no server folder, so "Ага" must come from the texts that the first model saved.
  LocalizationModel later(files, {});
  later.ChangeLanguage("Russian");
  EXPECT_EQ(Translate("yes"), "Ага") << "kept for the next start";
}

TEST_F(LocalizationModelTest, ChangesNothingForADamagedOrOlderFile) {
  LocalizationModel texts(files, folder.path / "server");
  // Tries each proper prefix of the text, from the empty one to all but the last character. None
  // may change "yes", wherever the cut falls.
  for (size_t length = 0; length < corrected.size(); ++length) {
    if (corrected.substr(0, length).ends_with("[/vqcsv]")) continue;  // whole, as far as anybody can see
    // The version differs each time, so that no attempt is skipped as already known.
    Offer("v" + std::to_string(length), corrected.substr(0, length));
    texts.TryUpdate();
    // Stops at the first failure, since a text once accepted would spoil the lengths that follow.
    ASSERT_EQ(Translate("yes"), "Yes") << length;
  }
}

TEST(TermUpdate, LeavesOutATableWithoutKeys) {
  // Expected before the parser runs. The faulty table is reported and dropped without harm to the
  // two good ones.
  ExpectLog("Bad Spreadsheet Format");
  const std::string other = "[vqcategory]Other[/vqcategory]Name[*]English[ln]no[*]Nay[/vqcsv]";
  EXPECT_EQ(ReadTermUpdate(corrected + other).languages, ReadTermUpdate(corrected).languages);
}

TEST(TermUpdate, IsTakenOnlyIfItIsNewer) {
  // The table has a header but no language and no rows, which is enough for comparing versions.
  const auto of = [](const std::string& version) {
    return ReadTermUpdate("version=" + version +
                          ",script_version=5,[vqcategory][/vqcategory]Key[*]Type[*]Desc[/vqcsv]");
  };
  EXPECT_TRUE(of("12").IsNewerThan({}));
  // Shows a comparison by number: by characters, "12" would come before "9".
  EXPECT_TRUE(of("12").IsNewerThan(of("9")));
  EXPECT_FALSE(of("12").IsNewerThan(of("12")));
  // An update without a version never counts as newer, not even than an empty one.
  EXPECT_FALSE(of("").IsNewerThan({}));
  EXPECT_FALSE(of("12345678901234567890").IsNewerThan({})) << "longer than any number";
  EXPECT_THROW(ReadTermUpdate("version=12,script_version=4,"), std::runtime_error);
}
