#include <gmock/gmock.h>

#include <fstream>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/LockedFolder.h"

namespace fs = std::filesystem;

namespace {

struct DataFolder : Journey {
  DataFolder() : Journey({}) {}
};

const struct {
  const char* name;
  bool isTold;
  void (*spoil)(const fs::path& file);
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
       std::ofstream(file / "thing") << "somebody's";
     }},
    {"closed", true, [](const fs::path& file) { fs::permissions(file, fs::perms::none); }},
    {"empty", false, [](const fs::path& file) { fs::resize_file(file, 0); }},
    {"rubbish", false, [](const fs::path& file) { std::ofstream(file) << std::string(5000, '#'); }},
    {"a link to nowhere", false,
     [](const fs::path& file) {
       fs::remove(file);
       fs::create_symlink("nowhere", file);
     }},
};

}  // namespace

TEST_F(DataFolder, CostsNobodyMoreThanTheFileThatIsAtFault) {
  const OrdinaryUser user;
  EnterLocation();
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  app::App::Data().ForceSave();
  const fs::path played = app::App::Data().Folder();
  const engine::Files files(played);
  files.Replace("Save", engine::Settings::Current().Get("local_player_save"));  // as earlier versions wrote it
  files.Replace("terms.txt", "of an older version");
  End();
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(played)) {
    if (!entry.is_regular_file()) continue;
    const fs::path file = fs::relative(entry.path(), played);
    for (const auto& [name, isTold, spoil] : faults) {
      SCOPED_TRACE(fmt::format("{}: {}", file.string(), name));
      const TempFolder data;
      fs::copy(played, data.path, fs::copy_options::recursive);
      spoil(data.path / file);
      UseData(data.path);
      const HeardLog log;
      ASSERT_NO_THROW(StartAgain());
      ASSERT_NO_THROW(EnterHall());
      EXPECT_TRUE(Hero().Level() == level || file == "settings.db");
      End();
      EXPECT_THAT(log.text, testing::HasSubstr(isTold ? file.stem() : ""));
      EXPECT_THAT(log.text, testing::Not(testing::HasSubstr("continues without its server")));
    }
  }
}
