#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/input/Input.h"
#include "game/Program.h"
#include "game/config/Locations.h"
#include "tests/support/TempFolder.h"

namespace ui {
class Window;
}

// Runs the real game and plays it through its own controls. Uses a temporary data folder unless the options name one.
// Throws if something doesn't happen in time.
class GameDriver {
 public:
  explicit GameDriver(const Options& initialOptions);

  void Quit() { program.reset(); }
  void Kill();     // like a crash: nothing else is saved
  void Restart();  // restarts the program with the same data and date
  void Restart(const app::StartOptions& start);
  // From the next start on, the game uses this server instead of its own. An empty address switches back.
  void UseServer(std::string address) { options.server = std::move(address); }
  void UseServer(services::GameServer& server) { gameServer = &server; }
  void UseData(const std::filesystem::path& data) { options.data = data; }  // from the next start on
  void SetDate(engine::DateTime date);
  void AcceptLegalDocuments(bool areAccepted = true);  // as a returning player has done
  void EnableTutorial(bool isEnabled = true);          // takes effect when the game loads; off by default

  void Frame();
  std::function<void()> onFrame = [] {};     // called after each frame
  int64_t Frames() const { return frames; }  // since the first start
  bool HasQuit() const { return program->IsOver(); }
  void Play(double seconds);
  void PlayUntil(const std::string& what, double seconds, const std::function<bool()>& condition);
  static std::string State();      // the game flow's current state; empty before the flow exists
  static ui::Window* TopWindow();  // null if no window or screen is open
  void WaitForState(const std::string& state, double seconds = 60);
  void EnterHall();      // skips hero selection
  void EnterLocation();  // skips hero selection and the hall; returns once the hero is in the dungeon
  // Raises the player's hero to a level, with the gear and the three skills of someone who has kept up with the
  // dungeons. The hero gets no spare skill points, because a test that presses everything would spend them on worse
  // skills and lose far more boss fights. Continues on the next day, because today's quests and goods were meant for a
  // beginner.
  void LevelUpTo(int level);

  // A copy of the first dungeon, or of the one in the start options. The hero enters it instead of the original, so
  // change it before that.
  config::Location& CustomDungeon();

  void WaitFor(const std::string& path);  // until the object there can be clicked

  std::vector<const engine::Object*> Buttons() const;  // all that can be clicked now

  // Clicks the object at this path, as a player would. Throws if it is invisible or something covers it.
  void Tap(const std::string& path);
  void Tap(const engine::Object& object);
  void Tap(engine::Vector2 point);                      // pixels from the bottom left
  void Drag(engine::Vector2 from, engine::Vector2 to);  // pauses before the release, so that nothing keeps scrolling
  void DragOnto(const std::string& item, const std::string& to);
  void Press(engine::Key key);
  void Type(const std::string& text);
  // Saves screenshots in build/gallery, with a subfolder for each other language. If WITH_SIZES is set, also for other
  // window sizes. Throws if a text is cut off in any of them.
  // Some windows write their texts when they open. `open` opens such a window again in each language.
  void TakeScreenshots(const std::string& name, const std::function<void()>& open = [] {});
  void TakeScreenshot(const std::string& name);  // in the current language only

 private:
  void MakeProgram();
  void TakeScreenshotsInOtherSizes(const std::string& name);

  TempFolder folder;
  Options options;
  services::GameServer* gameServer = nullptr;
  std::unique_ptr<Program> program;
  bool isTutorialEnabled = false;
  int64_t frames = 0;
  std::shared_ptr<config::Location> customDungeon;
};
