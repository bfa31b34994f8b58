#pragma once
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Popup.h"

namespace foundation {
class UIView;
}

namespace ui {

struct Result {
  std::string title, line;
  std::string choice;  // what the button says
  std::string answer;  // what the game flow hears when it is pressed
};

// How a run ended, in one line, and the way on.
class ResultScreen : public engine::Component {
 public:
  static void Describe(engine::Description<ResultScreen>& d);

  void Show(const Result& result);
  void Hide();

 private:
  engine::Ref<engine::Label> title, line, choice;
  engine::Ref<engine::Button> button;
};

}  // namespace ui
