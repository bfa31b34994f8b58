#pragma once
#include <memory>

#include "game/loading/LoadingQueue.h"
#include "services/GameServer.h"

namespace online {
class Analytics;
}

namespace assets {

class Bundles;
class Templates;

struct BundleDownload {
  std::shared_ptr<services::GameServer> source;
  Bundles& bundles;
  Templates& templates;
  const online::Analytics& analytics;
};

// A step of the loading queue. Asks which content is available for this version of the game, and downloads missing
// files one by one. If anything fails, the game continues with the content it has and asks again at the next start.
engine::Routine LoadBundles(loading::LoadingQueue& queue, BundleDownload download);

}  // namespace assets
