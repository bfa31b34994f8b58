#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tests/support/Belongings.h"
#include "tests/support/PlayedGame.h"

// Opens every screen and window that the mouse leads to, and presses whatever looks as if it could be pressed: buttons,
// tabs, signs, cards and cells. He goes by what is drawn, not by what the game knows to be a button, and presses in the
// middle of what he reads there. Each press must change something that he sees, or be answered in words, and may cost
// him something only where that looks like an order.
class ThoroughPlayer {
 public:
  explicit ThoroughPlayer(PlayedGame& game) : game(game) {}
  virtual ~ThoroughPlayer() = default;

  void PressAll();  // from the hall on
  std::function<void(const std::string& place)> OnNewPlace = [](const std::string&) {};

  std::set<std::string> Faults;  // what he has pressed in vain or paid unasked, and from where he finds no way
  std::string Report() const;

 protected:
  struct Plate {
    std::string name;  // where it stands, and what one reads on it; things of one kind share it
    engine::Vector2 point;
    bool isOff = false, mayCost = false, isDangerous = false;
  };

  virtual void OnOpened(const Plate&) {}  // a screen or window, by this press, for which he has not paid
  virtual void Tap(const Plate& plate);
  virtual void ExpectWaysOut();

  static std::string Place();  // the state of the game, and the window on top
  static std::vector<Plate> Plates();
  void Look();
  void Ask(const Plate& plate);
  void PressKey(engine::Key key);

  PlayedGame& game;

 private:
  using Way = std::vector<std::string>;  // the plates that he has pressed since the hall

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

  std::string here;                 // the screen or window that he looks at
  Way way;                          // to what he sees there
  std::map<std::string, Way> ways;  // the shortest to each place
  std::set<std::string> pressed;
  std::map<std::string, Way> left;  // what he has seen and not pressed yet, and the shortest way there
  std::set<const void*> restless;   // elements that change by themselves
  std::map<std::string, std::set<std::string>> leads;  // from place to place

  Belongings belongings;
  Plate last;            // that he has pressed
  bool hasPaid = false;  // for that
};
