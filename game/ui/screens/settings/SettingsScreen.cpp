/*
 * Shows and changes the settings, and offers the ways out of the game or to another hero. The
 * sliders are filled once in OnCreate and then hold the volumes on display: the Change methods
 * pass their values to the SoundHandler, and Refresh formats them as percentages. Refresh also
 * gathers the hero, language, player id and version from their services, keeping no copies in this
 * class. Leaving and changing the hero both go through a helper that asks the player.
 */
#include "game/ui/screens/settings/SettingsScreen.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/States.h"
#include "game/app/SystemInfo.h"
#include "game/foundation/StateMachine.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/Localisation.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/screens/settings/CommunityWindow.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using presentation::Localisation;
using presentation::SoundHandler;
using presentation::NumberFormatter::FormatPercent;

void SettingsScreen::Describe(engine::Description<SettingsScreen>& d) {
  FIELDS(soundSlider, musicSlider, sound, music, language, hero, heroIcon, playerText, versionText, community);
  FUNCTIONS(ChangeSound, ChangeMusic, ShowLanguage, ChangeHero, ShowCommunity, LeaveGame);
}

void SettingsScreen::OnCreate() {
  // Has to come before the first Refresh, which takes the percentages from the sliders.
  soundSlider->SetValue(SoundHandler::GetSfxVolume());
  musicSlider->SetValue(SoundHandler::GetMusicVolume());
  // Hides the entry to CommunityWindow if the settings list no pages for it. This isn't checked
  // again in Refresh.
  community->SetActive(CommunityWindow::HasPages());
}

bool SettingsScreen::PausesGame() const {
  // The screen can also be opened outside a run, where the state isn't Game and there is nothing
  // to pause.
  return app::App::FSM().CurrentState() == app::State::Game;
}

void SettingsScreen::Refresh() {
  const model::Hero& selected = Hero();
  hero->SetText(selected.name);
  heroIcon->SetIcon(IconOf(selected.playerClass));
  language->SetText(Localisation::TitleOf(app::App::Service<Localisation>().CurrentLanguage()));
  const auto id = app::App::Service<account::SaveSync>().Player();
  // A player without an id sees the name of the selected hero here instead.
  playerText->SetText(id ? id->id : selected.name);
  const auto& system = app::App::Service<app::SystemInfo>();
  // The name comes first and the code in brackets: 2.0 and 57 give "2.0 (57)".
  versionText->SetText(fmt::format("{} ({})", system.GetVersionName(), system.GetVersionCode()));
  sound->SetText(FormatPercent(soundSlider->Value()));
  music->SetText(FormatPercent(musicSlider->Value()));
}

void SettingsScreen::ChangeSound() {
  app::App::Service<SoundHandler>().SetSfxVolume(soundSlider->Value());
  // The new volume is already set, but its percentage only changes on screen with the next
  // Refresh.
  Invalidate();
}
void SettingsScreen::ChangeMusic() {
  app::App::Service<SoundHandler>().SetMusicVolume(musicSlider->Value());
  Invalidate();
}

void SettingsScreen::ShowLanguage() {
  Gui().ShowPopup<LanguageWindow>();
}

void SettingsScreen::ShowCommunity() {
  Gui().ShowPopup<CommunityWindow>();
}

void SettingsScreen::LeaveGame() {
  AskToQuit(Gui());
}

// This ends the run, even if the player then keeps the same hero.
void SettingsScreen::ChangeHero() {
  // Closing and reloading wait in the callback, so a player who declines stays on this screen with
  // the run intact. Since the callback captures this screen, it must not outlive it.
  ConfirmChangeOfHero([this] {
    Close();
    app::App::FSM().Event(app::Event::Reload);
  });
}

}  // namespace ui
