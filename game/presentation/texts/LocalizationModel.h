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

  // After the release, the server may offer corrected texts. It says which version of them it has, and the game
  // downloads them if it hasn't applied this version yet. They are saved, so that they also apply after a restart.
  bool HasApplied(const std::string& serverVersion) const;
  void Apply(const std::string& text, const std::string& serverVersion);  // throws if the text is damaged

 private:
  void LoadSavedUpdate();
  bool ReadSavedUpdate();
  void UpdateTerms() const;

  engine::Files files;
  std::string current;
  TermUpdate update;  // the corrected texts; empty if there are none
};

}  // namespace presentation
