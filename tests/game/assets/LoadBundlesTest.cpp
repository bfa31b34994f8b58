/*
 * Runs the loading of downloadable content against a fake server and checks which version of a
 * file the game then reads. Offer() fills both the list and the server's answers, which a test can
 * then damage or withdraw. Start() acts as one start of the program: it builds new Bundles on the
 * same data folder and runs the queue to its end, so files from earlier starts are still there.
 * Read(), the recorded requests and the reported events then show the result.
 */
#include "game/assets/LoadBundles.h"

#include <fmt/format.h>

#include "engine/data/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "engine/data/Signer.h"
#include "game/assets/Bundles.h"
#include "game/assets/Templates.h"
#include "game/online/Analytics.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

using online::OfferedFile;

namespace {

// A server that offers content files, and a player's data folder.
struct LoadBundlesTest : testing::Test {
  void SetUp() override {
    server->answer = [this](const services::Request& request) { return Answer(request.path); };
    // The texts are joined without a separator, so a start that reports two events leaves
    // "startedsucceeded".
    reports = analytics.onEvent.Connect([this](std::string_view, const auto& details) {
      reported += std::get<std::string_view>(details.front().second);
    });
  }
  // The downloaded content is set for the whole program, so later tests would still see this one's
  // without the reset.
  ~LoadBundlesTest() override { engine::SetDownloadedContent({}); }

  // The key in contents is the path after its first slash, such as "crypt/models/a.txt". A file
  // without an entry gets no answer, which the loader logs as "Nobody answers". The progress is
  // taken before the lookup, so a request that fails updates it too.
  std::optional<services::Reply> Answer(const std::string& path) {
    if (path.ends_with("list.json")) return services::Reply{200, engine::ToWire(list)};
    progress = queue.Progress();
    const auto found = contents.find(path.substr(path.find('/') + 1));
    return found == contents.end() ? std::nullopt : std::optional(services::Reply{200, found->second});
  }

  // Size and digest are taken from the content, so the entry is right until a test changes it. The
  // reference points into list.files and is used at once, before another Offer() can move the
  // entries.
  OfferedFile& Offer(const std::string& path, const std::string& content, const std::string& version = "1") {
    contents["crypt/" + path] = content;
    const auto size = static_cast<int64_t>(content.size());
    return list.files.emplace_back(OfferedFile{path, "crypt", version, size, engine::DigestOf(content)});
  }

  void Start() {
    server->requests.clear();
    reported.clear();
    bundles.emplace(data.path);
    queue.Add(1, "", [this] { return assets::LoadBundles(queue, {server, *bundles, templates, analytics}); });
    queue.Start();
    for (int i = 0; i < 100 && queue.IsLoading(); ++i) world.Frames();
    EXPECT_FALSE(queue.IsLoading()) << "loading must finish in any case";
  }

  // ContentFile picks the downloaded file if one is in use and the installed one otherwise. "none"
  // means that there is neither.
  static std::string Read(const std::string& path) {
    const auto file = engine::ContentFile(engine::ContentFolder() / path);
    return exists(file) ? engine::ReadContent(engine::ContentFolder() / path) : "none";
  }

  TestWorld world;
  TempFolder data;
  engine::Assets content{{engine::ContentFolder()}};
  assets::Templates templates{content};
  std::shared_ptr<FakeGameServer> server = std::make_shared<FakeGameServer>();
  online::ContentList list;
  std::map<std::string, std::string> contents;
  std::optional<assets::Bundles> bundles;
  online::Analytics analytics;
  engine::Connection reports;
  std::string reported;
  loading::LoadingQueue& queue = loading::LoadingQueue::Instance();
  float progress = 0;  // at the last request for a file
};

}  // namespace

