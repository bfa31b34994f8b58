/*
 * Keeps the pause and quit state, which callers can poll or follow through events. Quit only
 * records the request and its failure; it doesn't raise OnQuit itself. Close lets the listeners of
 * OnClose decide, and then either quits or ends the pause. Pages and files are opened through SDL,
 * once xdg-open has been found.
 */
#include "engine/input/Application.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "engine/core/PerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace engine::Application {

namespace {

struct State {
  bool paused = false;
  bool quitting = false;
  std::string failure;
  Event<bool> onPause;
  Event<> onQuit;
  Event<bool&> onClose;
  // Infinitely long ago, so the first close never counts as a double click.
  double lastClose = -INFINITY;  // in real seconds
};

PerWorld<State> state;

}  // namespace

void Pause(bool paused) {
  if (state->paused == paused) return;
  state->paused = paused;
  state->onPause.RaiseSafely(paused);
}
void DetectSleep(TimeSpan sinceLastFrame) {
  if (state->paused || sinceLastFrame < std::chrono::minutes(1)) return;
  // Listeners see a whole pause, first true and then false, and the game goes on unpaused.
  Pause(true);
  Pause(false);
}
bool IsPaused() {
  return state->paused;
}
Event<bool>& OnPause() {
  return state->onPause;
}

void Quit(std::string failure) {
  state->quitting = true;
  state->failure = std::move(failure);
}
bool IsQuitting() {
  return state->quitting;
}
const std::string& Failure() {
  return state->failure;
}
Event<>& OnQuit() {
  return state->onQuit;
}

void Close() {
  constexpr double longestDoubleClick = 0.6;  // seconds
  const double now = Time::RealNow();
  // The time is stored even if the click is ignored. So of clicks at 0, 0.5 and 1 s, only the
  // first counts, as each later one follows within 0.6 s.
  const bool isDoubleClick = now - std::exchange(state->lastClose, now) < longestDoubleClick;
  if (isDoubleClick) return;

  bool mayQuit = true;
  state->onClose.RaiseSafely(mayQuit);
  if (mayQuit)
    Quit();
  else
    Pause(false);
}
Event<bool&>& OnClose() {
  return state->onClose;
}

void ShowErrorMessage(const std::string& message) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "The Buried King", message.c_str(), nullptr);
}

// SDL opens pages with this program, and reports success even if it is missing.
static bool HasOpener() {
  const char* path = std::getenv("PATH");
  return path && std::ranges::any_of(Split(path, ':'), [](const std::filesystem::path& folder) {
           return access((folder / "xdg-open").c_str(), X_OK) == 0;
         });
}

static bool Open(const std::string& address) {
  return HasOpener() && SDL_OpenURL(address.c_str()) == 0;
}
bool OpenWebPage(const std::string& address) {
  if (!address.starts_with("https://") && !address.starts_with("http://")) {
    throw std::runtime_error("Not a web address: " + address);
  }
  return Open(address);
}
bool OpenFile(const std::filesystem::path& file) {
  // A file address needs a full path, so a relative one is resolved against the working directory.
  return Open("file://" + absolute(file).string());
}

}  // namespace engine::Application
