#include "engine/ui/LabelTerm.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"

namespace engine {

void LabelTerm::Describe(Description<LabelTerm>& d) {
  FIELDS(term, written);
}

// A text that code has already set stays. A copied label already contains the original's translation. That may be in
// another language by now, because this is only called once the copy is shown.
void LabelTerm::OnCreate() {
  const std::string& text = Owner().Need<Label>().Text();
  if (text.empty() || text == written) Write();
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
