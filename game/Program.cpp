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
  engine::Random::Seed(options.seed.value_or(options.offscreen ? 1 : ClockSeed()));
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
  if (!network.IsRemote()) network.Finish();  // the built-in server uses the data folder, which is still locked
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
    pacer = {};  // shows the world as it is now, because what happens here may change it without a world frame
    network.Update();
    engine::MainThread::RunPosted();  // delivers the end of the session to the game server
    if (mustRedraw) Draw(true);
    return;
  }

  const int worldFrames = AdvanceWorld(elapsed);
  audio.Update(elapsed);

  // Drawing the loading screen in every frame would take longer than loading, so it is only drawn 30 times a second.
  const bool isDue = !loading::LoadingQueue::Instance().IsLoading() || Clock::now() >= lastDrawn + 33ms;
  if (!isDue && !mustRedraw) return;
  const bool hasChanged = Draw(mustRedraw);
  if (worldFrames > 0 || hasChanged) isStill = !hasChanged;
}

// Returns the seconds since the last frame.
double Program::WaitForNextFrame() {
  std::this_thread::sleep_until(lastFrame + MinimumFrameTime());
  const Clock::time_point now = Clock::now();
  const std::chrono::duration<double> elapsed = now - lastFrame;
  lastFrame = now;
  engine::Application::DetectSleep(sinceLastFrame.Restart());  // pauses the game if the computer has slept
  return elapsed.count();
}

// Vsync doesn't limit the frames of a window that is covered or not redrawn, so this does.
Program::Clock::duration Program::MinimumFrameTime() const {
  constexpr Clock::duration still = 16ms;
  // Loading advances by one step per frame, so the next frame follows almost immediately. The tiny pause is there in
  // case a step is waiting for something.
  constexpr Clock::duration duringLoading = 500us;

  if (engine::Application::IsPaused()) return still;
  if (loading::LoadingQueue::Instance().IsLoading()) return duringLoading;
  const std::chrono::duration<double> moving(display ? display->ShortestFrame() : 0);
  return std::max(isStill ? still : 0ms, std::chrono::duration_cast<Clock::duration>(moving));
}

// Runs the world frames that are due, and returns their number. Each of them lasts 1/60 s on every display. If that
// depended on the display, so would fights: attacks only start at the beginning of a frame.
int Program::AdvanceWorld(double elapsed) {
  constexpr double usual = engine::FramePacer::worldFrame;
  // Loading advances by one step per world frame, however short that is.
  const bool isLoading = loading::LoadingQueue::Instance().IsLoading();
  if (isLoading) pacer = {};
  const int frames = isLoading ? 1 : pacer.Advance(elapsed);
  const double seconds = isLoading ? std::min(elapsed, usual) : usual;

  for (int i = 0; i < frames; ++i) {
    RunWorldFrame(seconds);
#ifdef DEVELOPMENT
    if (engine::Input::WentDown(engine::Key::F12)) SavePicture(devtools::NewScreenshot(), 2);
#endif
    if (loading::LoadingQueue::Instance().IsLoading()) return i + 1;  // it must be drawn before loading goes on
  }
  return frames;
}

void Program::RunWorldFrame(double seconds) {
  network.Update();
  world.Frame(seconds);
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
  display->SetLoading(loading::LoadingQueue::Instance().IsLoading());
  return *display;
}
