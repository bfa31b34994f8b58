#include "game/assets/LoadBundles.h"

#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/data/Localisation.h"
#include "game/assets/Bundles.h"
#include "game/assets/ResourceManager.h"
#include "game/foundation/Log.h"
#include "game/loading/RoutineHost.h"
#include "game/online/Analytics.h"

namespace assets {

using engine::Translate;
using loading::ModuleLoadingQueue;
using loading::RoutineModule;
using online::OfferedFile;
using std::chrono::seconds;

namespace {

constexpr float noWeight = 0.001f;  // negligible compared to a single byte

struct Context {
  std::shared_ptr<services::GameServer> source;
  Bundles& bundles;
  ResourceManager& resources;
  const online::Analytics& analytics;
  std::weak_ptr<ModuleLoadingQueue> queue;

  void Report(std::string_view status) const {
    analytics.ReportEvent("download_bundle", {{"download_status", status}});
  }
};

// The size comes from the server's list and can't be trusted, so the timeout is limited.
seconds TimeoutFor(const OfferedFile& file) {
  constexpr int64_t minSpeed = 50'000, hour = 3600;  // minSpeed is in bytes per second
  return seconds(30 + std::clamp<int64_t>(file.size / minSpeed, 0, hour));
}

engine::Routine Fetch(engine::Component&, Context context, OfferedFile file) {
  const std::string path = fmt::format("{}/{}/{}", engine::GameVersion(), file.bundle, file.path);
  const auto reply = context.source->Send({.path = path, .timeout = TimeoutFor(file)});
  co_await reply;
  try {
    context.bundles.SaveFile(file, BodyOf(reply));
  } catch (const std::exception& error) {
    LOG_ERROR("Can't download {}: {}", file.path, error.what());
  }
}

// From 45% on, the message no longer mentions the download.
std::string MessageAt(float progress, float megabytes) {
  if (progress >= 0.45f) return fmt::format("{} {:.2f}%", Translate("loading_messages_stuff"), progress * 100);
  return fmt::format("{} {:.2f}%  [{:.2f}MB]", Translate("loading_messages_bundles_progress"), progress * 100,
                     megabytes);
}

void ApplyDownloads(const Context& context) {
  const std::vector<std::string> finished = context.bundles.Finish();
  if (finished.empty()) return;
  try {
    context.resources.Rescan();
  } catch (const std::exception& error) {
    LOG_ERROR("The downloaded content doesn't work with the installed content: {}", error.what());
    context.bundles.Discard(finished);
  }
}

void AddFiles(const Context& context) {
  const auto queue = context.queue.lock();
  const std::vector<OfferedFile> missing = context.bundles.Missing();
  if (!missing.empty()) context.Report("started");
  const auto weightOf = [](const OfferedFile& file) { return std::max(1.0f, static_cast<float>(file.size)); };
  float totalWeight = 0, weightBefore = 0;
  for (const OfferedFile& file : missing) totalWeight += weightOf(file);
  for (const OfferedFile& file : missing) {
    queue->AddModule(std::make_shared<RoutineModule>(
        weightOf(file), MessageAt(weightBefore / totalWeight, totalWeight / 1e6f),
        [context, file] { return Fetch(loading::RoutineHost::Instance(), context, file); }));
    weightBefore += weightOf(file);
  }
  const auto finish = [context, isNeeded = !missing.empty()] {
    ApplyDownloads(context);
    if (isNeeded) context.Report(context.bundles.Missing().empty() ? "succeeded" : "failed");
  };
  queue->AddModule(std::make_shared<loading::ActionModule>(noWeight, Translate("loading_messages_stuff"), finish,
                                                           loading::ActionModule::End::Immediately));
}

engine::Routine FetchList(engine::Component&, Context context) {
  const std::string path = fmt::format("{}/{}", engine::GameVersion(), online::contentListName);
  const auto reply = context.source->Send({.path = path, .timeout = seconds(10)});
  co_await reply;
  try {
    context.bundles.SetOffered(engine::FromWire<online::ContentList>(BodyOf(reply)));
    AddFiles(context);
  } catch (const std::exception& error) {
    LOG_ERROR("Can't check for new content: {}", error.what());
    context.Report("failed");
  }
}

}  // namespace

std::shared_ptr<ModuleLoadingQueue> LoadBundles(std::shared_ptr<services::GameServer> source, Bundles& bundles,
                                                ResourceManager& resources, const online::Analytics& analytics) {
  const auto queue = std::make_shared<ModuleLoadingQueue>();
  const Context context{std::move(source), bundles, resources, analytics, queue};
  queue->AddModule(std::make_shared<RoutineModule>(noWeight, Translate("loading_messages_bundles"), [context] {
    return FetchList(loading::RoutineHost::Instance(), context);
  }));
  return queue;
}

}  // namespace assets
