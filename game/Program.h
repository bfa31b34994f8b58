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
//
// There are two kinds of frames. A frame of the display is as long as the display needs, and draws a new picture if
// anything has changed. A frame of the world advances the game by 1/60 s. `pacer` says how many frames of the world are
// due in each frame of the display: usually one, but on a fast display sometimes none.
class Program {
 public:
  explicit Program(const Options& options);
  ~Program();
  Program(const Program&) = delete;

  void Run();           // until IsOver
  bool IsOver() const;  // the player has quit, loading has failed for good, or the requested running time is up
  // Runs a frame of the display: waits until it is due, runs the frames of the world, and draws. Offscreen, it just
  // runs one frame of the world.
  void Frame();
  void SavePicture(const std::filesystem::path& file, int scale = 1);
  online::NetworkClient& Network() { return network; }

 private:
  using Clock = std::chrono::steady_clock;

  double WaitForNextFrame();
  Clock::duration ShortestFrame() const;
  void RunPausedFrame();
  bool AdvanceWorld(double elapsed);
  void RunWorldFrame(double seconds);
  bool IsDrawingDue() const;
  bool Draw(bool mustRedraw);
  Display& OpenDisplay();

  // These are created from top to bottom, because most of them need some of those above them. When the program ends,
  // they are destroyed from bottom to top.
  const Options options;
  engine::Files files;  // in the data folder
  const devtools::LogFile log{files.Folder()};
  engine::ServiceSettings services;
  const std::unique_ptr<services::GameServer> gameServer;
  online::NetworkClient network{*gameServer};
  // Sends the save to the server in its destructor. If the server is slow, that takes a while. Everything below has
  // been destroyed by then: the window has closed, and the player can already start the game again.
  struct SaveDelivery {
    online::NetworkClient& network;
    ~SaveDelivery() { network.Finish(); }
  };
  const SaveDelivery saveDelivery{network};
  engine::Settings settings;  // locks the data folder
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
  bool isStill = false;  // nothing on the screen moves
};
