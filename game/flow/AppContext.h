#pragma once
#include "engine/assets/Assets.h"
#include "engine/data/Files.h"
#include "engine/data/ServiceSettings.h"
#include "game/app/StartOptions.h"

namespace assets {
class Bundles;
}
namespace online {
class VersionCheck;
class NetworkClient;
}  // namespace online
namespace services {
class EventTracker;
}
namespace presentation {
class SoundHandler;
class SoundHandlerLoader;
}  // namespace presentation

namespace flow {

// Objects that live as long as the program, across all restarts of the game.
struct AppContext {
  engine::Assets& assets;
  assets::Bundles& bundles;
  const engine::ServiceSettings& services;
  const engine::Files& files;  // in the data folder
  app::StartOptions start;
  online::VersionCheck& versionCheck;
  online::NetworkClient& network;
  services::EventTracker* reports;    // sends analytics; null unless a receiver is configured
  presentation::SoundHandler& sound;  // sounds stay loaded
  presentation::SoundHandlerLoader& soundLoader;
};

// A component in a scene or template that receives the context before any of its callbacks run.
class NeedsAppContext {
 public:
  virtual void Init(AppContext& context) = 0;

 protected:
  ~NeedsAppContext() = default;
};

// Passes the context to all components of this object and its descendants.
void InjectContext(engine::Object& root, AppContext& context);

}  // namespace flow
