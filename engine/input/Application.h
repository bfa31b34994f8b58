#pragma once
#include <filesystem>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

// The program as its desktop sees it: it can be paused, and it ends when somebody asks it to.
namespace engine::Application {

void Pause(bool paused);  // a window does it that has lost the focus or was made small
bool IsPaused();
Event<bool>& OnPause();  // on each change; true when the pause begins
// A computer that slept while the game had the focus tells nobody. So long after the last frame that was a pause, too.
void WakeUp(TimeSpan sinceLastFrame);

// The frame goes on to its end. Then everybody hears of it, while the world and all services still exist. A reason is
// told where the program was started, and the program counts as failed.
void Quit(std::string failure = {});
bool IsQuitting();
const std::string& Failure();
Event<>& OnQuit();

// In a window of the desktop, for those who have started the game without a terminal. Waits until it is closed.
void ShowFault(const std::string& fault);

// In the browser; false where the desktop has none. Whatever else it could open is refused with an error.
[[nodiscard]] bool ShowPage(const std::string& address);
[[nodiscard]] bool ShowFile(const std::filesystem::path& file);  // one that ships with the game

}  // namespace engine::Application
