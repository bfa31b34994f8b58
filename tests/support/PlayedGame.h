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

// The finished game, played through its own controls. Its data lies in a folder of its own, unless the options name
// one. What doesn't come about in time is an error.
class PlayedGame {
 public:
  explicit PlayedGame(const Options& asked);

  void End() { program.reset(); }
  void Kill();        // likewise, but nothing is written any more
  void StartAgain();  // ends the program, and begins anew on the same data and date
  void StartAgain(const app::StartOptions& start);
  // From the next start on the game asks this server, in place of its own.
  void UseServer(std::string address) { options.server = std::move(address); }
  void UseServer(services::GameServer& server) { gameServer = &server; }
  void UseData(const std::filesystem::path& data) { options.data = data; }  // likewise, for its settings and saves
  void SetDate(engine::DateTime date);
  void AcceptPapers(bool areAccepted = true);  // as a player has who isn't new
  void TakeLessons(bool areTaken = true);      // as a new player does, from the next start on; here nobody does

  void Frame();
  std::function<void()> OnFrame = [] {};     // after each
  int64_t Frames() const { return frames; }  // so far, over all starts
  bool IsOver() const { return program->IsOver(); }
  void Play(double seconds);
  void PlayUntil(const std::string& what, double seconds, const std::function<bool()>& holds);
  static std::string State();      // of the game flow; empty while there is none
  static ui::Window* TopWindow();  // none when nothing lies over the state
  void WaitForState(const std::string& state, double seconds = 60);
  void EnterHall();      // through the choice of the hero
  void EnterLocation();  // through the choice of the hero and the hall, until he stands in his dungeon
  // Takes the player's hero to a level, with the gear and the three skills of one who has kept up with the dungeons. He
  // gets no points for others: who presses everything would put them in place of the good ones, and lose far more
  // kings. He comes back the next day, for what waited was meant for a beginner.
  void Reach(int level);

  // What stands there in place of the dungeon that was asked for; changed before the first load, it counts.
  config::DungeonLocation& OwnDungeon();

  void WaitFor(const std::string& path);  // until the pointer can press what stands there

  std::vector<const engine::Object*> Buttons() const;  // that the pointer can press now

  // Presses what stands at this path of objects, as a player would: it must be in sight and nothing may lie over it.
  void Tap(const std::string& path);
  void Tap(const engine::Object& object);
  void Tap(engine::Vector2 point);                      // pixels from the bottom left
  void Drag(engine::Vector2 from, engine::Vector2 to);  // holds still at the end, so that nothing is flung
  void Carry(const std::string& thing, const std::string& to);
  void Press(engine::Key key);
  void Type(const std::string& text);
  // Into build/gallery, and into a folder below for each other language; with WITH_SIZES set, also for windows of other
  // sizes. No text may be cut off in any.
  void TakePicture(const std::string& name);
  void SavePicture(const std::string& name);  // in the language that is spoken alone

 private:
  void MakeProgram();
  void TakeInOtherSizes(const std::string& name);

  TempFolder folder;
  Options options;
  services::GameServer* gameServer = nullptr;
  std::unique_ptr<Program> program;
  bool takesLessons = false;
  int64_t frames = 0;
  std::shared_ptr<config::DungeonLocation> own;
};
