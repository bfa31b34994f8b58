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
  int number = 0;         // grows with the player's progress; negative for popups, which can open at several points
  std::string_view name;  // as in saves and analytics
  bool operator==(const StepId& other) const { return number == other.number; }
};

enum class Kind {
  Lesson,   // shows the player what to do, or waits until they have done it
  Waiting,  // between two lessons, the player plays freely until the hero has reached the level of the next one
  Detour,   // the player does something else for a moment, such as reading a popup
  Summary,  // sums up the lesson, then sends the hero into battle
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
constexpr const char* OtherWindow = "(window)";  // a window opened for which the step has no transition
constexpr const char* InDungeon = "Ingame";      // the player is in the dungeon, and no window is open
constexpr const char* InHall = "MainMenu";       // the player has come to the hall
constexpr const char* FightWon = "fight won";
constexpr const char* ObjectNear = "object near";  // the hero has come near one that they can use
constexpr const char* ObjectGone = "object gone";
constexpr const char* ObjectUsed = "object used";
constexpr const char* Pressed = "pressed";     // the step's control was pressed; sent after the control's own action
constexpr const char* LevelReached = "level";  // a waiting step is over: see `Step::untilLevel`
constexpr const char* Immediately = "(immediately)";  // the step has begun
}  // namespace events

// When the event happens, the step `to` begins. If there are several transitions for an event, the first one whose
// condition is true counts. If `to` is the current step, that goes on: the event was expected.
struct Transition {
  std::string event;
  StepId to;
  Condition when = Condition::Always;
};

// A transition to this id ends a detour, and leads back to the step before it.
constexpr StepId interruptedStep{-100, "(interrupted)"};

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
  Kind kind = Kind::Lesson;
  int untilLevel = 0;  // in a waiting step, `LevelReached` is sent once the popup for this level has closed

  // What happens when the step begins
  std::optional<Skip> skip{};
  Effect effect = Effect::None;

  // What the player sees: a hand points at the control, and the moth says the text.
  Control control{};
  bool isDark = false;         // darkens everything except the control, so that nothing else can be pressed
  std::string_view text{};     // a term without its prefix "uilabel_tutorial_"
  bool isDismissible = false;  // the player may close the text and take their time

  // Makes this step a checkpoint: the game saves as soon as it begins. If the player quits, the next session starts
  // with the step `resumeAt`. That one waits until the game has loaded, and then leads to the right lesson.
  //
  // Most checkpoints are between two lessons. Others are in the middle of one, because the player can't do the first
  // part twice. Each is also reported to analytics. Some are only there for that, because an earlier one has already
  // saved the same `resumeAt`.
  std::optional<StepId> resumeAt{};

  std::vector<Transition> transitions{};  // what ends the step; all other events change nothing
};

}  // namespace tutorial
