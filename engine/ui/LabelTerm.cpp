#include "engine/ui/LabelTerm.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"

namespace engine {

void LabelTerm::Describe(Description<LabelTerm>& d) {
  d.Field("term", &LabelTerm::term);
  d.Field("parameters", &LabelTerm::parameters);
}

// A text that code has written before the label was first seen stays.
void LabelTerm::OnCreate() {
  if (Owner().Need<Label>().Text().empty()) Write();
  Listen(OnLanguageChanged(), [this] {
    if (Owner().Need<Label>().Text() == written) Write();
  });
}

void LabelTerm::SetTerm(std::string value) {
  term = std::move(value);
  Write();
}

bool LabelTerm::Knows(const std::string& parameter) const {
  return std::ranges::find(parameters, parameter) != parameters.end();
}

void LabelTerm::SetParameter(const std::string& parameter, std::string value, bool writeNow) {
  if (!Knows(parameter)) {
    throw std::invalid_argument(fmt::format("{} has no parameter \"{}\"", Owner().Path(), parameter));
  }
  values[parameter] = std::move(value);
  if (writeNow) Write();
}

void LabelTerm::Write() {
  if (term.empty()) return;
  written = Filled(Translate(term), values);
  Owner().Need<Label>().SetText(written);
}

}  // namespace engine
