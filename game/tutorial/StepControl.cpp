#include "game/tutorial/StepControl.h"

#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Covering.h"
#include "game/tutorial/Tutorial.h"

namespace tutorial {

using engine::Object;

Object* StepControl::FindPressable(const Step& step, const Object& overlay) {
  if (step.control.path.empty()) return nullptr;

  // Some steps don't name a control but a placeholder in parentheses (see `Controls.h`). It may stand for another
  // control by now, for example because the hero has found gear.
  const bool isPlaceholder = step.control.path.starts_with('(');
  const bool isStillThere = control && control->Active();
  if (isPlaceholder || !isStillThere) Set(FindControl(step.control.path), step);
  if (!control) return nullptr;

  const auto* button = control->Get<engine::Button>();
  const bool isDisabled = button && !button->CanBePressed();
  return isDisabled || IsCovered(*control, overlay) ? nullptr : control.Get();
}

void StepControl::Forget() {
  control = {};
  click = {};
}

void StepControl::Set(Object* object, const Step& step) {
  control = object;
  click = {};
  auto* button = object ? object->Get<engine::Button>() : nullptr;
  if (!button) return;

  // The button's own action runs first and may already begin the next step. The press doesn't count for that one.
  click = button->OnClick.Connect([id = step.id] {
    auto& tutorial = app::App::Service<Tutorial>();
    if (tutorial.CurrentStep().id == id) tutorial.OnControlPressed();
  });
}

}  // namespace tutorial
