#pragma once
#include <string>
#include <vector>

#include "engine/data/Files.h"
#include "game/presentation/texts/TermUpdate.h"

namespace presentation {

// The language of all texts. This is the one the player has chosen, otherwise the system's if the game supports it.
class LocalizationModel {
 public:
  explicit LocalizationModel(const engine::Files& files);

  static std::vector<std::string> Languages();              // those in content/terms
  static std::string TitleOf(const std::string& language);  // the language's own name for itself
  const std::string& CurrentLanguage() const { return current; }
  void ChangeLanguage(const std::string& name);  // does nothing if the game doesn't support it

  // Corrected texts that the server offers after the release. The game downloads them if the version on the server
  // isn't the one that it has applied last. They are saved, so that they also apply after a restart.
  bool HasApplied(const std::string& version) const;
  void Apply(const std::string& text, const std::string& version);  // throws if the text is damaged

 private:
  void LoadSavedUpdate();
  bool ReadSavedUpdate();
  void UpdateTerms() const;

  engine::Files files;
  std::string current;
  TermUpdate update;  // the corrected texts; empty if there are none
};

}  // namespace presentation
