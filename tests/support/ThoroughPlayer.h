#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tests/support/Belongings.h"
#include "tests/support/PlayedGame.h"

// Opens every screen and window that can be reached by mouse, and presses whatever looks like a control: buttons, tabs,
// signs, cards and cells. Goes by what is drawn rather than by what the game considers a button, and clicks in the
// middle of the text or icon. Every press must have a visible effect or be answered in words, and may only cost
// something if the control looks like a commitment.
class ThoroughPlayer {
 public:
  explicit ThoroughPlayer(PlayedGame& game) : game(game) {}
  virtual ~ThoroughPlayer() = default;

  void PressAll();  // starts from the hall
  std::function<void(const std::string& place)> OnNewPlace = [](const std::string&) {};

  std::set<std::string> Faults;  // dead controls, unexpected costs and dead ends
  std::string Report() const;

 protected:
  struct Plate {
    std::string name;  // game state, path and text; the same for all controls of a kind
    engine::Vector2 point;
    bool isOff = false, mayCost = false, isDangerous = false;
  };

  virtual void OnOpened(const Plate&) {}  // called when a press has opened a screen or window without costing anything
  virtual void Tap(const Plate& plate);
  virtual void ExpectWaysOut();

  static std::string Place();  // state of the game and topmost window
  static std::vector<Plate> Plates();
  void Look();
  void Ask(const Plate& plate);
  void PressKey(engine::Key key);

  PlayedGame& game;

 private:
  using Way = std::vector<std::string>;  // names of the plates pressed since the hall

  static const Plate* Find(const std::vector<Plate>& plates, const std::string& name);
  void Wait();
  void AskWhatIsOff();
  void Arrive(const std::string& place);
  void CountAround(const Plate& deed, const std::function<void()>& act);
  void Count();
  void Press(const Plate& plate);
  bool PressNext();
  void ComeBack();
  void GoToHall();
  void GoBackFor(const std::string& plate, const Way& there);

  std::string here;                 // the current screen or window
  Way way;                          // how it was reached
  std::map<std::string, Way> ways;  // the shortest to each place
  std::set<std::string> pressed;
  std::map<std::string, Way> left;                     // plates not pressed yet, and the shortest way to them
  std::set<const void*> restless;                      // elements that change on their own
  std::map<std::string, std::set<std::string>> leads;  // places reached from each place

  Belongings belongings;
  Plate last;            // the last one pressed
  bool hasPaid = false;  // for the last one
};
