#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// In a run: the ways to the bag and to the hall.
constexpr const char *bag = "Corner/Inventory", *door = "Corner/Leave";

// Steps in the order of their course, each written like a sentence: what is said of a step follows it. Names of its own
// steps come without their common beginning.
class Lesson {
 public:
  explicit Lesson(std::string_view name) : prefix(name) {}

  Lesson& Step(int id, std::string_view name);
  Lesson& Wait(int id, std::string_view name, int forLevel, std::string_view to = next);
  Lesson& Summary(int id, std::string_view text);
  Lesson& Away(int id, std::string_view name, std::string_view to);
  Lesson& Rate(int id, std::string_view to);
  Lesson& Fight(int id, std::string_view to);                              // a boss, whom nobody has sent him to
  static constexpr const char* fight = "AwaitingReturnIngameOrDuingeons";  // the name of that step

  // Six lessons begin alike. They wait for a level, wherever the player is; then they lead him out of the run.
  struct Beginning {
    int level;
    std::string_view first;     // step in the hall
    std::string_view leave;     // the step that shows the door of the run
    std::string_view text{};    // said there
    std::string_view screen{};  // where the lesson takes place, if he can be there already,
    std::string_view there{};   // and its step there
    bool isInBag = false;       // which is the door then, in place of the one to the hall
    struct {
      int hall, run, elsewhere, boss, leave, strayed, screen = 0;
    } ids;
  };
  Lesson& Begin(const Beginning& at);

  Lesson& Finger(std::string_view control);
  Lesson& Dark(std::string_view control);  // everything but the control
  Lesson& Say(std::string_view text, Side side = Side::Bottom);
  Lesson& Dismissible();  // by a button below the text
  Lesson& Give(Gift gift);
  Lesson& Save(std::string_view stage);
  Lesson& SaveForAll(std::string_view stage);
  Lesson& Deadly();
  Lesson& Opens(app::Gate gate);                         // for good, or until a step closes it
  Lesson& Opens(app::Gate gate, std::string_view step);  // that `Begin` has written
  Lesson& Closes(app::Gate gate);                        // once the step is over
  Lesson& On(std::string_view event, std::string_view to = next, Fact when = Fact::Always);
  Lesson& On(std::initializer_list<std::string_view> events, std::string_view to);
  Lesson& Stay(std::initializer_list<std::string_view> events) { return On(events, stay); }

  std::vector<tutorial::Step> Steps() const;

 private:
  std::string Full(std::string_view name) const;
  tutorial::Step& Last() { return steps.back(); }

  std::string prefix;
  std::vector<tutorial::Step> steps;
};

}  // namespace tutorial
