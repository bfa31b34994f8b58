#include "game/presentation/texts/LocalizationModel.h"

#include <algorithm>
#include <cstdlib>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/presentation/texts/BuiltInTexts.h"

namespace presentation {

namespace {

constexpr const char* savedFile = "terms.txt";  // in the data folder: the game's version, then the corrected texts
const foundation::Preference<std::string> chosenLanguage{"language"};
constexpr const char* shippedVersion = "1";
const foundation::Preference<std::string> appliedVersion{"com.qir.localization_version", shippedVersion};

std::filesystem::path FolderOf(const std::string& language) {
  return engine::ContentFolder() / "terms" / language;
}

std::string SystemLanguage() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    if (value && *value) return std::string_view(value).starts_with("ru") ? "Russian" : "English";
  }
  return "English";
}

}  // namespace

LocalizationModel::LocalizationModel(const engine::Files& files) : files(files), current(chosenLanguage.Get()) {
  const bool isKnown = !current.empty() && exists(FolderOf(current));
  // Automated runs must look the same on all machines.
  if (!isKnown) current = engine::Time::IsStepped() ? "English" : SystemLanguage();
  LoadSavedUpdate();
  UpdateTerms();
}

std::vector<std::string> LocalizationModel::Languages() {
  std::vector<std::string> names;
  for (const auto& folder : std::filesystem::directory_iterator(engine::ContentFolder() / "terms"))
    names.push_back(folder.path().filename().string());
  std::ranges::sort(names);
  return names;
}

std::string LocalizationModel::TitleOf(const std::string& language) {
  return engine::Translate("uilabel_settings_language_name_" + engine::Lowered(language));
}

void LocalizationModel::ChangeLanguage(const std::string& name) {
  const auto languages = Languages();
  const auto found = std::ranges::find(languages, engine::Lowered(name), engine::Lowered);
  if (found == languages.end() || *found == current) return;
  current = *found;
  chosenLanguage.Set(current);
  foundation::SavePreferences();
  UpdateTerms();
}

void LocalizationModel::UpdateTerms() const {
  engine::Terms terms = engine::ReadTerms(FolderOf(current));
  if (const auto found = update.languages.find(current); found != update.languages.end())
    for (const auto& [term, text] : found->second) terms[term] = text;
  terms.insert(BuiltInTexts().begin(), BuiltInTexts().end());
  engine::SetLanguage(std::move(terms));
}

bool LocalizationModel::HasApplied(const std::string& version) const {
  return version == appliedVersion.Get();
}

void LocalizationModel::Apply(const std::string& text, const std::string& version) {
  SaveUpdate(text);
  appliedVersion.Set(version);
  foundation::SavePreferences();
}

void LocalizationModel::SaveUpdate(const std::string& text) {
  TermUpdate received = ReadTermUpdate(text);
  if (!received.IsNewerThan(update)) return;
  files.Replace(savedFile, std::string(engine::GameVersion()) + "\n" + text);
  update = std::move(received);
  UpdateTerms();
}

// Corrections stored by another version of the game may no longer fit, so they are downloaded again.
void LocalizationModel::LoadSavedUpdate() {
  if (!files.Exists(savedFile)) return;
  try {
    const std::string saved = files.Read(savedFile), versionLine = std::string(engine::GameVersion()) + "\n";
    if (saved.starts_with(versionLine)) {
      update = ReadTermUpdate(std::string_view(saved).substr(versionLine.size()));
      return;
    }
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the corrected texts: {}", error.what());
  }
  appliedVersion.Set(shippedVersion);
  try {
    files.Delete(savedFile);
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

}  // namespace presentation
