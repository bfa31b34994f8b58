#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/tutorial/Conditions.h"
#include "game/tutorial/Effects.h"

// The tutorial is a list of steps, and one of them is current. When something happens in the game, the next one begins.
namespace tutorial {

// `StepIds.h` lists the ids of all steps.
struct StepId {
  int number = 0;         // grows with the player's progress
  std::string_view name;  // as in analytics
  bool operator==(const StepId& other) const { return number == other.number; }
};

// Everything that happens in the game is an event. If the player has done something in a window, that is one of
// `app::actions`, such as `SkillLearned`. These are the others:
namespace events {
// A window or a screen has opened or closed. Each has a name, such as "Shop".
inline std::string Opened(std::string_view window) {
  return std::string(window);
}
inline std::string Closed(std::string_view window) {
  return std::string(window) + " closed";
}
constexpr const char* InDungeon = "Ingame";  // the player is in the dungeon, and no window is open
constexpr const char* InHall = "MainMenu";   // the player has come to the hall
constexpr const char* FightWon = "fight won";
constexpr const char* ObjectUsed = "object used";
constexpr const char* Pressed = "pressed";     // the step's control was pressed; sent after the control's own action
constexpr const char* LevelReached = "level";  // a waiting step is over: see `Step::untilLevel`
}  // namespace events

// When the event happens, the step `to` begins.
struct Transition {
  std::string event;
  StepId to;
};

// If the condition is true when a step is about to begin, the step `to` begins instead.
struct Skip {
  Condition when;
  StepId to;
};

// From where a hand points at a control. If there is no space below it, `Below` becomes above.
enum class Hand { Below, LowerLeft, Right };

// What the player should press
struct Control {
  constexpr Control(const char* path = "", Hand hand = Hand::Below) : path(path), hand(hand) {}
  std::string_view path;  // see `FindControl`; empty if there is none
  Hand hand;
};

struct Step {
  StepId id;

  // Between two lessons, the player plays freely until the hero has this level. Then `LevelReached` is sent, but only
  // after the popup that announces the level. 0 if this step belongs to a lesson.
  int untilLevel = 0;
  bool IsWaiting() const { return untilLevel > 0; }

  // What happens when the step begins
  std::optional<Skip> skip{};
  Effect effect = Effect::None;

  // What the player sees: a hand points at the control, and the moth says the text. Both disappear while the player is
  // somewhere else.
  Control control{};
  bool isDark = false;      // darkens everything except the control; otherwise, the player may do something else first
  std::string_view text{};  // a term without its prefix "uilabel_tutorial_"

  // Makes this step a checkpoint: the game saves as soon as it begins. If the player quits, the next session goes on
  // with the step `resumeAt`, which needs a name in `SavedProgress.cpp`.
  std::optional<StepId> resumeAt{};

  std::vector<Transition> transitions{};  // what ends the step; all other events change nothing
};

}  // namespace tutorial
