/*
 * Finds or creates the scene under the GUI manager, then decides anew whether it is active
 * whenever a window opens or closes.
 */
#include "game/ui/windows/Backdrop.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/States.h"
#include "game/assets/Templates.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void Backdrop::Describe(engine::Description<Backdrop>& d) {
  d.AddField("scene", &Backdrop::path);
}

void Backdrop::OnCreate() {
  GuiManager& gui = *Owner().GetInAncestors<GuiManager>();
  // "Prefabs/Hall/Hall" is looked up as "Hall". Without a slash, rfind gives npos, which wraps to
  // 0 when 1 is added, so the whole path is the name.
  scene = gui.Owner().Find(path.substr(path.rfind('/') + 1));
  if (!scene) {
    const auto hide = [](engine::Object& copy) { copy.SetActive(false); };
    scene = engine::Instantiate(app::App::Service<assets::Templates>().Load(path), &gui.Owner(), hide);
  }
  Listen(gui.onWindow, [this, &gui] {
    const bool isOverRun = app::App::FSM().CurrentState() == app::State::Game;
    scene->SetActive(!isOverRun && std::ranges::any_of(gui.Owner().Children(), [this](const auto& child) {
      const engine::Object& window = *child;
      const auto* backdrop = window.Get<Backdrop>();
      // Windows can share a scene, so one of them closing must not hide it while another is open.
      return backdrop && backdrop->scene == scene && window.Need<Window>().IsOpen();
    }));
  });
}

}  // namespace ui
