#include "game/Program.h"

#include <algorithm>
#include <cmath>
#include <thread>

#include "engine/core/MainThread.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/ui/UiAtlas.h"
#include "game/Components.h"
#include "game/Display.h"
#include "game/devtools/panels/Panels.h"
#include "game/loading/LoadingInterface.h"
#include "game/loading/ReplaceScenes.h"
#include "game/presentation/texts/BuiltInTexts.h"
#include "game/server/Server.h"
#include "game/world/rooms/RoomTemplate.h"
#include "services/RemoteServer.h"

namespace {

engine::AudioOutput OutputFor(const Options& options) {
  using enum engine::AudioOutput;
  if (!options.offscreen) return Speakers;
  return options.sound.empty() ? None : Recording;
}

// Minimum frame times, because vsync doesn't limit a window that is covered or not redrawn.
constexpr std::chrono::milliseconds shortestFrame{4}, stillFrame{16};

// Loading advances by one step per frame. So its frames follow each other immediately, with a tiny pause in case a step
// is waiting for something, and the loading screen is drawn only now and then: drawing would take longer than loading.
constexpr std::chrono::microseconds loadingFrame{500};
constexpr std::chrono::milliseconds loadingPicture{33};

const Options& ChooseDriver(const Options& options) {
  Display::ChooseDriver(options.offscreen);
  return options;
}

std::unique_ptr<services::GameServer> GameServer(const Options& options, const engine::ServiceSettings& services,
                                                 const engine::Files& files) {
  const std::string address = options.server.empty() ? services.Get("GameServer", "address") : options.server;
  if (!address.empty()) return std::make_unique<services::RemoteServer>(address);
  const engine::Files serverFiles(files.Folder() / "server", engine::Disk::DontWait);  // for a faster start
  return std::make_unique<server::BuiltInServer>(serverFiles, engine::DateTime::UtcNow);
}

// Loads the icons while everything else starts. If there may be downloaded content, the game must first find out which
// bundles are valid.
std::future<void> ReadIcons(const std::filesystem::path& dataFolder) {
  if (assets::Bundles::MayBeIn(dataFolder)) return {};
  return std::async(std::launch::async, [] { engine::UiAtlas::Shared(); });
}

// Attacks start on a game step, but the fight's clock doesn't wait for one: with few steps per second, a hero would
// attack less often and run out of time. So the game always runs at the step rate it was balanced for, however slow the
// rendering is.
int StepsIn(double seconds) {
  constexpr int stepsASecond = 60;
  return std::max(1, static_cast<int>(std::lround(seconds * stepsASecond)));
}
constexpr double longestFrame = 1.0 / 3;  // seconds; after a longer one the game continues where it was

int ClockSeed() {
  return static_cast<int>(std::chrono::system_clock::now().time_since_epoch().count());
}

}  // namespace

Program::Program(const Options& options)
    : options(ChooseDriver(options)),  // before other members start threads
      icons(ReadIcons(options.DataFolder())),
      files(options.DataFolder()),
      settings(files.Folder()),
      bundles(files.Folder()),
      services(files),
      world(options.offscreen),
      audio(engine::ContentFolder(), OutputFor(options)),
      assets({engine::ContentFolder(), engine::BuiltContentFolder()}),
      gameServer(GameServer(options, services, files)) {
  engine::Random::Seed(options.seed.value_or(options.offscreen ? 1 : ClockSeed()));
  engine::SetLanguage(presentation::BuiltInTexts());
  RegisterComponents();
  assets.AddFormat("rooms", ".room", world::ReadRoomTemplate);
  assets.ProvideScenesTo(world);
  pausing = engine::Application::OnPause().Connect([this](bool paused) { audio.Pause(paused); });
  world.Prepare = [this](engine::Object& root) { app::InjectContext(root, context); };
#ifdef DEVELOPMENT
  devtools::AddPanels();
#endif
  loading::ReplaceScenes(options.controls ? "Controls" : "Start");
}

Program::~Program() {
  engine::Application::OnQuit().RaiseSafely();
  network.Finish();
  world.End();
  if (!options.offscreen && display) display->Clear();
}

void Program::Run() {
  while (!IsOver()) Frame();
  const std::string& failure = engine::Application::Failure();
  if (!failure.empty()) throw std::runtime_error(failure);
  if (!options.picture.empty()) SavePicture(options.picture);
  if (options.offscreen && !options.sound.empty()) audio.SaveRecording(options.sound);
}

bool Program::IsOver() const {
  constexpr double rounding = 1e-6;  // the sum of many frames isn't exact
  return engine::Application::IsQuitting() || engine::Time::Frame() >= options.frames.value_or(INT_MAX) ||
         engine::Time::RealNow() + rounding >= options.seconds.value_or(INFINITY);
}

void Program::Frame() {
  network.Update();
  if (options.offscreen) {
    world.Frame(1.0 / 60);
    return audio.Update(1.0 / 60);
  }
  const double elapsed = TimeSinceLastFrame();
  engine::Application::DetectSleep(sinceLastFrame.Restart());
  const bool mustRedraw = display && display->ReadEvents();
  if (!engine::Application::IsPaused()) {
    const double played = std::min(elapsed, longestFrame);
    for (int step = 0, steps = StepsIn(played); step < steps; ++step) {
      world.Frame(played / steps);
#ifdef DEVELOPMENT
      if (engine::Input::WentDown(engine::Key::F12)) SavePicture(devtools::NewScreenshot(), 2);
#endif
      if (loading::LoadingInterface::IsShown()) break;  // the loading screen must be drawn first
    }
    audio.Update(elapsed);
  } else {
    engine::MainThread::RunPosted();  // delivers the end of the session to the game server
    if (!mustRedraw) return;
  }
  if (loading::LoadingInterface::IsShown() && !mustRedraw && Clock::now() < lastPicture + loadingPicture) return;
  isStill = !OpenDisplay().Draw(userInterface);
  if (!isStill || mustRedraw) display->Show();
  lastPicture = Clock::now();
}

Program::Clock::duration Program::ShortestFrame() const {
  if (engine::Application::IsPaused()) return stillFrame;
  if (loading::LoadingInterface::IsShown()) return loadingFrame;
  return isStill ? stillFrame : shortestFrame;
}

double Program::TimeSinceLastFrame() {
  std::this_thread::sleep_until(lastFrame + ShortestFrame());
  const Clock::time_point now = Clock::now();
  return std::chrono::duration<double>(now - std::exchange(lastFrame, now)).count();
}

void Program::SavePicture(const std::filesystem::path& file, int scale) {
  OpenDisplay().Save(userInterface, file, scale);
}

Display& Program::OpenDisplay() {
  if (!display) display = std::make_unique<Display>(options.offscreen);
  display->SetLoading(loading::LoadingInterface::IsShown());
  return *display;
}
