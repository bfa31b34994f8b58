/*
 * Checks how files are replaced, appended, read and deleted, and what happens if their folder or
 * the disk doesn't allow it. Replace first writes a temporary file with the ending .new, which two
 * of the tests obstruct on purpose. Content that can't be stored for lack of a usable folder or of
 * space is kept in memory and can be read as usual. Each test has a temporary folder of its own.
 */
#include "engine/data/Files.h"

#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

TEST(FilesTest, FilesCanBeReplacedAppendedReadAndDeleted) {
  const TempFolder temporary;
  const engine::Files files(temporary.path / "new" / "folder");
  EXPECT_FALSE(files.Exists("Save"));
  files.Replace("Save", "a long first text");
  // The text is shorter than the one before, so nothing of the old one may remain. The explicit
  // length keeps the zero byte.
  files.Replace("Save", std::string("a\0b", 3));
  files.Append("Save", "\n");
  files.Append("events.log", "one");
  EXPECT_EQ(files.Read("Save"), std::string("a\0b\n", 4));
  EXPECT_EQ(files.Read("events.log"), "one");

  files.Delete("Save");
  // Deleting a file that doesn't exist is no error.
  files.Delete("Save");
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_THROW(files.Read("Save"), engine::FileError);
}

TEST(FilesTest, ReadingAMissingFileCreatesNoFolder) {
  const TempFolder temporary;
  EXPECT_THROW(engine::ReadFile(temporary.path / "missing" / "file"), engine::FileError);
  EXPECT_TRUE(std::filesystem::is_empty(temporary.path));
}

TEST(FilesTest, UnwritableFilesAreKeptInMemory) {
  const TempFolder temporary;
  // Creates a regular file called "file", so that no folder can be created below it.
  engine::Files(temporary.path).Replace("file", "no folder");
  const engine::Files files(temporary.path / "file/data");
  // The copy is made before anything is written and still sees the content later, so the copies
  // share what is in memory.
  const engine::Files copy = files;
  files.Replace("Config", "tables");
  EXPECT_TRUE(copy.Exists("Config"));
  EXPECT_EQ(copy.Read("Config"), "tables");
  copy.Delete("Config");
  EXPECT_FALSE(files.Exists("Config"));
}

// The content is only kept in memory if the folder can't be written. Any other error is thrown.
TEST(FilesTest, FailedReplacementKeepsTheOldFile) {
  const TempFolder temporary;
  const engine::Files files(temporary.path);
  files.Replace("Save", "old");
  std::filesystem::create_directory(temporary.path / "Save.new");  // keeps the temporary file from being created
  EXPECT_THROW(files.Replace("Save", "new"), engine::FileError);
  EXPECT_EQ(files.Read("Save"), "old");
}

TEST(FilesTest, FolderWithTheNameOfAFileIsMovedAside) {
  const TempFolder temporary;
  const engine::Files files(temporary.path);
  // The folder inside makes these folders non-empty. It also shows at the end that they were moved
  // with their content and not deleted.
  for (const char* name : {"events.log", "Save"}) std::filesystem::create_directories(temporary.path / name / "things");
  // The addition goes before the extension, or to the end of a name that has none.
  ExpectLog("events.damaged-1.log");
  files.Append("events.log", "one");
  EXPECT_EQ(files.Read("events.log"), "one");
  ExpectLog("Save.damaged-1");
  files.Replace("Save", "new");
  EXPECT_EQ(files.Read("Save"), "new");
  EXPECT_TRUE(std::filesystem::exists(temporary.path / "Save.damaged-1/things"));
}

TEST(FilesTest, FullDiskLeavesNoPartialFile) {
  const TempFolder temporary;
  const engine::Files files(temporary.path);
  // On Linux, every write to /dev/full fails as if the disk were full. The link directs the
  // temporary file there.
  std::filesystem::create_symlink("/dev/full", temporary.path / "Save.new");
  files.Replace("Save", "new");
  EXPECT_EQ(files.Read("Save"), "new") << "the content is kept in memory while the disk is full";
  // The link has to be gone as well, and no Save may have been created.
  EXPECT_TRUE(std::filesystem::is_empty(temporary.path));
}
