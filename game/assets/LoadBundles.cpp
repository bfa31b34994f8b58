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

struct Work {
  std::shared_ptr<services::GameServer> source;
  Bundles& bundles;
  ResourceManager& resources;
  const online::Analytics& analytics;
  std::weak_ptr<ModuleLoadingQueue> queue;

  void Report(std::string_view status) const { analytics.Did("download_bundle", {{"download_status", status}}); }
};

// The size comes from the server's list and can't be trusted, so the timeout is limited.
seconds PatienceFor(const OfferedFile& file) {
  constexpr int64_t slowest = 50'000, hour = 3600;  // slowest is in bytes per second
  return seconds(30 + std::clamp<int64_t>(file.size / slowest, 0, hour));
}

engine::Routine Fetch(engine::Component&, Work work, OfferedFile file) {
  const std::string path = fmt::format("{}/{}/{}", engine::GameVersion(), file.bundle, file.path);
  const auto answer = work.source->Ask({.path = path, .patience = PatienceFor(file)});
  co_await answer;
  try {
    work.bundles.Keep(file, BodyOf(answer));
  } catch (const std::exception& fault) {
    LOG_ERROR("{} could not be fetched: {}", file.path, fault.what());
  }
}

std::string MessageAt(float share, float megabytes) {
  if (share >= 0.45f) return fmt::format("{} {:.2f}%", Translate("loading_messages_stuff"), share * 100);
  return fmt::format("{} {:.2f}%  [{:.2f}MB]", Translate("loading_messages_bundles_progress"), share * 100, megabytes);
}

void PutToUse(const Work& work) {
  if (!work.bundles.Finish()) return;
  try {
    work.resources.FindAnew();
  } catch (const std::exception& fault) {
    LOG_ERROR("The downloaded content doesn't work with the installed content: {}", fault.what());
    work.bundles.Drop();
  }
}

void AddFiles(const Work& work) {
  const auto queue = work.queue.lock();
  const std::vector<OfferedFile> missing = work.bundles.Missing();
  if (!missing.empty()) work.Report("started");
  const auto weightOf = [](const OfferedFile& file) { return std::max(1.0f, static_cast<float>(file.size)); };
  float whole = 0, before = 0;
  for (const OfferedFile& file : missing) whole += weightOf(file);
  for (const OfferedFile& file : missing) {
    queue->AddModule(
        std::make_shared<RoutineModule>(weightOf(file), MessageAt(before / whole, whole / 1e6f),
                                        [work, file] { return Fetch(loading::RoutineHost::Instance(), work, file); }));
    before += weightOf(file);
  }
  const auto end = std::make_shared<loading::ActionModule>(noWeight, Translate("loading_messages_stuff"));
  end->AddAction([work, isNeeded = !missing.empty()] {
    PutToUse(work);
    if (isNeeded) work.Report(work.bundles.Missing().empty() ? "succeeded" : "failed");
  });
  queue->AddModule(end);
}

engine::Routine AskForList(engine::Component&, Work work) {
  const std::string path = fmt::format("{}/{}", engine::GameVersion(), online::contentListName);
  const auto answer = work.source->Ask({.path = path, .patience = seconds(10)});
  co_await answer;
  try {
    work.bundles.Take(engine::FromWire<online::ContentList>(BodyOf(answer)));
    AddFiles(work);
  } catch (const std::exception& fault) {
    LOG_ERROR("Can't check for new content: {}", fault.what());
    work.Report("failed");
  }
}

}  // namespace

std::shared_ptr<ModuleLoadingQueue> LoadBundles(std::shared_ptr<services::GameServer> source, Bundles& bundles,
                                                ResourceManager& resources, const online::Analytics& analytics) {
  const auto queue = std::make_shared<ModuleLoadingQueue>();
  const Work work{std::move(source), bundles, resources, analytics, queue};
  queue->AddModule(std::make_shared<RoutineModule>(noWeight, Translate("loading_messages_bundles"), [work] {
    return AskForList(loading::RoutineHost::Instance(), work);
  }));
  return queue;
}

}  // namespace assets
