#pragma once
#include <memory>

#include "game/loading/ModuleLoadingQueue.h"
#include "services/GameServer.h"

namespace online {
class Analytics;
}

namespace assets {

class Bundles;
class ResourceManager;

// Asks which content is available for this version of the game and downloads missing files one by one. If anything
// fails, the game continues with the content it has and asks again at the next start.
std::shared_ptr<loading::ModuleLoadingQueue> LoadBundles(std::shared_ptr<services::GameServer> source, Bundles& bundles,
                                                         ResourceManager& resources,
                                                         const online::Analytics& analytics);

}  // namespace assets
