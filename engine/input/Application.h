#pragma once
#include <filesystem>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

// The application as the desktop sees it: it can be paused, and it ends on request.
namespace engine::Application {

void Pause(bool paused);  // called when the window loses the focus or is minimised
bool IsPaused();
Event<bool>& OnPause();  // raised on each change; true when a pause begins
// No event is sent if the computer slept while the game had the focus. So a gap of a minute or more since the last
// frame counts as a pause, too.
void DetectSleep(TimeSpan sinceLastFrame);

// Ends the program after the current frame. OnQuit is then raised while the world and all services still exist. If a
// failure is given, it is printed to the terminal and the program exits with an error.
void Quit(std::string failure = {});
bool IsQuitting();
const std::string& Failure();
Event<>& OnQuit();

// Called when the player closes the window. Quits, unless a listener of OnClose sets the event's argument to false.
// That is for asking the player, so it also ends a pause. The second click of a double click is ignored.
void Close();
Event<bool&>& OnClose();

// Shows a message box, for players who started the game without a terminal. Blocks until it is closed.
void ShowErrorMessage(const std::string& message);

// Opens a web page in the browser. Returns false if there is no browser, and throws if the address isn't a web page.
[[nodiscard]] bool OpenWebPage(const std::string& address);
[[nodiscard]] bool OpenFile(const std::filesystem::path& file);  // a file that ships with the game

}  // namespace engine::Application
