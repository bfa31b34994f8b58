#pragma once
#include <string>
#include <vector>

#include "game/presentation/texts/CorrectedTexts.h"

namespace presentation {

// The language of all texts. This is the one the player has chosen, otherwise the system's if the game supports it.
class Localisation {
 public:
  explicit Localisation(const engine::Files& files);

  static std::vector<std::string> Languages();              // those in content/terms
  static std::string TitleOf(const std::string& language);  // the language's own name for itself
  static std::string SystemLanguage();                      // English if the game doesn't support it
  const std::string& CurrentLanguage() const { return current; }
  void ChangeLanguage(const std::string& name);  // does nothing if the game doesn't support it

  // Corrections that the server offers; see CorrectedTexts
  bool HasReceived(const std::string& version) const { return correctedTexts.HasReceived(version); }
  void Receive(const std::string& text, const std::string& version);

 private:
  void UpdateTerms() const;

  std::string current;
  CorrectedTexts correctedTexts;
};

}  // namespace presentation
