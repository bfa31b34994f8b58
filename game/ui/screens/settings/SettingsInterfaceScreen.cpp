/*
 * Connects the settings controls with the services behind them. OnCreate loads the volumes into
 * the sliders; from then on, a change goes from the slider to the SoundHandler, and Refresh writes
 * the percentages from the sliders. The other texts come from the selected hero, the localization,
 * the player's profile and the system. Language and community open as popups above this screen,
 * while a change of hero goes through a confirmation and then the state machine.
 */
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "game/account/ProfileManager.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/States.h"
#include "game/app/SystemTools.h"
#include "game/foundation/StateMachine.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/screens/settings/SocialsView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using presentation::LocalizationModel;
using presentation::SoundHandler;
using presentation::NumberFormatter::FormatPercent;

void SettingsInterfaceScreen::Describe(engine::Description<SettingsInterfaceScreen>& d) {
  FIELDS(soundSlider, musicSlider, sound, music, language, hero, heroIcon, playerText, versionText, community);
  OPERATIONS(ChangeSound, ChangeMusic, ShowLanguage, ChangeHero, ShowCommunity, LeaveGame);
}

void SettingsInterfaceScreen::OnCreate() {
  // The sliders need their values before the first Refresh, which reads the percentages from them
  // and not from the SoundHandler.
  soundSlider->SetValue(SoundHandler::GetSfxVolume());
  musicSlider->SetValue(SoundHandler::GetMusicVolume());
  // Decided once, at creation: without any pages, the popup would be empty.
  community->SetActive(SocialsView::HasPages());
}

bool SettingsInterfaceScreen::PausesGame() const {
  return app::App::FSM().CurrentState() == app::State::Game;
}

void SettingsInterfaceScreen::Refresh() {
  const model::Character& selected = Hero();
  hero->SetText(selected.Name);
  heroIcon->SetIcon(IconOf(selected.Class));
  language->SetText(LocalizationModel::TitleOf(app::App::Service<LocalizationModel>().CurrentLanguage()));
  const auto id = app::App::Service<account::ProfileManager>().Player();
  // Without a player id, the hero's name takes its place, so the text isn't left blank.
  playerText->SetText(id ? id->id : selected.Name);
  const auto& tools = app::App::Service<app::SystemTools>();
  // A version name of 1.2 with the code 34 becomes "1.2 (34)".
  versionText->SetText(fmt::format("{} ({})", tools.GetVersionName(), tools.GetVersionCode()));
  sound->SetText(FormatPercent(soundSlider->Value()));
  music->SetText(FormatPercent(musicSlider->Value()));
}

void SettingsInterfaceScreen::ChangeSound() {
  app::App::Service<SoundHandler>().SetSfxVolume(soundSlider->Value());
  // The percentage next to the slider is only written in Refresh, so the screen has to be
  // invalidated after each change.
  Invalidate();
}
void SettingsInterfaceScreen::ChangeMusic() {
  app::App::Service<SoundHandler>().SetMusicVolume(musicSlider->Value());
  Invalidate();
}

void SettingsInterfaceScreen::ShowLanguage() {
  Gui().ShowPopup<LanguageWindow>();
}

void SettingsInterfaceScreen::ShowCommunity() {
  Gui().ShowPopup<SocialsView>();
}

void SettingsInterfaceScreen::LeaveGame() {
  Gui().ShowExitScreen();
}

// This ends the run, even if the player then keeps the same hero.
void SettingsInterfaceScreen::ChangeHero() {
  // The function holds what follows once the player agrees: the screen closes, then the Reload
  // event goes to the state machine. It captures this screen, which therefore has to exist until
  // the answer comes.
  Gui().ConfirmEndOfRun("uilabel_settings_changehero_withscrolls", "uilabel_settings_changehero", [this] {
    Close();
    app::App::FSM().Event(app::Event::Reload);
  });
}

}  // namespace ui
