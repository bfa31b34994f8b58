/*
 * Shows recent log entries along with buttons for speed, language and experience. Entries arrive
 * through AddEntry, which feeds two lists: the log, shown by ShowLog inside the panel, and the
 * errors, shown by ShowErrors in a separate window. OnCreate connects both paths and turns verbose
 * logging on; OnDestroy turns it off.
 */
#include "game/devtools/panels/ConsolePanel.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/config/Tables.h"
#include "game/foundation/Log.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/texts/Localisation.h"

namespace devtools {

using engine::DeveloperGui;
using engine::LogKind;

namespace {

constexpr size_t longestLog = 25;
constexpr size_t longestLine = 15000;

engine::Colour ColourOf(LogKind kind) {
  if (kind == LogKind::Warning) return engine::colours::yellow;
  return kind == LogKind::Error ? engine::colours::red : engine::colours::white;
}

void ShowSpeeds() {
  for (const float speed : {0.0f, 1.0f, 2.0f, 4.0f}) {
    // Speeds are floats, so a small tolerance decides which button is marked.
    const bool isChosen = std::abs(engine::Time::Speed() - speed) < 0.01f;
    if (DeveloperGui::Button(fmt::format("x{}", speed), isChosen)) engine::Time::SetSpeed(speed);
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text("speed");
}

void ShowLanguages() {
  auto* texts = app::App::Services().Find<presentation::Localisation>();
  if (!texts) return;
  for (const std::string& language : texts->Languages()) {
    if (DeveloperGui::Button(language, language == texts->CurrentLanguage())) texts->ChangeLanguage(language);
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text("language");
}

// A quarter of the current level, but never beyond the next one. Does nothing at the highest level.
void AddExperience(model::Hero& hero) {
  const auto& levels = hero.Context().tables.levelingExperience;
  const int level = hero.Level();
  if (!levels.Contains(level + 1)) return;
  // If the two levels stand at 1000 and 1803, the difference of 803 gives 200, as the integer
  // division drops the rest.
  hero.AddExperienceLevelClamped(static_cast<int>(levels.At(level + 1) - levels.At(level)) / 4, 1);
}

void ShowHero() {
  auto* savedGame = app::App::Services().Find<model::SavedGame>();
  // Without a selected hero there is none to give experience to, so the button is left out.
  if (!savedGame || !savedGame->Account().IsHeroSelected()) return;
  if (DeveloperGui::Button("a quarter level")) AddExperience(savedGame->Hero());
}

}  // namespace

void ConsolePanel::OnCreate() {
  foundation::Log::isVerbose = true;
  Listen(engine::OnLog(), [this](const engine::LogEntry& entry) { AddEntry(entry); });
  // Connected to the bar's gui and not called from Show, so errors don't depend on this panel's
  // own content being drawn.
  Listen(Owner().Need<PanelBar>().gui.onShow, [this] { ShowErrors(); });
}

void ConsolePanel::OnDestroy() {
  foundation::Log::isVerbose = false;
}

void ConsolePanel::AddEntry(const engine::LogEntry& entry) {
  const bool isError = entry.kind == LogKind::Error || entry.kind == LogKind::Exception;
  // Comes before the check for a pause, so errors are collected even then. When 25 are waiting,
  // further ones are dropped here, whereas the log drops its oldest.
  if (isError && errors.size() < longestLog) errors.push_back(entry);
  if (logPaused) return;
  log.push_back(entry);
  std::string& text = log.back().text;
  // Shortens the stored copy, not the entry itself: of 20,000 bytes the first 14,999 stay,
  // followed by the marker.
  if (text.size() > longestLine) text = text.substr(0, longestLine - 1) + " | LOG CUTTED";
  if (log.size() > longestLog) log.pop_front();
}

void ConsolePanel::ShowErrors() {
  if (errors.empty()) return;
  const DeveloperGui::Window window("Errors", {640, 100});
  // Dismisses the oldest error, one for each press; the window stays away once none is left.
  if (DeveloperGui::Button("SKIP")) errors.pop_front();
  for (const engine::LogEntry& entry : errors) DeveloperGui::Text(entry.text, engine::colours::red);
}

void ConsolePanel::Show() {
  ShowSpeeds();
  ShowLanguages();
  ShowHero();
  ShowLog();
}

void ConsolePanel::ShowLog() {
  DeveloperGui::Toggle("pause the log", logPaused);
  DeveloperGui::SameLine();
  if (DeveloperGui::Button("clear")) log.clear();
  for (const engine::LogEntry& entry : log) DeveloperGui::Text(entry.text, ColourOf(entry.kind));
}

}  // namespace devtools
