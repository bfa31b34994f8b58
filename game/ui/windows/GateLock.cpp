#include "game/ui/windows/GateLock.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/Places.h"

namespace ui {

void GateLock::Describe(engine::Description<GateLock>& d) {
  FIELDS(gate);
}

void GateLock::OnCreate() {
  const auto update = [this] { SetDisabledReason(WhyLocked()); };
  Listen(app::App::Service<app::Gates>().OnChanged, update);
  Listen(app::App::SavedGame().Hero().OnLevelChanged, update);
  Listen(engine::OnLanguageChanged(), update);
  update();
}

std::string GateLock::WhyLocked() const {
  return AccessTo(gate).whyNot;
}

}  // namespace ui
