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
  // Screens that appear before there is a hero also have buttons, for example to connect again.
  const model::Account& account = app::App::SavedGame().Account();
  if (account.IsHeroSelected()) Listen(account.SelectedHero().OnLevelChanged, update);
  Listen(engine::OnLanguageChanged(), update);
  update();
}

std::string GateLock::WhyLocked() const {
  return AccessTo(gate).whyNot;
}

}  // namespace ui
