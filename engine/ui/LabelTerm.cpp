#include "engine/ui/LabelTerm.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"

namespace engine {

void LabelTerm::Describe(Description<LabelTerm>& d) {
  d.Field("term", &LabelTerm::term);
}

// A text that code has written before the label was first seen stays.
void LabelTerm::OnCreate() {
  if (Owner().Need<Label>().Text().empty()) Write();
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
