#include "engine/ui/LabelTerm.h"

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Label.h"
#include "tests/support/TestInterface.h"

TEST(LabelTerm, WritesItsLabelButNotOverTheTextOfCode) {
  TestInterface ui;
  engine::Object& title = ui.canvas->Owner().AddChild("title");
  title.SetActive(false);
  engine::Label& label = title.Add<engine::Label>();
  engine::LabelTerm& term = title.Add<engine::LabelTerm>();
  term.SetTerm("no such term {LEVEL}");
  term.Class().FindField("parameters")->Read(term, "LEVEL");

  label.SetText("by code");
  title.SetActive(true);
  EXPECT_EQ(label.Text(), "by code");
  term.SetParameter("LEVEL", "7", false);
  EXPECT_EQ(label.Text(), "by code");
  term.SetTerm(term.Term());
  EXPECT_EQ(label.Text(), "no such term 7");
  EXPECT_THROW(term.SetParameter("GOLD", "7"), std::invalid_argument);
}

TEST(LabelTerm, FollowsTheLanguageUnlessCodeHasWrittenSomethingElse) {
  TestInterface ui;
  engine::Terms german = engine::ReadTerms(engine::ContentFolder() / "terms/English");
  const engine::Terms english = german;
  german["uilabel_exitscreen_leave"] = "Gehen";
  engine::Label* labels[2];
  for (engine::Label*& label : labels) {
    label = &ui.AddElement<engine::Label>("word");
    label->Owner().Add<engine::LabelTerm>().SetTerm("uilabel_exitscreen_leave");
  }
  labels[1]->SetText("by code");
  engine::SetLanguage(german);
  EXPECT_EQ(labels[0]->Text(), "Gehen");
  EXPECT_EQ(labels[1]->Text(), "by code");
  engine::SetLanguage(english);
}