TEST_F(LoadBundlesTest, DownloadedFilesReplaceInstalledOnes) {
  const std::string installed = Read("settings/PropsThemes.json");
  Offer("settings/PropsThemes.json", "{}");
  Offer("templates/new.xml", "<object/>");
  Start();
  EXPECT_EQ(Read("settings/PropsThemes.json"), "{}");
  EXPECT_TRUE(content.Template("new"));
  EXPECT_EQ(reported, "startedsucceeded");

  Start();
  EXPECT_EQ(reported, "");
  EXPECT_EQ(server->requests.size(), 1u) << "only the list, because no file is missing";
  list.files.clear();
  Start();
  EXPECT_EQ(Read("settings/PropsThemes.json"), installed) << "the file is no longer offered";
}

TEST_F(LoadBundlesTest, BundleIsUsedOnlyOnceItIsComplete) {
  Offer("built/rooms/hall.room", "r");
  Offer("built/Data/hall_navdata", "nav");
  // The list still offers this file, but the server is now silent about it. The extracted entry
  // keeps the content for the second start.
  const auto missing = contents.extract("crypt/built/Data/hall_navdata");
  ExpectLog("Can't download built/Data/hall_navdata: Nobody answers");
  Start();
  EXPECT_NEAR(progress, 0.25f, 0.001f) << "one of four bytes was already there";
  EXPECT_EQ(Read("built/rooms/hall.room"), "none");
  EXPECT_EQ(reported, "startedfailed");

  contents["crypt/built/Data/hall_navdata"] = missing.mapped();
  Start();
  EXPECT_EQ(server->requests.size(), 2u) << "the list and the missing file";
  EXPECT_EQ(Read("built/rooms/hall.room"), "r");

  // Version 2 of hall.room arrives, but its partner doesn't. By then the old pair is broken as
  // well, so the loader can't fall back on version 1.
  list.files.clear();
  Offer("built/rooms/hall.room", "R", "2");
  Offer("built/Data/hall_navdata", "NAV", "2");
  contents.erase("crypt/built/Data/hall_navdata");
  ExpectLog("Can't download built/Data/hall_navdata: Nobody answers");
  Start();
  EXPECT_EQ(Read("built/rooms/hall.room"), "none") << "half of a new bundle would match neither version";
}

// All versions of the file have the same size, so only its content shows which one it is.
TEST_F(LoadBundlesTest, OldVersionIsDownloadedAgainAfterACrash) {
  const TempFolder beforeCrash, afterCrash;
  std::optional<engine::Settings> settings(std::in_place, beforeCrash.path);
  Offer("models/a.txt", "a1");
  Offer("models/b.txt", "b1");
  Start();
  const auto oldList = list;
  const auto oldContents = contents;

  list.files.clear();
  Offer("models/a.txt", "a2", "2");
  Offer("models/b.txt", "b2", "2");
  contents.erase("crypt/models/b.txt");
  server->answer = [&](const services::Request& request) {
    const bool isCrash = request.path.ends_with("b.txt");  // the first file has already been replaced
    // The copy holds what was saved when a.txt was already a2 but b.txt hadn't arrived. Continuing
    // from it is like ending the program at this request.
    if (isCrash) copy(beforeCrash.path, afterCrash.path, std::filesystem::copy_options::recursive);
    return Answer(request.path);
  };
  ExpectLog("Can't download models/b.txt: Nobody answers");
  Start();
  settings.reset();
  settings.emplace(afterCrash.path);

  list = oldList;
  contents = oldContents;
  // The list offers a1 again while a2 is in the data folder. If the saved state still claimed
  // version 1 for a.txt, the loader would keep a2.
  Start();
  EXPECT_EQ(Read("models/a.txt"), "a1");
}

