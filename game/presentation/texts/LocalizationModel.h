#pragma once
#include <string>
#include <vector>

#include "engine/data/Files.h"
#include "game/presentation/texts/TermUpdate.h"

namespace presentation {

// The language of all texts. At first it is the system's, if the game speaks that; then whichever the player chose.
class LocalizationModel {
 public:
  explicit LocalizationModel(const engine::Files& files);

  static std::vector<std::string> Languages();              // those of content/terms
  static std::string TitleOf(const std::string& language);  // in its own tongue
  const std::string& CurrentLanguage() const { return current; }
  void ChangeLanguage(const std::string& name);  // one that the game doesn't speak changes nothing

  // Texts that were corrected later. What they lack stays as it was shipped.
  bool HasApplied(const std::string& version) const;
  void Apply(const std::string& text, const std::string& version);  // a text that is damaged is an error

 private:
  void TakeKeptUpdate();
  void Keep(const std::string& text);
  void Write() const;

  engine::Files files;
  std::string current;
  TermUpdate update;
};

}  // namespace presentation
