/*
 * Checks the choice of a language and the replacement of shipped texts by ones from the game
 * server. Offer sets what the fake server answers, CheckForUpdate queues an update and lets it run
 * for some frames, and Translate shows which text is in force. Accepted texts are stored in the
 * data folder, where a later Localisation finds them. The TermUpdateTest cases need no server and
 * call ReadTermUpdate directly.
 */
#include "game/presentation/texts/Localisation.h"

#include <gtest/gtest.h>

#include "engine/data/Localisation.h"
#include "engine/data/Settings.h"
#include "game/loading/LoadingQueue.h"
#include "game/presentation/texts/UpdateTexts.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

using engine::Translate;
using presentation::Localisation;
using presentation::ReadTermUpdate;

namespace {

// Two tables follow the versions. "[*]" separates cells and "[ln]" rows; the languages come after
// Key, Type and Desc. So "yes" becomes "Aye" or "Ага", while "cancel" is corrected in English
// only.
const std::string corrected =
    "version=12,script_version=5,"
    "[vqcategory]Default[/vqcategory]Key[*]Type[*]Desc[*]English[*]Russian[ln]yes[*]Text[*][*]Aye[*]Ага[/vqcsv]"
    "[vqcategory]More[/vqcategory]Key[*]Type[*]Desc[*]English[ln]cancel[*]Text[*][*]Never mind[/vqcsv]";

struct LocalisationTest : testing::Test {
  void Offer(const std::string& version, const std::string& text) {
    // Version and text are captured by value, because the server keeps this function after Offer
    // has returned.
    server->answer = [version, text](const services::Request& request) {
      const bool asksForVersion = request.path == "vq_qir_ver.txt";
      return services::Reply{200, asksForVersion ? version : text};
    };
  }

  // Returns the number of requests that it took.
  size_t CheckForUpdate(Localisation& texts) {
    // Forgets earlier requests, so the result counts this check alone: 1 if the version is already
    // known, 2 if the texts are fetched as well.
    server->requests.clear();
    presentation::UpdateTexts(loading::LoadingQueue::Instance(), server, &texts);
    world.Frames(5);
    return server->requests.size();
  }

  TestWorld world;
  TempFolder folder;
  engine::Files files{folder.path / "data"};
  engine::Settings settings{folder.path / "data"};
  std::shared_ptr<FakeGameServer> server = std::make_shared<FakeGameServer>();
};

}  // namespace

TEST_F(LocalisationTest, ChosenLanguageIsRemembered) {
  // The name is accepted in lower case and reported as "Russian". The object is gone after this
  // statement, so the next one can only know the choice from what was stored.
  Localisation(files).ChangeLanguage("russian");
  const Localisation later(files);
  EXPECT_EQ(later.CurrentLanguage(), "Russian");
  EXPECT_EQ(Translate("yes"), "Да");
  EXPECT_EQ(Localisation::TitleOf("English"), "English");
}

TEST_F(LocalisationTest, UndeletableTextsOfAnOlderVersionAreIgnored) {
  files.Replace("terms.txt", "0.0.9\n" + corrected);
  // Made after the file is written, since the lock would prevent that too. It makes the deletion
  // fail, and the stored "Aye" still must not show up.
  const ReadOnlyFolder locked(files.Folder());
  ExpectLog("Can't delete");
  const Localisation texts(files);
  EXPECT_EQ(Translate("yes"), "Yes");
}

TEST_F(LocalisationTest, CorrectedTextsOverrideShippedOnes) {
  Offer("a", corrected);
  {
    Localisation texts(files);
    EXPECT_EQ(CheckForUpdate(texts), 2u) << "the version and the texts";
    EXPECT_EQ(Translate("yes"), "Aye");
    EXPECT_EQ(Translate("cancel"), "Never mind");
    EXPECT_EQ(Translate("no"), "No") << "the shipped text";
  }
  // Built from the same folder once the first object is destroyed, so "Ага" comes from the stored
  // update and not from memory.
  Localisation later(files);
  later.ChangeLanguage("Russian");
  EXPECT_EQ(Translate("yes"), "Ага") << "kept for the next start";
  EXPECT_EQ(CheckForUpdate(later), 1u) << "there is no new version";
}

TEST_F(LocalisationTest, TruncatedTextsAreIgnored) {
  Localisation texts(files);
  for (size_t length = 0; length < corrected.size(); ++length) {
    // Cutting right after the first table leaves a text that passes for a whole one and would
    // change "yes".
    if (corrected.substr(0, length).ends_with("[/vqcsv]")) continue;  // looks complete
    // A version of its own for each length, or the texts would not be requested again.
    Offer("v" + std::to_string(length), corrected.substr(0, length));
    CheckForUpdate(texts);
    ASSERT_EQ(Translate("yes"), "Yes") << length;
  }
}

TEST_F(LocalisationTest, FailedTextUpdateCanBeRepeated) {
  Localisation texts(files);
  CheckForUpdate(texts);
  // The body is valid, so only the status 404 can be the reason to refuse it.
  server->answer = [](const services::Request&) { return services::Reply{404, corrected}; };
  CheckForUpdate(texts);
  EXPECT_EQ(Translate("yes"), "Yes");
  Offer("a", corrected);
  // Succeeds because the failed attempts have not marked any version as done.
  CheckForUpdate(texts);
  EXPECT_EQ(Translate("yes"), "Aye");
}

TEST(TermUpdateTest, TableWithoutKeysIsSkipped) {
  ExpectLog("Bad Spreadsheet Format");
  // The first column is called Name instead of Key. This table is dropped, and those before it are
  // kept.
  const std::string other = "[vqcategory]Other[/vqcategory]Name[*]English[ln]no[*]Nay[/vqcsv]";
  EXPECT_EQ(ReadTermUpdate(corrected + other).languages, ReadTermUpdate(corrected).languages);
}

TEST(TermUpdateTest, TrailingNewlineIsAllowed) {
  EXPECT_EQ(ReadTermUpdate(corrected + "\n").languages, ReadTermUpdate(corrected).languages);
}

TEST(TermUpdateTest, TextBeforeTheVersionsIsAllowed) {
  // These three bytes are the UTF-8 byte order mark, so the version need not stand at the very
  // start.
  const std::string byteOrderMark = "\xEF\xBB\xBF";
  EXPECT_EQ(ReadTermUpdate(byteOrderMark + corrected).version, "12");
}

TEST(TermUpdateTest, OnlyNewerUpdatesAreAccepted) {
  const auto update = [](const std::string& version) {
    return ReadTermUpdate("version=" + version +
                          ",script_version=5,[vqcategory][/vqcategory]Key[*]Type[*]Desc[/vqcsv]");
  };
  EXPECT_TRUE(update("12").IsNewerThan({}));
  // Versions are compared as numbers; as text, "12" would sort before "9".
  EXPECT_TRUE(update("12").IsNewerThan(update("9")));
  EXPECT_FALSE(update("12").IsNewerThan(update("12")));
  EXPECT_FALSE(update("").IsNewerThan({}));
  EXPECT_FALSE(update("12345678901234567890").IsNewerThan({})) << "longer than any number";
  // A script version other than the 5 used above is refused with an exception, not treated as an
  // old update.
  EXPECT_THROW(ReadTermUpdate("version=12,script_version=4,"), std::runtime_error);
}
