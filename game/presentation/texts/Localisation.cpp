/*
 * Chooses the language and assembles its texts for the engine. The constructor, a change of
 * language and newly received corrections all end in UpdateTerms, which builds the complete set
 * anew.
 */
#include "game/presentation/texts/Localisation.h"

#include <algorithm>
#include <cstdlib>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "game/foundation/Preference.h"
#include "game/presentation/texts/BuiltInTexts.h"

namespace presentation {

namespace {

const foundation::Preference<std::string> chosenLanguage{"language"};

std::filesystem::path FolderOf(const std::string& language) {
  return engine::ContentFolder() / "terms" / language;
}

}  // namespace

Localisation::Localisation(const engine::Files& files) : current(chosenLanguage.Get()), correctedTexts(files) {
  // The check for an empty name is needed because its path would be the terms folder itself, which
  // exists.
  const bool isSupported = !current.empty() && exists(FolderOf(current));
  const bool isAutomatedRun = engine::Time::IsStepped();  // must look the same on all machines
  // This fallback isn't saved, so the system's language is consulted at each start until the
  // player chooses one.
  if (!isSupported) current = isAutomatedRun ? "English" : SystemLanguage();
  UpdateTerms();
}

std::vector<std::string> Localisation::Languages() {
  std::vector<std::string> names;
  for (const auto& folder : std::filesystem::directory_iterator(engine::ContentFolder() / "terms"))
    names.push_back(folder.path().filename().string());
  // The order of a directory iterator is unspecified.
  std::ranges::sort(names);
  return names;
}

std::string Localisation::TitleOf(const std::string& language) {
  return engine::Translate("uilabel_settings_language_name_" + engine::Lowered(language));
}

std::string Localisation::SystemLanguage() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    // The first variable that isn't empty decides: with LC_ALL "de_DE" and LANG "ru_RU", the
    // result is English.
    if (value && *value) return std::string_view(value).starts_with("ru") ? "Russian" : "English";
  }
  return "English";
}

void Localisation::ChangeLanguage(const std::string& name) {
  const auto languages = Languages();
  // Case is ignored, so "russian" finds the folder "Russian", whose spelling is then saved.
  const auto found = std::ranges::find(languages, engine::Lowered(name), engine::Lowered);
  if (found == languages.end() || *found == current) return;
  current = *found;
  chosenLanguage.Set(current);
  foundation::SavePreferences();
  UpdateTerms();
}

void Localisation::Receive(const std::string& text, const std::string& version) {
  const bool hasChanged = correctedTexts.Receive(text, version);
  if (hasChanged) UpdateTerms();
}

void Localisation::UpdateTerms() const {
  engine::Terms terms = engine::ReadTerms(FolderOf(current));
  // Corrections overwrite shipped texts, whereas the insertion below keeps existing terms, so the
  // order decides which text wins.
  correctedTexts.Correct(terms, current);
  terms.insert(BuiltInTexts().begin(), BuiltInTexts().end());  // only those that are still missing
  engine::SetLanguage(std::move(terms));
}

}  // namespace presentation
