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

// Asks which content there is for this version of the game, and fetches what is missing, file by file. Whatever goes
// wrong, the game goes on with the content that it has, and asks again at its next start.
std::shared_ptr<loading::ModuleLoadingQueue> LoadBundles(std::shared_ptr<services::GameServer> source, Bundles& bundles,
                                                         ResourceManager& resources,
                                                         const online::Analytics& analytics);

}  // namespace assets
