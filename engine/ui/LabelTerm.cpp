#include "engine/ui/LabelTerm.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"

namespace engine {

void LabelTerm::Describe(Description<LabelTerm>& d) {
  FIELDS(term);
}

// A text that code has already set stays. A copied label already contains the original's translation, but must still be
// updated when the language changes.
void LabelTerm::OnCreate() {
  const std::string& text = Owner().Need<Label>().Text();
  if (text.empty() || text == Translate(term)) Write();
  Listen(OnLanguageChanged(), [this] {
    if (Owner().Need<Label>().Text() == written) Write();
  });
}

void LabelTerm::Write() {
  if (term.empty()) return;
  written = Translate(term);
  Owner().Need<Label>().SetText(written);
}

}  // namespace engine
