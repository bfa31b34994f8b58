#pragma once
#include "engine/assets/Assets.h"
#include "engine/data/Files.h"
#include "engine/data/ServiceSettings.h"
#include "game/app/StartOptions.h"

namespace assets {
class Bundles;
}
namespace online {
class ForceUpdateModel;
class NetworkClient;
}  // namespace online
namespace services {
class EventTracker;
}
namespace presentation {
class SoundHandler;
class SoundHandlerLoader;
}  // namespace presentation

namespace app {

// What lives from the start of the program to its end, over every restart of the game.
struct AppContext {
  engine::Assets& assets;
  assets::Bundles& bundles;
  const engine::ServiceSettings& services;
  const engine::Files& files;  // in the data folder
  const StartOptions& start;
  online::ForceUpdateModel& forceUpdate;
  online::NetworkClient& network;
  services::EventTracker* reports;    // none unless somebody has set up a receiver
  presentation::SoundHandler& sound;  // what is loaded stays loaded
  presentation::SoundHandlerLoader& soundLoader;
};

// A component of a scene or template that gets the context before any of its hooks runs.
class NeedsAppContext {
 public:
  virtual void Init(AppContext& context) = 0;

 protected:
  ~NeedsAppContext() = default;
};

// Gives the context to all at and below the object.
void Prepare(engine::Object& root, AppContext& context);

}  // namespace app
