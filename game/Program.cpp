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
#include "game/Components.h"
#include "game/Display.h"
#include "game/app/App.h"
#include "game/devtools/panels/Panels.h"
#include "game/loading/LoadingQueue.h"
#include "game/online/GameClock.h"
#include "game/presentation/texts/BuiltInTexts.h"
#include "game/server/Server.h"
#include "game/world/rooms/RoomTemplate.h"
#include "services/RemoteServer.h"

using namespace std::chrono_literals;

namespace {

engine::AudioOutput OutputFor(const Options& options) {
  using enum engine::AudioOutput;
  if (!options.offscreen) return Speakers;
  return options.sound.empty() ? None : Recording;
}

const Options& ChooseDriver(const Options& options) {
  Display::ChooseDriver(options.offscreen);
  return options;
}

// The game's clock follows a time server if there is one. This clock only exists once the game has started.
engine::DateTime GameTime() {
  const auto* clock = app::App::Services().Find<online::GameClock>();
  return clock ? clock->Time() : engine::DateTime::UtcNow();
}

std::unique_ptr<services::GameServer> GameServer(const Options& options, const engine::ServiceSettings& services,
                                                 const engine::Files& files) {
  const std::string address = options.server.empty() ? services.Get("GameServer", "address") : options.server;
  if (!address.empty()) return std::make_unique<services::RemoteServer>(address);
  // Waiting until the files are really on the disk would slow down the start.
  const engine::Files serverFiles(files.Folder() / "server", engine::Disk::DontWait);
  return std::make_unique<server::BuiltInServer>(serverFiles, GameTime);
}

bool IsLoading() {
  return loading::LoadingQueue::Instance().IsLoading();
}

int ClockSeed() {
  return static_cast<int>(std::chrono::system_clock::now().time_since_epoch().count());
}

}  // namespace

Program::Program(const Options& options)
    : options(ChooseDriver(options)),  // before other members start threads
      files(options.DataFolder()),
      services(files),
      gameServer(GameServer(options, services, files)),
      settings(files.Folder()),
      bundles(files.Folder()),
      world(options.offscreen),
      audio(engine::ContentFolder(), OutputFor(options)),
      assets({engine::ContentFolder(), engine::BuiltContentFolder()}) {
  engine::Random::Seed(options.offscreen ? options.seed : ClockSeed());
  engine::SetLanguage(presentation::BuiltInTexts());
  RegisterComponents();
  assets.AddFormat("rooms", ".room", world::ReadRoomTemplate);
  assets.ProvideScenesTo(world);
  pausing = engine::Application::OnPause().Connect([this](bool paused) { audio.Pause(paused); });
  world.prepare = [this](engine::Object& root) { flow::InjectContext(root, context); };
#ifdef DEVELOPMENT
  devtools::AddPanels();
#endif
  world.ReplaceScenes(options.controls ? "Controls" : "Start");
}

Program::~Program() {
  engine::Application::OnQuit().RaiseSafely();
  // The built-in server stores the save in the data folder. So it gets the save now, while `settings` still locks this
  // folder. Any other server gets it after the window has closed, from `saveDelivery`.
  if (!network.IsRemote()) network.Finish();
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
  if (options.offscreen) {
    RunWorldFrame(engine::FramePacer::worldFrame);
    return audio.Update(engine::FramePacer::worldFrame);
  }

  const double elapsed = WaitForNextFrame();
  const bool mustRedraw = display && display->ReadEvents();  // for example, because the window was resized
  if (engine::Application::IsPaused()) {
    RunPausedFrame();
    if (mustRedraw) Draw(mustRedraw);
    return;
  }

  const bool hasWorldFrame = AdvanceWorld(elapsed);
  audio.Update(elapsed);
  if (!mustRedraw && !IsDrawingDue()) return;

  const bool hasChanged = Draw(mustRedraw);
  if (hasChanged)
    isStill = false;
  else if (hasWorldFrame)  // without one, the picture may be the same although something moves
    isStill = true;
}

// Returns the seconds since the last frame.
double Program::WaitForNextFrame() {
  std::this_thread::sleep_until(lastFrame + ShortestFrame());
  const Clock::time_point now = Clock::now();
  const std::chrono::duration<double> elapsed = now - lastFrame;
  lastFrame = now;
  engine::Application::DetectSleep(sinceLastFrame.Restart());  // pauses the game if the computer has slept
  return elapsed.count();
}

// Usually, vsync makes each frame as long as the display needs. But it doesn't if the window is covered, or isn't drawn
// because nothing has changed. Without a limit, the game would then run as fast as the processor can.
Program::Clock::duration Program::ShortestFrame() const {
  constexpr Clock::duration withoutMovement = 16ms;
  // Loading advances by one step per frame, so the next frame follows almost immediately. The tiny pause is there in
  // case a step is waiting for something.
  constexpr Clock::duration duringLoading = 500us;

  if (engine::Application::IsPaused()) return withoutMovement;
  if (IsLoading()) return duringLoading;
  const std::chrono::duration<double> ofDisplay(display ? display->ShortestFrame() : 0);
  const auto withMovement = std::chrono::duration_cast<Clock::duration>(ofDisplay);
  return isStill ? std::max(withoutMovement, withMovement) : withMovement;
}

// The world stands still, but the game still talks to its server.
void Program::RunPausedFrame() {
  network.Update();
  engine::MainThread::RunPosted();  // delivers the end of the session to the game server
  // A response may have changed the world. A picture between the last two world frames wouldn't show that, so a new
  // pacer begins with the world as it is now.
  pacer = {};
}

// Runs the world frames that are due, and returns whether there were any.
bool Program::AdvanceWorld(double elapsed) {
  // Each world frame does one step of loading. To load faster than 60 steps a second, these frames are shorter.
  if (IsLoading()) {
    pacer = {};
    RunWorldFrame(std::min(elapsed, engine::FramePacer::worldFrame));
    return true;
  }

  // All others last 1/60 s on every display. If that depended on the display, so would fights: attacks only start at
  // the beginning of a frame.
  const int frames = pacer.Advance(elapsed);
  for (int i = 0; i < frames; ++i) {
    RunWorldFrame(engine::FramePacer::worldFrame);
    if (IsLoading()) break;  // the loading screen has just opened, and must be drawn before loading goes on
  }
  return frames > 0;
}

void Program::RunWorldFrame(double seconds) {
  network.Update();
  world.Frame(seconds);
#ifdef DEVELOPMENT
  if (engine::Input::WentDown(engine::Key::F12)) SavePicture(devtools::NewScreenshot(), 2);
#endif
}

// Drawing the loading screen in every frame would take longer than loading, so it is only drawn 30 times a second.
bool Program::IsDrawingDue() const {
  return !IsLoading() || Clock::now() >= lastDrawn + 33ms;
}

// If nothing has changed since the last time, the window stays as it is, unless `mustRedraw` is true. Returns whether
// something has changed.
bool Program::Draw(bool mustRedraw) {
  const bool hasChanged = OpenDisplay().Draw(userInterface, pacer.Progress(), mustRedraw);
  lastDrawn = Clock::now();
  return hasChanged;
}

void Program::SavePicture(const std::filesystem::path& file, int scale) {
  OpenDisplay().Save(userInterface, file, scale);
}

Display& Program::OpenDisplay() {
  if (!display) display = std::make_unique<Display>(options.offscreen);
  display->SetLoading(IsLoading());
  return *display;
}
