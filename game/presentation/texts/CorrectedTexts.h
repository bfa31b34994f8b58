#pragma once
#include <string>

#include "engine/data/Files.h"
#include "game/presentation/texts/TermUpdate.h"

namespace presentation {

// Texts that were corrected after the release. The server offers them as a single text, which the game downloads and
// saves, so that the corrections also apply after a restart.
class CorrectedTexts {
 public:
  explicit CorrectedTexts(const engine::Files& files);  // reads those that were saved

  // The server names the version of what it offers. If the game has received that version, it needn't download it
  // again.
  bool HasReceived(const std::string& version) const;
  // Returns false if nothing has changed, because the game already has newer corrections. Throws if the text is
  // damaged.
  bool Receive(const std::string& text, const std::string& version);

  void Correct(engine::Terms& terms, const std::string& language) const;

 private:
  engine::Files files;
  TermUpdate corrections;  // empty if there are none
};

}  // namespace presentation
