#pragma once
#include <string>

#include "engine/data/Localisation.h"
#include "engine/scene/KnownName.h"
#include "engine/scene/Object.h"

namespace engine {

struct TermKind {
  static constexpr const char* what = "text";
  static bool Knows(const std::string& term) { return HasTerm(term); }
};
using Term = KnownName<TermKind>;

// Writes the label beside it in the player's language, also when that changes. Where the term's text says {LEVEL}, the
// value of that name stands.
class LabelTerm : public Component {
 public:
  static void Describe(Description<LabelTerm>& d);

  const std::string& Term() const { return term; }
  void SetTerm(std::string value);  // the label changes within the call

  // The names that content lists; others are an error.
  bool Knows(const std::string& parameter) const;
  // Several values can be set without writing the label for each.
  void SetParameter(const std::string& parameter, std::string value, bool writeNow = true);

  void OnCreate() override;

 private:
  void Write();

  engine::Term term;
  std::string written;
  std::vector<std::string> parameters;
  PlaceholderValues values;
};

}  // namespace engine