TEST_F(LoadBundlesTest, FileCanMoveToAnotherBundleAndBack) {
  Offer("models/a.txt", "a1");
  Start();
  const auto oldList = list;

  list.files.clear();
  // Version and size stay the same, so only the bundle and the digest show the change. Offer()
  // stores content under crypt, so the entry for hall is added by hand.
  Offer("models/a.txt", "a2").bundle = "hall";
  contents["hall/models/a.txt"] = "a2";
  Start();
  EXPECT_EQ(Read("models/a.txt"), "a2");

  list = oldList;
  // The second Offer() has overwritten crypt's content with a2, which wouldn't match the digest in
  // the old list.
  contents["crypt/models/a.txt"] = "a1";
  Start();
  EXPECT_EQ(Read("models/a.txt"), "a1");
}

TEST_F(LoadBundlesTest, DamagedAndUnsafeFilesAreRejected) {
  // Each case offers seven bytes with one thing wrong: the path itself or what damage() changes. A
  // size of 8 or one flipped bit in the digest is enough for a rejection.
  const struct {
    const char* why;
    std::string path, log;
    void (*damage)(OfferedFile& file);
  } cases[] = {
      {"a changed byte", "models/a.txt", "Can't download models/a.txt: size or checksum doesn't match the list",
       [](OfferedFile& file) { file.hash.back() ^= 1; }},
      {"a wrong size", "models/a.txt", "size or checksum doesn't match the list",
       [](OfferedFile& file) { ++file.size; }},
      {"a huge size", "models/a.txt", "size or checksum doesn't match the list",
       [](OfferedFile& file) { file.size = std::numeric_limits<int64_t>::max(); }},
      {"a path that leaves the folder", "models/../../../../a.txt", "Invalid path", [](OfferedFile&) {}},
      {"an absolute path", (data.path / "a.txt").string(), "Invalid path", [](OfferedFile&) {}},
      {"a bundle that leaves the folder", "a.txt", "Invalid path", [](OfferedFile& file) { file.bundle = ".."; }},
  };
  for (const auto& c : cases) {
    list.files.clear();
    c.damage(Offer(c.path, "content"));
    ExpectLog(c.log);
    Start();
    EXPECT_LT(server->requests.back().timeout, std::chrono::hours(2)) << c.why;  // the timeout grows with the size
    for (const auto& file : std::filesystem::recursive_directory_iterator(data.path))
      EXPECT_NE(file.path().filename(), "a.txt") << c.why;
  }
}

TEST_F(LoadBundlesTest, IncompatibleContentIsntUsed) {
  Offer("scenes/sub/Start.xml", "<scene/>");
  Offer("scenes/SUB/start.xml", "<scene/>");  // the same scene, because the names of scenes ignore case
  ExpectLog("The downloaded content doesn't work with the installed content");
  Start();
  const std::vector<std::string> scenes = content.SceneNames();
  EXPECT_EQ(std::ranges::count(scenes, "sub/start"), 0);
  EXPECT_EQ(std::ranges::count(scenes, "start"), 1);
}

TEST_F(LoadBundlesTest, NewSoundsAreUsedFromTheNextStart) {
  Offer("sounds/uses.txt", "// none");
  const std::string installed = Read("sounds/uses.txt");
  Start();
  EXPECT_EQ(Read("sounds/uses.txt"), installed) << "sounds are only read at startup";
  bundles.emplace(data.path);
  EXPECT_EQ(Read("sounds/uses.txt"), "// none");
}

TEST_F(LoadBundlesTest, BundlesArentUsedAfterRepeatedErrors) {
  Offer("models/a.txt", "a");
  Start();
  // One error is tolerated, the second puts the bundles aside, and Finish() doesn't bring them
  // back. The files stay in the data folder, so new Bundles use them again without a download.
  bundles->HandleContentError();
  EXPECT_EQ(Read("models/a.txt"), "a") << "its files are right, so it probably isn't the cause";
  bundles->HandleContentError();
  EXPECT_EQ(Read("models/a.txt"), "none");
  bundles->Finish();  // the game restarts, but the program goes on
  EXPECT_EQ(Read("models/a.txt"), "none");
  bundles.emplace(data.path);
  EXPECT_EQ(Read("models/a.txt"), "a");
}
