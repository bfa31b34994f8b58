#pragma once
#include <string>

#include "engine/data/Localisation.h"
#include "engine/scene/AssetName.h"
#include "engine/scene/Object.h"

namespace engine {

// The key of a text in the player's language, from content/terms.
struct TermKind {
  static constexpr const char* what = "text";
  static bool Exists(const std::string& term) { return HasTerm(term); }
};
using Term = AssetName<TermKind>;

// Sets the text of the label on the same object in the player's language, and updates it when the language changes.
class LabelTerm : public Component {
 public:
  static void Describe(Description<LabelTerm>& d);

  void OnCreate() override;

 private:
  void Write();

  Term term;
  std::string written;  // the last translation; copied along with the label's text
};

}  // namespace engine
