#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/data/Files.h"
#include "game/presentation/texts/TermUpdate.h"

namespace presentation {

// The language of all texts. At first it is the system's, if the game speaks that; then whichever the player chose.
class LocalizationModel {
 public:
  // Texts that were corrected later lie in a folder; without one nobody looks for any.
  LocalizationModel(const engine::Files& files, std::filesystem::path corrections);

  static std::vector<std::string> Languages();              // those of content/terms
  static std::string TitleOf(const std::string& language);  // in its own tongue
  const std::string& CurrentLanguage() const { return current; }
  void ChangeLanguage(const std::string& name);  // one that the game doesn't speak changes nothing

  void TryUpdate();  // takes newer texts, if there are any; what they lack stays as it was shipped

 private:
  void TakeKeptUpdate();
  void Keep(const std::string& text);
  void Write() const;
  std::string Corrected(const char* file) const;

  engine::Files files;
  std::filesystem::path corrections;
  std::string current;
  TermUpdate update;
};

}  // namespace presentation
