/*
 * Checks that a label with a term shows the current language's text, also after the language
 * changes, while text set by code is left alone. The language is shared by all tests, so each one
 * sets it back to English at the end.
 */
#include "engine/ui/LabelTerm.h"

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Label.h"
#include "tests/support/TestInterface.h"

namespace {

engine::Label& AddLabel(TestInterface& ui, std::string_view text) {
  engine::Object& word = ui.canvas->Owner().AddChild("word");
  // Stays inactive until text and term are both set, so that the term finds them complete when it
  // first runs.
  word.SetActive(false);
  auto& label = word.Add<engine::Label>();
  label.SetText(text);
  auto& term = word.Add<engine::LabelTerm>();
  Set(term, "term", "uilabel_exitscreen_leave");
  word.SetActive(true);
  return label;
}

// Takes its own copy, so the caller's English terms remain intact for setting the language back.
engine::Terms German(engine::Terms terms) {
  terms["uilabel_exitscreen_leave"] = "Gehen";
  return terms;
}

}  // namespace

TEST(LabelTermTest, LabelFollowsTheLanguageUnlessCodeHasSetItsText) {
  TestInterface ui;
  const engine::Terms english = engine::ReadTerms(engine::ContentFolder() / "terms/English");
  engine::Label &label = AddLabel(ui, ""), &other = AddLabel(ui, "by code");
  EXPECT_EQ(label.Text(), english.at("uilabel_exitscreen_leave"));
  EXPECT_EQ(other.Text(), "by code");
  engine::SetLanguage(German(english));
  EXPECT_EQ(label.Text(), "Gehen");
  EXPECT_EQ(other.Text(), "by code");
  engine::SetLanguage(english);
}

TEST(LabelTermTest, CopyThatIsFirstShownAfterAChangeOfTheLanguageIsTranslated) {
  TestInterface ui;
  const engine::Terms english = engine::ReadTerms(engine::ContentFolder() / "terms/English");
  engine::Object& original = AddLabel(ui, "").Owner();
  original.SetActive(false);
  // The copy carries the English text but has never been active. That text must not be mistaken
  // for one set by code when the copy is first shown.
  engine::Object& copy = engine::Instantiate(original, &ui.canvas->Owner());
  engine::SetLanguage(German(english));
  copy.SetActive(true);
  EXPECT_EQ(copy.Need<engine::Label>().Text(), "Gehen");
  engine::SetLanguage(english);
}
