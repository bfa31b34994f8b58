/*
 * Brings the downloaded content up to date while the loading screen shows the progress.
 * LoadBundles awaits FetchList, which hands the server's list to Bundles, then asks for the
 * missing files and awaits FetchFiles. ApplyDownloads finishes the complete bundles and rescans
 * the templates. The routines take BundleDownload by value, which keeps the server connection
 * alive while they wait, but its references must outlive them.
 */
#include "game/assets/LoadBundles.h"

#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/Localisation.h"
#include "game/assets/Bundles.h"
#include "game/assets/Templates.h"
#include "game/foundation/Log.h"
#include "game/online/Analytics.h"

namespace assets {

using engine::Translate;
using online::OfferedFile;
using std::chrono::seconds;

namespace {

// The size comes from the server's list and can't be trusted, so the timeout is limited.
seconds TimeoutFor(const OfferedFile& file) {
  constexpr int64_t minSpeed = 50'000, hour = 3600;  // minSpeed is in bytes per second
  // A file of 10 MB gets 30 + 200 = 230 seconds. The result stays between 30 and 3630 seconds,
  // even for a negative or huge size.
  return seconds(30 + std::clamp<int64_t>(file.size / minSpeed, 0, hour));
}

// From 45% on, the message no longer mentions the download.
std::string MessageAt(float progress, float megabytes) {
  if (progress >= 0.45f) return fmt::format("{} {:.2f}%", Translate("loading_messages_stuff"), progress * 100);
  return fmt::format("{} {:.2f}%  [{:.2f}MB]", Translate("loading_messages_bundles_progress"), progress * 100,
                     megabytes);
}

void Report(const BundleDownload& download, std::string_view status) {
  download.analytics.ReportEvent("download_bundle", {{"download_status", status}});
}

engine::Routine FetchList(engine::Component&, BundleDownload download) {
  const std::string path = fmt::format("{}/{}", engine::GameVersion(), online::contentListName);
  const auto reply = download.source->Send({.path = path, .timeout = seconds(10)});
  co_await reply;
  download.bundles.SetOffered(engine::FromWire<online::ContentList>(BodyOf(reply)));
}

engine::Routine FetchFiles(loading::LoadingQueue& queue, BundleDownload download, std::vector<OfferedFile> files) {
  // Counting at least one byte per file keeps the total above zero, so the division below is valid
  // even if all files are empty.
  const auto sizeOf = [](const OfferedFile& file) { return std::max(1.0f, static_cast<float>(file.size)); };
  float totalSize = 0, sizeBefore = 0;
  for (const OfferedFile& file : files) totalSize += sizeOf(file);
  for (const OfferedFile& file : files) {
    // Only the files before this one count. With files of 1 MB and 3 MB, the second starts at
    // "25.00%  [4.00MB]".
    const float progress = sizeBefore / totalSize;
    queue.ShowProgress(progress, MessageAt(progress, totalSize / 1e6f));
    sizeBefore += sizeOf(file);

    const std::string path = fmt::format("{}/{}/{}", engine::GameVersion(), file.bundle, file.path);
    const auto reply = download.source->Send({.path = path, .timeout = TimeoutFor(file)});
    co_await reply;
    try {
      download.bundles.SaveFile(file, BodyOf(reply));
    } catch (const std::exception& error) {
      // The loop goes on with the next file. The bundle of this one stays unfinished, so Missing
      // returns the file again.
      LOG_ERROR("Can't download {}: {}", file.path, error.what());
    }
  }
}

void ApplyDownloads(const BundleDownload& download) {
  // Finish also puts the new bundles to use, so it has to come before the rescan.
  const std::vector<std::string> finished = download.bundles.Finish();
  if (finished.empty()) return;
  try {
    download.templates.Rescan();
  } catch (const std::exception& error) {
    LOG_ERROR("The downloaded content doesn't work with the installed content: {}", error.what());
    // Only the bundles finished just now are dropped. Those from earlier downloads stay in use.
    download.bundles.Discard(finished);
  }
}

}  // namespace

engine::Routine LoadBundles(loading::LoadingQueue& queue, BundleDownload download) {
  const engine::Routine list = FetchList(queue, download);
  try {
    co_await list;
  } catch (const std::exception& error) {
    LOG_ERROR("Can't check for new content: {}", error.what());
    Report(download, "failed");
    // Without a new list nothing is downloaded, and the bundles finished earlier remain in use.
    co_return;
  }

  const std::vector<OfferedFile> missing = download.bundles.Missing();
  if (!missing.empty()) Report(download, "started");
  const engine::Routine files = FetchFiles(queue, download, missing);
  co_await files;
  // Needed even if nothing was missing: an earlier run may have stored the last file but ended
  // before Finish.
  ApplyDownloads(download);
  // Asks again, because FetchFiles only logs files it couldn't save. One such file is enough for
  // "failed".
  if (!missing.empty()) Report(download, download.bundles.Missing().empty() ? "succeeded" : "failed");
}

}  // namespace assets
