#pragma once
#include <chrono>
#include <memory>

#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/core/FramePacer.h"
#include "engine/core/Stopwatch.h"
#include "engine/data/Settings.h"
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/Options.h"
#include "game/assets/Bundles.h"
#include "game/devtools/LogFile.h"
#include "game/flow/AppContext.h"
#include "game/online/VersionCheck.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "services/EventTracker.h"

class Display;

// The whole game: creates its basic services and runs its frames. `main` calls Run; journey tests call Frame
// themselves.
class Program {
 public:
  explicit Program(const Options& options);
  ~Program();
  Program(const Program&) = delete;

  void Run();           // until IsOver
  bool IsOver() const;  // the player has quit, loading has failed for good, or the requested running time is up
  // Waits until the next frame is due, advances the game by the time since the last one, and draws it. Offscreen, this
  // only advances the game, by 1/60 s.
  void Frame();
  void SavePicture(const std::filesystem::path& file, int scale = 1);
  online::NetworkClient& Network() { return network; }

 private:
  using Clock = std::chrono::steady_clock;
  struct SaveDelivery {
    online::NetworkClient& network;
    ~SaveDelivery() { network.Finish(); }
  };

  double WaitForNextFrame();
  Clock::duration MinimumFrameTime() const;
  int AdvanceWorld(double elapsed);
  void RunWorldFrame(double seconds);
  bool Draw(bool mustRedraw);
  Display& OpenDisplay();

  // Created in this order: most of these need some of those above them.
  const Options options;
  engine::Files files;  // in the data folder
  const devtools::LogFile log{files.Folder()};
  engine::ServiceSettings services;
  const std::unique_ptr<services::GameServer> gameServer;
  online::NetworkClient network{*gameServer};
  // When the player quits, everything below is destroyed first. So the window closes and the game could be started
  // again, while this may still be sending the save to a slow server.
  const SaveDelivery saveDelivery{network};
  engine::Settings settings;
  assets::Bundles bundles;
  engine::World world;
  engine::Audio audio;
  engine::Interface userInterface{world};
  engine::Assets assets;
  online::VersionCheck versionCheck{network};
  const std::unique_ptr<services::EventTracker> reports = services::MakeEventTracker(services, files);
  presentation::SoundHandler sound;
  presentation::SoundHandlerLoader soundLoader{sound};
  flow::AppContext context{assets,       bundles, services,      files, options.start,
                           versionCheck, network, reports.get(), sound, soundLoader};
  engine::Connection pausing;

  std::unique_ptr<Display> display;  // null until something is drawn, when the game is already loading
  Clock::time_point lastFrame = Clock::now();
  engine::Stopwatch sinceLastFrame;  // unlike `Clock`, also counts while the computer sleeps
  engine::FramePacer pacer;
  Clock::time_point lastDrawn;
  bool isStill = false;  // nothing had changed when the last world frame was drawn
};
