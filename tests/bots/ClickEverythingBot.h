#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tests/bots/GameDriver.h"
#include "tests/bots/LossTracker.h"

// Opens every screen and window that can be reached by mouse, and presses whatever looks like a control: buttons, tabs,
// signs, cards and cells. Goes by what is drawn rather than by what the game considers a button, and clicks in the
// middle of the text or icon. Every press must have a visible effect or be answered in words, and may only cost
// something if the control looks like a commitment.
class ClickEverythingBot {
 public:
  explicit ClickEverythingBot(GameDriver& game) : game(game) {}
  virtual ~ClickEverythingBot() = default;

  void PressAll();  // starts from the hall
  std::function<void(const std::string& screen)> onNewScreen = [](const std::string&) {};

  std::set<std::string> faults;  // dead controls, unexpected costs and dead ends
  std::string Report() const;

 protected:
  struct Control {
    std::string name;  // game state, path and text; the same for all controls of a kind
    engine::Vector2 point;
    bool isDisabled = false, isDangerous = false;
    enum { Nothing, Gold, Anything } mayCost = Nothing;  // `Gold` includes what is crafted from
  };

  virtual void OnOpened(const Control&) {}  // called when a press has opened a screen or window
  virtual void Tap(const Control& control);
  virtual void ExpectNoDeadEnds();

  static std::string CurrentScreen();  // state of the game and topmost window
  static std::vector<Control> VisibleControls();
  void FindNewControls();
  void PressAndExpectReaction(const Control& control);
  void PressKey(engine::Key key);
  void GoToHall();

  GameDriver& game;
  bool hasPaid = false;  // the last press cost something

 private:
  using Route = std::vector<std::string>;  // names of the controls pressed since the hall

  static const Control* Find(const std::vector<Control>& controls, const std::string& name);
  void Wait();
  void PressDisabledControl();
  void RecordScreen(const std::string& screen);
  void CheckLossesAround(const Control& control, const std::function<void()>& press);
  void CheckLosses();
  void Press(const Control& control);
  bool PressNext();
  void RestartInHall();
  void ReturnTo(const std::string& control, const Route& routeThere);

  std::string currentScreen;                                 // or window
  Route route;                                               // to the current screen
  std::map<std::string, Route> routes;                       // the shortest route to each screen
  std::set<std::string> pressed;                             // names of controls
  std::map<std::string, Route> unpressed;                    // controls seen so far, with the shortest route to each
  std::set<const void*> changingElements;                    // elements that change without a press
  std::map<std::string, std::set<std::string>> transitions;  // screens reached from each screen

  LossTracker lossTracker;
  Control lastPressed;
};
