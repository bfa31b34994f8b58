/*
 * Damages the files of a saved game one at a time, each in several ways, and checks that the game
 * still starts with the hero's level intact. One folder is prepared by playing and then only read.
 * Every combination of file and fault gets a fresh copy of it, so faults never add up.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/ReadOnlyFolder.h"

namespace fs = std::filesystem;

namespace {

struct DataFolder : Journey {
  DataFolder() : Journey({}) {}  // the normal start, not right in a dungeon
};

// A folder or an unreadable file in place of the expected one has to be named in the log. The
// other faults may pass without a word: a link to nowhere, for example, looks as if there were no
// file.
const struct {
  const char* name;
  bool mustBeLogged;
  void (*damage)(const fs::path& file);
} faults[] = {
    {"an empty folder", true,
     [](const fs::path& file) {
       fs::remove(file);
       fs::create_directory(file);
     }},
    {"a folder with something in it", true,
     [](const fs::path& file) {
       fs::remove(file);
       fs::create_directory(file);
       std::ofstream(file / "file") << "content";
     }},
    {"unreadable", true, [](const fs::path& file) { fs::permissions(file, fs::perms::none); }},
    {"empty", false, [](const fs::path& file) { fs::resize_file(file, 0); }},
    {"rubbish", false, [](const fs::path& file) { std::ofstream(file) << std::string(5000, '#'); }},
    {"a link to nowhere", false,
     [](const fs::path& file) {
       fs::remove(file);
       fs::create_symlink("nowhere", file);
     }},
};

}  // namespace

TEST_F(DataFolder, DamagedFileDoesntAffectTheOthers) {
  // Root can read a file even if it has no permissions, so the unreadable file would do no harm.
  const WithoutRootPrivileges withoutPrivileges;
  EnterLocation();
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  app::App::SavedGame().ForceSave();
  const fs::path original = app::App::SavedGame().Folder();
  const engine::Files files(original);
  // With the hero in two files, damage to either one leaves the other to load from.
  files.Replace("Save", engine::Settings::Current().Get("local_player_save"));  // as earlier versions wrote it
  files.Replace("terms.txt", "of an older version");
  Quit();
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(original)) {
    if (!entry.is_regular_file()) continue;
    const fs::path file = fs::relative(entry.path(), original);
    for (const auto& [name, mustBeLogged, damage] : faults) {
      SCOPED_TRACE(fmt::format("{}: {}", file.string(), name));
      const TempFolder data;
      fs::copy(original, data.path, fs::copy_options::recursive);
      damage(data.path / file);
      UseData(data.path);
      const LogCapture log;
      ASSERT_NO_THROW(Restart());
      ASSERT_NO_THROW(EnterHall());
      EXPECT_EQ(Hero().Level(), level) << "the hero is in both settings.db and Save";
      // The copied folder is deleted at the end of this round, so the game has to let go of it
      // first.
      Quit();
      if (mustBeLogged) {
        EXPECT_THAT(log.text, testing::HasSubstr(file.stem()));
      }
      EXPECT_THAT(log.text, testing::Not(testing::HasSubstr("continues without its server")))
          << "the built-in server has files in this folder, too";
    }
  }
}
