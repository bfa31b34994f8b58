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

const foundation::Preference<std::string> chosenLanguage{"language"};

// Has the corrected texts that were downloaded last. The first line is the version of the game that saved them.
constexpr const char* savedFile = "terms.txt";

// What the server called the corrected texts that were downloaded last.
constexpr const char* noCorrections = "1";
const foundation::Preference<std::string> appliedServerVersion{"com.qir.localization_version", noCorrections};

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
  if (const auto corrected = update.languages.find(current); corrected != update.languages.end())
    for (const auto& [term, text] : corrected->second) terms[term] = text;
  terms.insert(BuiltInTexts().begin(), BuiltInTexts().end());  // only those that are still missing
  engine::SetLanguage(std::move(terms));
}

// Corrected texts

bool LocalizationModel::HasApplied(const std::string& serverVersion) const {
  return serverVersion == appliedServerVersion.Get();
}

void LocalizationModel::Apply(const std::string& text, const std::string& serverVersion) {
  TermUpdate received = ReadTermUpdate(text);
  if (received.IsNewerThan(update)) {
    files.Replace(savedFile, std::string(engine::GameVersion()) + "\n" + text);
    update = std::move(received);
    UpdateTerms();
  }
  // Even if it wasn't newer. Otherwise the game would download it again and again.
  appliedServerVersion.Set(serverVersion);
  foundation::SavePreferences();
}

void LocalizationModel::LoadSavedUpdate() {
  if (!files.Exists(savedFile) || ReadSavedUpdate()) return;
  // The file is of no use, so delete it and forget its version. Then the game downloads the corrections again.
  appliedServerVersion.Set(noCorrections);
  try {
    files.Delete(savedFile);
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

// Returns false if the file is damaged, or if another version of the game has saved it: its corrections may no longer
// fit the texts of this one.
bool LocalizationModel::ReadSavedUpdate() {
  try {
    const std::string saved = files.Read(savedFile);
    const std::string firstLine = std::string(engine::GameVersion()) + "\n";
    if (!saved.starts_with(firstLine)) return false;
    update = ReadTermUpdate(std::string_view(saved).substr(firstLine.size()));
    return true;
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the corrected texts: {}", error.what());
    return false;
  }
}

}  // namespace presentation
